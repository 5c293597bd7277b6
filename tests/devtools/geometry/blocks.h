// Polygons whose metres are world units.
#pragma once
#include <memory>
#include <vector>

#include "city/worldcoordinatescreator.h"
#include "core/geo/iposmapper.h"
#include "map/data/osmbuilding.h"

// Its ground lies at the height 1.
struct PlainMapper final : corvantis::IPosMapper {
  // East becomes x and north becomes z, so north 2, east 3 and altitude 0 give (3, 1, 2).
  engine::Vector3 toWorldSpace(float north, float east, float altitude) const override {
    return {east, 1 + altitude, north};
  }
};

// The corners are stored first, because the world coordinates are worked out from them.
inline std::shared_ptr<corvantis::OsmBuilding> Block(const std::vector<engine::Vector2>& outline, float height = 3) {
  const auto block = std::make_shared<corvantis::OsmBuilding>();
  for (const engine::Vector2 corner : outline) block->x.push_back(corner.x), block->y.push_back(corner.y);
  corvantis::WorldCoordinatesCreator::createWorldCoordinates(*block, height, PlainMapper());
  return block;
}

// With its stored triangles.
inline std::shared_ptr<corvantis::OsmBuilding> Oblong(float width, float depth, float height = 3) {
  const auto block = Block({{0, 0}, {width, 0}, {width, depth}, {0, depth}}, height);
  // Two triangles share the diagonal from corner 0 to corner 2, so the indices rely on the order
  // of the corners above.
  block->tri = {0, 1, 2, 0, 2, 3};
  return block;
}
