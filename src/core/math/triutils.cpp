/*
 * Scans a mesh's index triples for the triangle with the largest area in the plane of x and y.
 */
#include "core/math/triutils.h"

#include "engine/graphics/mesh.h"

namespace corvantis {

std::array<engine::Vector3, 3> TriUtils::FindBiggestTriangleXY(const engine::Mesh& mesh) {
  std::array<engine::Vector3, 3> biggest;
  float largest = 0;
  for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
    const auto a = mesh.positions[mesh.indices[i]], b = mesh.positions[mesh.indices[i + 1]],
               c = mesh.positions[mesh.indices[i + 2]];
    // The absolute value makes the winding irrelevant. Among equal areas the first triangle stays,
    // as only a larger one replaces it.
    const float area = std::abs(Cross(a - b, a - c).z) / 2;
    if (area > largest) largest = area, biggest = {a, b, c};
  }
  return biggest;
}

}  // namespace corvantis
