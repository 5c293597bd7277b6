#pragma once

namespace corvantis {

// A box on the map: Web-Mercator metres, or world units with z as y.
struct Bbox {
  float xMin = 0, xMax = 0, yMin = 0, yMax = 0;
};

}  // namespace corvantis
