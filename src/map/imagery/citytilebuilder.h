#pragma once
#include <cstdint>
#include <memory>

#include "map/data/mapbundle.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

class CityTileMaterial;
class GraphicDownloader;

// What the tiles of one grid have in common.
struct CityTileBuilder {
  int64_t startTx = 0, startTy = 0;  // the tile at column 0 and row 0
  int zoom = 14;
  float quadSize = 4;
  std::shared_ptr<GraphicDownloader> mapDownloader;  // its style is that of the tiles
  std::shared_ptr<const MapBundle> mapBundle;        // may be none

  // Columns run to the east of the parent, rows to the south. The tile starts looking for its picture.
  CityTileMaterial& Build(engine::SceneObject& parent, int ix, int iy) const;
  // One for the whole grid, so that a road keeps its width from tile to tile.
  float UnitsPerMeter() const;
};

}  // namespace corvantis
