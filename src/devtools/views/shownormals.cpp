#include "devtools/views/shownormals.h"

#include <array>

#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "map/shapes/preparedmesh.h"

namespace corvantis {
namespace {

using engine::Vector3;

constexpr float DOT_RADIUS = 0.00025f, LINE_LENGTH = 0.01f;

}  // namespace

void ShowNormals::Started() {
  const engine::Mesh& shown = *Object().Get<engine::MeshView>()->mesh;
  const PreparedMesh::Points normals = PreparedMesh::CalculateNormals(shown.positions, shown.indices);
  auto lines = std::make_shared<engine::LineMesh>();
  for (size_t i = 0; i < normals.size(); ++i) {
    // Seen from outside, the triangles that are drawn run the other way round.
    const Vector3 corner = shown.positions[i], normal = -normals[i].Normalized();
    lines->Add(std::array{corner, corner + normal * LINE_LENGTH}, {.pixels = 1}, {0, 1, 0});
    lines->Add(std::array{corner, corner + normal * DOT_RADIUS}, {.units = 2 * DOT_RADIUS, .pixels = 3}, {1, 0, 0});
  }
  engine::World::Current().Create("normals", &Object()).Add<engine::LineView>().lines = lines;
}

}  // namespace corvantis
