// The mods that are installed: each folder in the player's "MyMods" is one.
#pragma once
#include <filesystem>
#include <ranges>
#include <vector>

#include "mods/modconfig.h"

namespace corvantis::ModsLoader {

inline constexpr const char* MOD_FOLDER = "MyMods";

// By the names of their folders. Empty before the scan.
inline std::vector<ModConfig> allMods;

std::filesystem::path ModsPath();
bool HasMods();
// Makes the folder if it is missing. A mod that fails is logged and left out, and so is a second copy of a published
// one.
void Scan();
// One from elsewhere. Between the scan and the loading of what the mods hold.
void LoadWorkshopConfig(const std::filesystem::path& folder);
// Those from the player's own folder.
inline auto LocalMods() {
  return std::views::filter(allMods, [](const ModConfig& mod) { return !mod.isWorkshopItem; });
}
// Whose type folders the file is in. Null for one of the game's.
ModConfig* ModOf(const std::filesystem::path& file);
// The folders of this type, in the order in which they load.
std::vector<std::filesystem::path> GetModsOfType(ModType type);

// As engine::ListFiles and ListFolders, but a folder that can't be read is logged and counts as empty.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder, std::string_view extension);
std::vector<std::filesystem::path> FoldersIn(const std::filesystem::path& folder);

}  // namespace corvantis::ModsLoader
