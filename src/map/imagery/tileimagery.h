// What a tile shows: a drawing or a picture. It is found and made ready on a worker.
#pragma once
#include <filesystem>
#include <memory>
#include <optional>

#include "core/geo/geotiling.h"
#include "map/data/mapbundle.h"
#include "map/imagery/tilemeshes.h"

namespace engine {
class Texture;
}

namespace corvantis {

struct TileImagery {
  // Of a drawing. Its meshes and names are left out where nothing is drawn.
  std::optional<TileMeshes> meshes;
  std::vector<std::shared_ptr<TileDrawing::Name>> names;
  std::vector<std::shared_ptr<TileDrawing::Areas>> water;

  std::shared_ptr<engine::Texture> picture;

  // The side of the square that IsWater counts in, from the south-west corner: a picture's pixels.
  int Side() const;
  bool IsWater(int x, int y) const;
};

// Where on this machine the imagery of a tile may be.
struct TileSources {
  GeoTile tile;
  TileScale scale;
  bool isDrawn = true;
  bool builtin = true, cache = true;
  std::shared_ptr<const MapBundle> bundle;
  std::filesystem::path cacheFile;

  // A built-in drawing, a built-in picture, a cached one: the first that can be read.
  std::optional<TileImagery> Find() const;
};

// Throws std::runtime_error for what is no picture of a tile.
TileImagery ReadTilePicture(std::string_view bytes);

}  // namespace corvantis
