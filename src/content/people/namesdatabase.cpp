#include "content/people/namesdatabase.h"

#include <stdexcept>

#include "core/collections/lists.h"
#include "core/collections/random.h"
#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "engine/text/format.h"

namespace corvantis {
namespace {

constexpr const char* DEFAULT_FILE = "Default";

struct NamesFile {
  static constexpr const char* typeName = "NamesFile";
  static void Describe(engine::Members<NamesFile>& m) { m("file", &NamesFile::file)("isoCodes", &NamesFile::isoCodes); }

  std::string file;
  std::vector<std::string> isoCodes;
};

struct NamesFiles {
  static constexpr const char* typeName = "NamesFiles";
  static void Describe(engine::Members<NamesFiles>& m) { m("namesFiles", &NamesFiles::namesFiles); }

  std::vector<NamesFile> namesFiles;
};

std::vector<NamesFile> LoadTable() {
  const std::filesystem::path file = engine::GameFolders().data / "CountryCustomization/names.json";
  const auto table = std::filesystem::exists(file) ? Serializer::LoadObjectGraph<NamesFiles>(file) : nullptr;
  return table ? table->namesFiles : std::vector<NamesFile>();
}

}  // namespace

void Names::Describe(engine::Members<Names>& m) {
  m.XmlElement("names")("maleNames", &Names::maleNames)("femaleNames", &Names::femaleNames);
  m("maleSurnames", &Names::maleSurnames)("femaleSurnames", &Names::femaleSurnames)("format", &Names::format);
}

std::string NamesDatabase::GetFileName(std::string_view countryCode) {
  for (const NamesFile& entry : LoadTable())
    if (ContainsString(entry.isoCodes, countryCode)) return entry.file;
  return DEFAULT_FILE;
}

void NamesDatabase::Initialize(std::string_view countryCode) {
  for (const std::string& name : {GetFileName(countryCode), std::string(DEFAULT_FILE)}) {
    const std::filesystem::path file = engine::PathBelow(engine::GameFolders().data / "Names", name + ".xml");
    if (!std::filesystem::exists(file)) continue;
    names_ = std::move(*Serializer::LoadXml<Names>(file));
    return;
  }
  throw std::runtime_error("No names file");
}

bool NamesDatabase::CheckLoaded() const {
  if (!names_) engine::LogWarning("Names databse not initialized");
  return names_.has_value();
}

std::string NamesDatabase::RandomName(Sex sex) const {
  if (!CheckLoaded()) return "[name]";
  if (sex == Sex::NONE) engine::LogWarning("Can't find name for unspecified gender - assuming male");
  return RandomElementOrDefault(sex == Sex::FEMALE ? names_->femaleNames : names_->maleNames);
}

std::string NamesDatabase::RandomSurname(Sex sex) const {
  if (!CheckLoaded()) return "[surname]";
  const bool ownForm = sex == Sex::FEMALE && !names_->femaleSurnames.empty();
  return RandomElementOrDefault(ownForm ? names_->femaleSurnames : names_->maleSurnames);
}

std::string NamesDatabase::FullName(const std::string& name, const std::string& surname) const {
  return engine::Format(names_ ? names_->format : Names().format, name, surname);
}

}  // namespace corvantis
