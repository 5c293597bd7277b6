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
// The folders of this type, in the order in which they load. ModFiles has what lies in them.
std::vector<std::filesystem::path> GetModsOfType(ModType type);

}  // namespace corvantis::ModsLoader
