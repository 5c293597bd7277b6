#include "mods/startrecord.h"

#include <fstream>

#include "engine/base/guarded.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "mods/modsloader.h"

namespace corvantis::StartRecord {
namespace {

namespace fs = std::filesystem;

// What the file says where it names no mod. An empty file says nothing, since a power cut may leave one.
constexpr const char* NO_MOD = "/";

bool isOpen = false;
std::string written;

fs::path File() { return engine::GameFolders().user / FILE_NAME; }

// Not flushed to the disk, which would take longer than many a mod: it outlives the program without that.
bool Write(const std::string& text) {
  std::ofstream file(File(), std::ios::trunc);
  file << text << std::flush;
  written = text;
  return file.good();
}

void Close() {
  isOpen = false;
  std::error_code none;
  if (!fs::exists(File(), none)) return;
  Write("");  // the folder may not let go of it
  fs::remove(File(), none);
}

std::string Read() {
  std::string text;
  if (std::error_code none; fs::exists(File(), none)) engine::Guarded([&] { text = engine::ReadFile(File()); });
  return text;
}

}  // namespace

void Begin() {
  isOpen = false;
  const std::string last = ModsLoader::HasMods() ? Read() : "";
  stoppedAt = engine::IsPlainName(last) ? last : "";
  std::error_code none;
  const bool isGone = !stoppedAt.empty() && !fs::exists(ModsLoader::ModsPath() / stoppedAt, none);
  // Where the file can't be changed the player would never have his mods back.
  leavesModsOut = !last.empty() && !isGone && Write(last);
  if (leavesModsOut)
    engine::LogWarning("The last start didn't reach the menu, so this one leaves out all mods. It stopped at \"" +
                       stoppedAt + "\". To have them back, answer in the menu or delete " + File().string());
  else if (ModsLoader::HasMods())
    isOpen = Write(NO_MOD);
  else
    Close();
}

void Reading(const fs::path& modsFile) {
  if (!isOpen) return;
  const std::string mods = ModsLoader::ModsPath() / "", &file = modsFile.native();
  const std::string mod =
      file.starts_with(mods) ? file.substr(mods.size(), file.find('/', mods.size()) - mods.size()) : NO_MOD;
  if (mod != written) Write(mod);
}

void AllRead() {
  if (isOpen) Write(NO_MOD);
}

void ReachedMenu() {
  if (isOpen) Close();
}

void TakeModsBack() { Close(); }

}  // namespace corvantis::StartRecord
