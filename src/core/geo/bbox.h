#pragma once

namespace engine {
template <class T>
class Members;
}

namespace corvantis {

// A box on the map: Web-Mercator metres, or world units with z as y.
struct Bbox {
  static constexpr const char* typeName = "Bbox";
  static void Describe(engine::Members<Bbox>& members);

  float xMin = 0, xMax = 0, yMin = 0, yMax = 0;
};

}  // namespace corvantis
