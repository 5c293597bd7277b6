#pragma once
#include <array>

#include "engine/base/math.h"

namespace engine {
class Mesh;
}

namespace corvantis {

// Triangles of flat meshes, which lie in the plane of x and y.
class TriUtils {
 public:
  // Its corners; zeros where no triangle has an area.
  static std::array<engine::Vector3, 3> FindBiggestTriangleXY(const engine::Mesh& mesh);
  // Its middle, laid on the ground.
  static constexpr engine::Vector3 MeshTriangleCenterXY(engine::Vector3 p1, engine::Vector3 p2, engine::Vector3 p3) {
    return {(p1.x + p2.x + p3.x) / 3, 0, (p1.y + p2.y + p3.y) / 3};
  }
};

}  // namespace corvantis
