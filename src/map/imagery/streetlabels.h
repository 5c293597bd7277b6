// Where the names of streets stand. They are placed once for all scales, from the smallest to the largest, and one that
// has appeared stays where it is: so nothing flickers while the camera pans or zooms.
#pragma once
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "map/data/tiledrawing.h"

namespace corvantis {

// Places are world units to the east and to the north.
struct Street {
  std::string name;
  MapFeature feature{};
  std::vector<engine::Vector2> course;
  float nameWidth = 0;  // in pixels
};

struct StreetLabel {
  size_t street = 0;
  engine::Vector2 center;
  engine::Vector2 direction;  // of reading: never to the west
  float fromScale = 0;        // pixels a world unit
};

// In the order in which they appear.
std::vector<StreetLabel> PlaceStreetLabels(const std::vector<Street>& streets, float unitsPerMeter);

}  // namespace corvantis
