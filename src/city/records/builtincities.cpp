/*
 * Lists the cities in the game's data folder and loads their districts. An id is the name of its
 * file without the extension, so what List returns can be passed to ReadDistricts.
 */
#include "city/records/builtincities.h"

#include <algorithm>
#include <stdexcept>

#include "city/records/districtsdata.h"
#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"

namespace corvantis::BuiltinCities {
namespace {

constexpr const char* EXTENSION = ".json";

std::filesystem::path Folder() { return engine::GameFolders().data / "BuiltinMaps" / "DistrictsData"; }

}  // namespace

std::vector<std::string> List() {
  std::vector<std::string> ids;
  for (const auto& file : engine::ListFiles(Folder(), EXTENSION)) ids.push_back(file.stem().string());
  // Stable, so the cities behind FIRST keep the order in which ListFiles gave them.
  std::ranges::stable_partition(ids, [](const std::string& id) { return id == FIRST; });
  return ids;
}

std::shared_ptr<DistrictsData> ReadDistricts(std::string_view id) {
  // The id becomes part of a path, so it has to pass the check before the path is put together.
  const std::string name(id);
  // Saved games name their city.
  if (!engine::IsPlainName(name)) throw std::invalid_argument("not the id of a city: " + name);
  // As a graph: a plain record would lose the populations, which are optional.
  auto districts = Serializer::LoadObjectGraph<DistrictsData>(Folder() / (name + EXTENSION));
  // Callers use the result without testing it, so a null must not get out.
  if (!districts) throw std::runtime_error("the districts of " + name + " are missing");
  districts->Check();
  return districts;
}

}  // namespace corvantis::BuiltinCities
