// Whether the game reached its menu, so that no mod can keep it from doing so twice. From the moment in which mods are
// read until the menu shows, a file in the player's folder names the mod that is being read. A start that finds the
// file leaves all mods out.
#pragma once
#include <filesystem>
#include <string>

namespace corvantis::StartRecord {

inline constexpr const char* FILE_NAME = "readingMods.txt";

// The last start ended on the way, and this one has no mods.
inline bool leavesModsOut = false;
// The folder's name in MyMods. Empty: all mods were read by then, or nobody knows.
inline std::string stoppedAt;

// Once a run, before any mod is read. Mods come back by themselves where the one that was being read is gone.
void Begin();
// The folder or a file of a mod. Nothing once the menu was reached.
void Reading(const std::filesystem::path& modsFile);
void AllRead();
void ReachedMenu();
// From the next start on.
void TakeModsBack();

}  // namespace corvantis::StartRecord
