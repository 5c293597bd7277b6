#include "mods/modsloader.h"

#include <algorithm>

#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"

namespace corvantis::ModsLoader {
namespace {

namespace fs = std::filesystem;

void Warn(const fs::path& folder, const std::exception& failure) {
  engine::LogWarning("error when loading mod: " + folder.string() + " - " + failure.what());
}

void Register(ModConfig mod) {
  if (!mod.itemId || std::ranges::find(allMods, mod.itemId, &ModConfig::itemId) == allMods.end())
    allMods.push_back(std::move(mod));
}

void LoadLocal(const fs::path& folder) try {
  Register(ModConfig::Load(folder));
} catch (const std::exception& failure) {
  Warn(folder, failure);
}

}  // namespace

fs::path ModsPath() { return engine::GameFolders().user / MOD_FOLDER; }
bool HasMods() {
  std::error_code none;
  return fs::is_directory(ModsPath(), none) && !FoldersIn(ModsPath()).empty();
}

void Scan() {
  allMods.clear();
  std::error_code toldByTheListing;
  fs::create_directories(ModsPath(), toldByTheListing);
  for (const fs::path& folder : FoldersIn(ModsPath())) LoadLocal(folder);
}

void LoadWorkshopConfig(const fs::path& folder) try {
  Register(ModConfig::LoadWorkshopItem(folder));
} catch (const std::exception& failure) {
  engine::Log("failed to load config file: " + folder.string() + " - " + failure.what());
}

ModConfig* ModOf(const fs::path& file) {
  const auto holdsIt = [&](const fs::path& folder) { return file.native().starts_with(folder.native() + '/'); };
  const auto mod = std::ranges::find_if(
      allMods, [&](const ModConfig& candidate) { return std::ranges::any_of(candidate.typeFolders, holdsIt); });
  return mod == allMods.end() ? nullptr : &*mod;
}

std::vector<fs::path> GetModsOfType(ModType type) {
  std::vector<ModConfig> mods = allMods;
  std::ranges::stable_sort(mods, {}, &ModConfig::order);
  std::vector<fs::path> folders;
  for (const ModConfig& mod : mods)
    for (size_t index = 0; index < mod.modTypes.size(); ++index)
      if (mod.modTypes[index] == type) folders.push_back(mod.typeFolders[index]);
  return folders;
}

std::vector<fs::path> FilesIn(const fs::path& folder, std::string_view extension) try {
  std::vector<fs::path> files = engine::ListFiles(folder);
  std::erase_if(files,
                [&](const fs::path& file) { return !engine::EqualIgnoringCase(file.extension().native(), extension); });
  return files;
} catch (const fs::filesystem_error& failure) {
  Warn(folder, failure);
  return {};
}

std::vector<fs::path> FoldersIn(const fs::path& folder) try {
  return engine::ListFolders(folder);
} catch (const fs::filesystem_error& failure) {
  Warn(folder, failure);
  return {};
}

}  // namespace corvantis::ModsLoader
