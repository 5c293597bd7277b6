#include "mods/modconfig.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "core/collections/queries.h"
#include "core/serialization/serializer.h"
#include "engine/base/ignorecase.h"
#include "engine/files/file.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;

constexpr size_t LARGEST_CONFIG = 64 << 10;

struct StoredConfig {
  ModConfig config;
  bool hasMore;  // than we know, which writing it would lose
};

StoredConfig Parse(const fs::path& file) {
  engine::Problems problems;
  const auto config = engine::ReadGraph<ModConfig>(engine::ReadFile(file, LARGEST_CONFIG), problems);
  for (engine::Problem& problem : problems) problem.text = file.string() + ": " + problem.text;
  engine::BearOtherVersions(problems);
  if (!config) throw std::invalid_argument("it holds no mod");
  return {*config, !problems.empty()};
}

std::optional<StoredConfig> Read(const fs::path& file) try {
  if (fs::exists(file)) return Parse(file);
  engine::Log("A new mod: " + file.parent_path().string());
  return std::nullopt;
} catch (const std::exception& failure) {
  engine::Log(std::string("failed to load config file: ") + failure.what());
  return std::nullopt;
}

void Write(const fs::path& file, const ModConfig& mod, bool wasRead) try {
  if (!wasRead && fs::exists(file)) engine::SetAside(file);
  Serializer::SaveObjectGraph(file, mod);
} catch (const fs::filesystem_error& failure) {  // in somebody else's folder, say
  engine::Log(std::string("A mod goes without its config file: ") + failure.what());
}

// A link may lead to what belongs to another program.
bool LeadsAway(const fs::path& directory) {
  return fs::canonical(directory).parent_path() != fs::canonical(directory.parent_path());
}

void LookInto(const fs::path& directory, ModConfig& mod) {
  mod.thumbnail = FirstOrNullable(engine::ListFiles(directory, ".png")).value_or("");
  const std::vector<ModType> named = std::exchange(mod.modTypes, {});
  for (const fs::path& folder : engine::ListFolders(directory)) {
    const std::optional<ModType> type = TypeOfFolder(folder);
    if (!type) {
      engine::LogWarning(folder.string() + ": the game reads no folder of this name. README.md lists those it does");
      continue;
    }
    if (mod.isWorkshopItem && !std::ranges::count(named, *type)) continue;
    mod.modTypes.push_back(*type);
    mod.typeFolders.push_back(folder);
  }
}

}  // namespace

std::optional<ModType> TypeOfFolder(const fs::path& folder) {
  for (const engine::Enumerator& type : EnumeratorsOf(ModType{}))
    if (engine::EqualIgnoringCase(type.name, folder.filename().native())) return static_cast<ModType>(type.value);
  return std::nullopt;
}

void ModConfig::Describe(engine::Members<ModConfig>& m) {
  using C = ModConfig;
  m("title", &C::title)("desc", &C::desc)("language", &C::language)("visibility", &C::visibility);
  m("itemId", &C::itemId)("modTypes", &C::modTypes)("order", &C::order);
}

ModConfig ModConfig::Load(const fs::path& directory) {
  const fs::path file = directory / CONFIG_FILE;
  const std::optional<StoredConfig> stored = Read(file);
  ModConfig mod = stored ? stored->config : ModConfig{.title = directory.filename()};
  LookInto(directory, mod);
  const bool isDue = !stored || (!stored->hasMore && stored->config.modTypes != mod.modTypes);
  if (isDue && !LeadsAway(directory)) Write(file, mod, stored.has_value());
  return mod;
}

ModConfig ModConfig::LoadWorkshopItem(const fs::path& directory) {
  ModConfig mod = Parse(directory / CONFIG_FILE).config;
  mod.isWorkshopItem = true;
  LookInto(directory, mod);
  return mod;
}

}  // namespace corvantis
