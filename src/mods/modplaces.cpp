#include "mods/modplaces.h"

#include <string_view>

#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "mods/modsloader.h"

namespace corvantis {
namespace {

namespace fs = std::filesystem;

struct FilePlace {
  ModType type;
  std::string_view extension;
  int folders;  // between the type's and the file
  const char* where;
};
constexpr FilePlace PLACES[] = {
    {ModType::VEHICLES, ".xml", 0, "vehicles"},
    {ModType::VEHICLES, ".png", 0, "vehicles"},
    {ModType::LANGUAGES, ".txt", 0, "languages"},
    {ModType::FACES, ".png", 1, "faces/<set>"},
    {ModType::HATS, ".png", 1, "hats/default or hats/<country code>"},
    {ModType::CALLS, ".xml", 1, "calls/<any name>"},
    {ModType::CALLS, ".txt", 2, "calls/<any name>/lang"},
    {ModType::CALLS, ".ogg", 2, "calls/<any name>/sounds"},
    {ModType::CALLS, ".wav", 2, "calls/<any name>/sounds"},
    {ModType::INCIDENTS, ".xml", 0, "incidents"},
    {ModType::INCIDENTS, ".png", 1, "incidents/WorksIcons"},
    {ModType::POPULARITIES, ".csv", 0, "popularities"},
    {ModType::POPULARITIES, ".json", 0, "popularities"},
};

void CheckFile(ModType type, const fs::path& file, int folders) {
  const auto warn = [&](const std::string& mistake) { engine::LogWarning(file.string() + ": " + mistake); };
  if (file.filename() == "voices.txt")
    return warn("the game can't speak, a mod's call brings its recordings in sounds");
  std::string known;
  for (const FilePlace& place : PLACES) {
    if (place.type != type) continue;
    if (engine::EqualIgnoringCase(place.extension, file.extension().native())) {
      if (place.folders != folders) warn(std::string("nobody reads it here, it belongs in ") + place.where);
      return;
    }
    known.append(known.empty() ? "" : " or ").append(place.extension);
  }
  warn("nobody reads such a file, expected " + known);
}

void CheckFolder(ModType type, const fs::path& folder) try {
  std::error_code nowhere;            // a link may lead there
  constexpr int MOST_FILES = 10'000;  // or to all that the computer has
  int files = 0;
  for (auto file = fs::recursive_directory_iterator(folder); file != fs::recursive_directory_iterator(); ++file) {
    if (++files > MOST_FILES)
      return engine::LogWarning(folder.string() + ": there are too many files to check them all");
    if (file->is_regular_file(nowhere) && !file->path().filename().native().starts_with('.'))
      CheckFile(type, file->path(), file.depth());
  }
} catch (const fs::filesystem_error&) {
  // Whoever loads its files has told that it can't be read.
}

}  // namespace

void CheckPlacesOfMods() {
  if (!ModsLoader::HasMods()) return;
  for (const engine::Enumerator& known : EnumeratorsOf(ModType{})) {
    const auto type = static_cast<ModType>(known.value);
    for (const fs::path& folder : ModsLoader::GetModsOfType(type)) CheckFolder(type, folder);
    for (const fs::path& mod : ModsLoader::FoldersIn(ModsLoader::ModsPath()))
      if (engine::EqualIgnoringCase(known.name, mod.filename().native()))
        engine::LogWarning(mod.string() + ": a mod is a folder of its own, and this one belongs into it");
  }
}

}  // namespace corvantis
