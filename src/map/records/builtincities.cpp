/*
 * Turns city ids into paths and reads the districts stored there. The prefix of an id alone
 * decides between the shipped folder and the player's, and both keep their districts files in a
 * subfolder of the same name.
 */
#include "map/records/builtincities.h"

#include <algorithm>
#include <stdexcept>

#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "map/records/districtsdata.h"

namespace corvantis::BuiltinCities {
namespace {

constexpr const char* EXTENSION = ".json";
constexpr const char* DISTRICTS = "DistrictsData";

namespace fs = std::filesystem;

fs::path ShippedFolder() { return engine::GameFolders().data / "BuiltinMaps"; }

fs::path HomeOf(std::string_view id) {
  // Saved games name their city.
  if (!engine::IsPlainName(id)) throw std::invalid_argument("not the id of a city: " + std::string(id));
  return id.starts_with(PLAYERS_PREFIX) ? PlayersFolder() : ShippedFolder();
}

}  // namespace

fs::path PlayersFolder() { return engine::GameFolders().user / "Cities"; }
fs::path MapFolder(std::string_view id) { return id.empty() ? ShippedFolder() : HomeOf(id) / id; }
// For "aachen" this gives DistrictsData/aachen.json in the shipped folder, for "my_bath_8083_5452"
// the like in the player's.
fs::path DistrictsFile(std::string_view id) { return HomeOf(id) / DISTRICTS / (std::string(id) + EXTENSION); }

// The error code makes a folder that doesn't exist count as empty instead of throwing.
std::vector<std::string> List() {
  std::vector<std::string> ids;
  for (const fs::path& home : {ShippedFolder(), PlayersFolder()})
    if (std::error_code none; fs::is_directory(home / DISTRICTS, none))
      for (const auto& file : engine::ListFiles(home / DISTRICTS, EXTENSION)) ids.push_back(file.stem().string());
  std::erase(ids, UNLISTED);
  // Stable, so that the other ids keep their order, shipped cities before the player's.
  std::ranges::stable_partition(ids, [](const std::string& id) { return id == FIRST; });
  return ids;
}

std::shared_ptr<DistrictsData> ReadDistricts(std::string_view id) {
  const std::string name(id);
  // As a graph: a plain record would lose the populations, which are optional.
  auto districts = Serializer::LoadObjectGraph<DistrictsData>(DistrictsFile(id));
  if (!districts) throw std::runtime_error("the districts of " + name + " are missing");
  // Check doesn't get the path, so its message is wrapped in one that names the file.
  try {
    districts->Check();
  } catch (const std::exception& failure) {
    throw std::invalid_argument(DistrictsFile(id).string() + ": " + failure.what());
  }
  return districts;
}

}  // namespace corvantis::BuiltinCities
