/*
 * Keeps each opened city in a file named by its id and the version of the maps. The order of the
 * list is stored nowhere: it comes from the times at which the files were last written, so saving
 * a city again moves it to the front.
 */
#include "city/search/suggestioncache.h"

#include <algorithm>

#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"
#include "map/vars.h"

namespace corvantis::SuggestionCache {
namespace {

namespace fs = std::filesystem;

fs::path Folder() { return engine::GameFolders().user / "CitySuggestions"; }
// For id 62422 and a version of 3 the file is 62422_v3.json. Once the version changes, older files
// stay on the disk but are no longer read.
std::string Ending() { return engine::Format("_v{0}.json", Vars::MAPS_VERSION); }
fs::path FileOf(int64_t osmId) { return Folder() / (std::to_string(osmId) + Ending()); }

std::vector<fs::path> NewestFirst() {
  std::error_code none;
  // Before the first save there may be no folder, which simply means no cities.
  if (!fs::is_directory(Folder(), none)) return {};
  std::vector<fs::path> files = engine::ListFiles(Folder(), ".json");
  std::erase_if(files, [](const fs::path& file) { return !file.string().ends_with(Ending()); });
  // A file whose time can't be read gets the earliest possible one and so goes last, without an
  // exception.
  std::ranges::stable_sort(files, std::greater(),
                           [&](const fs::path& file) { return fs::last_write_time(file, none); });
  return files;
}

// Catches per file, so one that can't be read costs only its own city.
void ReadInto(std::vector<CitySuggestion>& cities, const fs::path& file) try {
  if (const auto city = Serializer::ParseJsonFast<CitySuggestion>(engine::ReadFile(file))) cities.push_back(*city);
} catch (const std::exception& failure) {
  engine::Log(engine::Format("Error during loading city suggestion file: {0} - {1}", file.string(), failure.what()));
}

}  // namespace

std::vector<CitySuggestion> Read() {
  std::vector<CitySuggestion> cities;
  for (const fs::path& file : NewestFirst()) ReadInto(cities, file);
  return cities;
}

void Save(const CitySuggestion& city) try {
  engine::WriteFile(FileOf(city.osmId), Serializer::ObjectToJsonFast(city));
} catch (const std::exception& failure) {
  engine::LogWarning(std::string("Error when trying to save city suggestion: ") + failure.what());
}

// Removing a file that doesn't exist is no error and isn't logged.
void Delete(int64_t osmId) try { fs::remove(FileOf(osmId)); } catch (const std::exception& failure) {
  engine::LogWarning(std::string("Error when trying to delete file: ") + failure.what());
}

}  // namespace corvantis::SuggestionCache
