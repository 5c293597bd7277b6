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

// Open while this start is recorded. It is written over from its beginning, since emptying it first would wait for the
// disk at each mod. So what counts is what stands before the first slash; an empty file, as a power cut may leave one,
// says nothing.
std::ofstream record;

fs::path File() { return engine::GameFolders().user / FILE_NAME; }

bool Write(const std::string& mod) {
  if (!record.is_open()) {
    std::error_code none;
    fs::remove(File(), none);  // or a link would have what it leads to written over
    record.open(File());
  }
  record.seekp(0);
  record << mod << '/' << std::flush;
  return record.good();
}

void Close() {
  record = {};
  std::error_code none;
  if (!fs::remove(File(), none)) fs::resize_file(File(), 0, none);  // the folder may not let go of it
}

std::string Read() {
  std::string text;
  if (std::error_code none; fs::exists(File(), none)) engine::Guarded([&] { text = engine::ReadFile(File()); });
  return text;
}

}  // namespace

void Begin() {
  record = {};
  const std::string last = ModsLoader::HasMods() ? Read() : "", mod = last.substr(0, last.find('/'));
  stoppedAt = engine::IsPlainName(mod) ? mod : "";
  std::error_code none;
  const bool isGone = !stoppedAt.empty() && !fs::exists(ModsLoader::ModsPath() / stoppedAt, none);
  // Where the file can't be changed the player would never have his mods back.
  leavesModsOut = !last.empty() && !isGone && Write(mod);
  record = {};
  if (leavesModsOut)
    engine::LogWarning("The last start with mods didn't reach the menu, so this one leaves them out. It stopped at \"" +
                       stoppedAt + "\". To have them back, answer in the menu or delete " + File().string());
  else if (ModsLoader::HasMods())
    Write("");
  else
    Close();
}

void Reading(const fs::path& modsFile) {
  if (!record.is_open()) return;
  const std::string mods = ModsLoader::ModsPath() / "", &file = modsFile.native();
  Write(file.starts_with(mods) ? file.substr(mods.size(), file.find('/', mods.size()) - mods.size()) : "");
}

void AllRead() {
  if (record.is_open()) Write("");
}

void ReachedMenu() {
  if (record.is_open()) Close();
}

void TakeModsBack() { Close(); }

}  // namespace corvantis::StartRecord
