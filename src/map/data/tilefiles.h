// Where the files of a map's tiles are.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

namespace corvantis {

struct GeoTile;

namespace TileFiles {

// "tile_tx8870_ty5419_z14_v1.0.bytes"
std::string Name(const GeoTile& tile, std::string_view extension);
std::filesystem::path Builtin(const GeoTile& tile, std::string_view extension, std::string_view city = {});
std::filesystem::path Cached(const GeoTile& tile, std::string_view extension);

}  // namespace TileFiles
}  // namespace corvantis
