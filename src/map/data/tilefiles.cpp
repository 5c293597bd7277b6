/*
 * Builds the paths of a tile's files. Built-in and cached files share one name and differ only in
 * their folder. The name carries the maps' version, so files of different versions can lie side by
 * side.
 */
#include "map/data/tilefiles.h"

#include "core/geo/geotiling.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"
#include "map/records/builtincities.h"
#include "map/vars.h"

namespace corvantis::TileFiles {

std::string Name(const GeoTile& tile, std::string_view extension) {
  return engine::Format("{0}_v{1}.{2}", tile.ToString(), Vars::MAPS_VERSION, extension);
}

std::filesystem::path Builtin(const GeoTile& tile, std::string_view extension, std::string_view city) {
  return BuiltinCities::MapFolder(city) / Name(tile, extension);
}

std::filesystem::path Cached(const GeoTile& tile, std::string_view extension) {
  return engine::GameFolders().user / "Maps" / Name(tile, extension);
}

}  // namespace corvantis::TileFiles
