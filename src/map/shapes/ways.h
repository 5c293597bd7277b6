// Ribbons along the lines of the map, and the roads that leave it.
#pragma once
#include <optional>
#include <span>

#include "map/shapes/preparedmesh.h"

namespace corvantis {

class CityData;
struct GeoTile;

namespace Ways {

struct Ribbon {
  float halfWidth = 0.005f;
  float startX = 0, endX = 1;  // its edges: 0 lies half the width to the right of the line, 1 to the left
  float vScale = 1;            // the texture runs 5 times this in a world unit
  float uScale = 1;            // u of the startX edge; the other one has 0
};
// None for less than two points.
std::optional<PreparedMesh> GenerateMesh(std::span<const engine::Vector3> line, const Ribbon& ribbon = {});

// Marks the roads with an end on the map's edge or outside. `endTile` lies diagonally beyond its last tile.
void MarkBoundaryHighways(const GeoTile& startTile, const GeoTile& endTile, CityData& data);

}  // namespace Ways
}  // namespace corvantis
