// The drawing of a tile as the renderer takes it, in world units around the tile's middle. Made on any thread.
#pragma once
#include <array>
#include <memory>
#include <vector>

#include "map/imagery/maplook.h"

namespace engine {
class LineMesh;
class Mesh;
class RenderQueue;
struct Placement;
}  // namespace engine

namespace corvantis {

// How large a tile is in the world.
struct TileScale {
  float quadSize = 1, unitsPerMeter = 1;

  // A point of its drawing, from its middle.
  engine::Vector3 Place(int32_t x, int32_t y) const {
    return {quadSize * (x / float{TileDrawing::SIZE} - 0.5f), 0, quadSize * (0.5f - y / float{TileDrawing::SIZE})};
  }
};

class TileMeshes {
 public:
  TileMeshes(const TileDrawing& drawing, TileScale scale);

  // The layers that are seen at this scale, each with its own order.
  void Show(engine::RenderQueue& queue, engine::Placement placement, float pixelsPerUnit) const;

 private:
  struct Shapes {
    std::shared_ptr<engine::Mesh> areas;
    std::vector<std::shared_ptr<engine::LineMesh>> lines;
  };
  std::array<Shapes, MapLook::LAYERS.size()> far_, near_;
  float unitsPerMeter_;
};

}  // namespace corvantis
