// Where the game's files are.
#pragma once
#include <filesystem>
#include <string>

namespace engine {

struct Folders {
  std::filesystem::path data;  // shipped with the game, read-only
  std::filesystem::path user;  // the player's own, writable
};

// "data" beside the program or above it, and the folder that the desktop keeps for this application's data.
// Those chosen already are left as they are.
Folders FindFolders(const std::string& application, Folders chosen = {});

// Set once at the start, before any worker runs.
const Folders& GameFolders();
// Returns those that were set before.
Folders SetGameFolders(Folders folders);

}  // namespace engine
