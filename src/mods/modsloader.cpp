#include "mods/modsloader.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "mods/modfiles.h"
#include "mods/startrecord.h"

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
  StartRecord::Reading(folder);
  Register(ModConfig::Load(folder));
} catch (const std::exception& failure) {
  Warn(folder, failure);
}

std::vector<fs::path> LocalFolders() try {
  std::vector<fs::path> folders = engine::ListFolders(ModsPath());
  for (const fs::path& folder : folders)
    if (TypeOfFolder(folder))
      engine::LogWarning(folder.string() + ": a mod is a folder of its own, and this one belongs into it");
  if (folders.size() <= ModFiles::MOST_MODS) return folders;
  engine::LogError(folders[ModFiles::MOST_MODS].string() + " and all mods after it are left out: there are " +
                   std::to_string(folders.size()) + ", expected at most " + std::to_string(ModFiles::MOST_MODS));
  folders.resize(ModFiles::MOST_MODS);
  return folders;
} catch (const fs::filesystem_error& failure) {
  Warn(ModsPath(), failure);
  return {};
}

}  // namespace

fs::path ModsPath() { return engine::GameFolders().user / MOD_FOLDER; }
bool HasMods() {
  std::error_code none;
  const auto isFolder = [&](const fs::directory_entry& entry) { return entry.is_directory(none); };
  return std::ranges::any_of(fs::directory_iterator(ModsPath(), none), isFolder);
}

void Scan() {
  allMods.clear();
  std::error_code toldByTheListing;
  fs::create_directories(ModsPath(), toldByTheListing);
  if (!StartRecord::leavesModsOut)
    for (const fs::path& folder : LocalFolders()) LoadLocal(folder);
  ModFiles::Admit(allMods);
}

void LoadWorkshopConfig(const fs::path& folder) try {
  Register(ModConfig::LoadWorkshopItem(folder));
  ModFiles::Admit(allMods);
} catch (const std::exception& failure) {
  engine::Log("failed to load config file: " + folder.string() + " - " + failure.what());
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

}  // namespace corvantis::ModsLoader
