#include "devtools/views/shownormals.h"

#include <array>

#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"

namespace corvantis {
namespace {

using engine::Mesh;
using engine::Vector3;

constexpr float DOT_RADIUS = 0.00025f, LINE_LENGTH = 0.01f;

// Seen from outside, triangles run counter-clockwise. Larger ones count more.
std::vector<Vector3> NormalsOf(const Mesh& mesh) {
  std::vector<Vector3> normals(mesh.positions.size());
  for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
    const uint32_t a = mesh.indices[i], b = mesh.indices[i + 1], c = mesh.indices[i + 2];
    const Vector3& corner = mesh.positions[a];
    const Vector3 normal = Cross(mesh.positions[c] - corner, mesh.positions[b] - corner);
    for (const uint32_t at : {a, b, c}) normals[at] += normal;
  }
  return normals;
}

}  // namespace

void ShowNormals::Started() {
  const Mesh& shown = *Object().Get<engine::MeshView>()->mesh;
  const std::vector<Vector3> normals = NormalsOf(shown);
  auto lines = std::make_shared<engine::LineMesh>();
  for (size_t i = 0; i < normals.size(); ++i) {
    const Vector3 corner = shown.positions[i], normal = normals[i].Normalized();
    lines->Add(std::array{corner, corner + normal * LINE_LENGTH}, {.pixels = 1}, {0, 1, 0});
    lines->Add(std::array{corner, corner + normal * DOT_RADIUS}, {.units = 2 * DOT_RADIUS, .pixels = 3}, {1, 0, 0});
  }
  engine::World::Current().Create("normals", &Object()).Add<engine::LineView>().lines = lines;
}

}  // namespace corvantis
