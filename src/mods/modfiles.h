// The wall between the game and what strangers put into mods: each file is found and weighed here before anybody opens
// it, and what is too much is left out and named in the log. docs/limits.md has all limits of this kind.
#pragma once
#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

#include "mods/modconfig.h"

namespace corvantis::ModFiles {

inline constexpr size_t MOST_MODS = 500;
inline constexpr int MOST_FILES = 200'000, MOST_FILES_OF_A_MOD = 30'000;  // folders and what nobody reads count, too
// Of all mods together, as the game keeps them: PLACES in the source tells what a byte of each file counts.
inline constexpr int64_t MOST_BYTES = 32 << 20, MOST_PIXELS = 135'000'000;

// Shares the room among the mods. The lightest get theirs first, so that they have it beside a mod that takes all.
// Logs each file that nobody reads where it lies, and where it belongs.
void Admit(const std::vector<ModConfig>& mods);

// What was let in, sorted by name. The folder is that of a mod's type, or lies in one.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder, std::string_view extension);
std::vector<std::filesystem::path> FoldersIn(const std::filesystem::path& folder);

}  // namespace corvantis::ModFiles
