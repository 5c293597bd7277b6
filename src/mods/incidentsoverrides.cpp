#include "mods/incidentsoverrides.h"

#include <set>

#include "core/graphics/stringtosprite.h"
#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/file.h"
#include "engine/text/culture.h"
#include "engine/text/utf8.h"
#include "mods/incidentsoverridesfile.h"
#include "mods/modfiles.h"
#include "mods/modpicture.h"
#include "mods/modsloader.h"

namespace corvantis::IncidentsOverrides {
namespace {

namespace fs = std::filesystem;

void Take(const IncidentsOverridesFile& file) {
  for (const CountryIncidents& country : file.countries) {
    const std::string code = engine::ToUpper(country.isoCode);
    countryPopularities[engine::IsCountry(code) ? code : country.isoCode] = country.incidents;
  }
  for (const DistrictIncidents& district : file.districts) districtsPopularities[district.id] = district.incidents;
}

void LoadJson(const fs::path& path) try {
  engine::Problems problems;
  const auto file = engine::ReadGraph<IncidentsOverridesFile>(engine::ReadFile(path), problems);
  for (const engine::Problem& problem : problems) engine::LogWarning(path.string() + ": " + problem.text);
  if (file) Take(*file);
} catch (const std::exception& failure) {
  engine::LogError("error when trying to load popularities mod: " + path.string() + " - " + failure.what());
}

void LoadCsv(const fs::path& path) try {
  Take(IncidentsOverridesFile::FromCsv(engine::ReadFile(path), path.native()));
} catch (const std::exception& failure) {
  engine::LogError("error when trying to loadd popularitires from csv " + path.string() + " - " + failure.what());
}

}  // namespace

void LoadIncidents() {
  modsIncidents.clear();
  for (const fs::path& mod : ModsLoader::GetModsOfType(ModType::INCIDENTS))
    for (const fs::path& file : ModFiles::FilesIn(mod, ".xml")) try {
        modsIncidents.emplace_back(engine::ReadFile(file), file);
      } catch (const std::exception& failure) {
        engine::LogError("error while loading incidents mod " + mod.string() + " - " + failure.what());
      }
}

void LoadPopularities() {
  countryPopularities.clear();
  districtsPopularities.clear();
  for (const fs::path& mod : ModsLoader::GetModsOfType(ModType::POPULARITIES)) {
    for (const fs::path& file : ModFiles::FilesIn(mod, ".json")) LoadJson(file);
    for (const fs::path& file : ModFiles::FilesIn(mod, ".csv")) LoadCsv(file);
  }
}

void LoadWorksIcons(StringToSprite& pictures) {
  std::set<std::string> loaded;
  for (const fs::path& mod : ModsLoader::GetModsOfType(ModType::INCIDENTS))
    for (const fs::path& folder : ModFiles::FoldersIn(mod)) {
      if (folder.filename() != "WorksIcons") {
        engine::LogWarning(folder.string() + ": the game reads only the folder WorksIcons here");
        continue;
      }
      for (const fs::path& file : ModFiles::FilesIn(folder, ".png")) {
        const std::string name = WORK_PICTURES_FOLDER + file.stem().string();
        if (!loaded.contains(name) && LoadSprite(file, name, pictures)) loaded.insert(name);
      }
    }
}

}  // namespace corvantis::IncidentsOverrides
