#include "engine/files/folders.h"

#include <SDL_error.h>
#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <memory>
#include <stdexcept>
#include <utility>

namespace engine {
namespace {

namespace fs = std::filesystem;

Folders& Current() {
  static Folders folders;
  return folders;
}

// A folder as SDL gives it, with a slash at its end.
fs::path Take(char* text) {
  const std::unique_ptr<char, void (*)(void*)> owned(text, SDL_free);
  if (!owned) throw std::runtime_error(SDL_GetError());
  return fs::path(owned.get()).parent_path();
}

// Beside the program when installed, some folders above it when started where it was built.
fs::path FindData() {
  constexpr int HIGHEST = 3;
  fs::path folder = Take(SDL_GetBasePath());
  for (int up = 0; up <= HIGHEST; ++up, folder = folder.parent_path())
    if (fs::is_directory(folder / "data")) return folder / "data";
  throw std::runtime_error("the folder \"data\" is missing beside the program");
}

}  // namespace

Folders FindFolders(const std::string& application, Folders chosen) {
  if (chosen.data.empty()) chosen.data = FindData();
  if (chosen.user.empty()) chosen.user = Take(SDL_GetPrefPath("", application.c_str()));
  return chosen;
}

const Folders& GameFolders() { return Current(); }

Folders SetGameFolders(Folders folders) { return std::exchange(Current(), std::move(folders)); }

}  // namespace engine
