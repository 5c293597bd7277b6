/*
 * Turns lines into textured ribbons and marks the roads that reach the edge of the map.
 * GenerateMesh lays four vertices for each stretch of the line, moves them all around their centre
 * and then closes the joints between stretches. The joints are found by counting, so AddSegment
 * must keep to four vertices in their fixed order.
 */
#include "map/shapes/ways.h"

#include "core/geo/geotiling.h"
#include "map/data/citydata.h"
#include "map/data/osmroute.h"
#include "map/shapes/utils.h"

namespace corvantis::Ways {
namespace {

using engine::Vector3;

constexpr float LENGTH_SCALING_FACTOR = 5;

void AddSegment(PreparedMesh& mesh, Vector3 start, Vector3 end, const Ribbon& ribbon) {
  // The side is the way turned by a quarter in the ground plane. Its height is left at 0, so the
  // ribbon is level across even on a slope.
  const Vector3 way = end - start, side = Vector3(-way.z, 0, way.x).Normalized() * ribbon.halfWidth;
  // Maps 0 to -1, 0.5 to 0 and 1 to 1, in half widths from the line.
  const Vector3 a = side * (2 * ribbon.startX - 1), b = side * (2 * ribbon.endX - 1);
  // Goes on from the v of the last vertex, so the texture does not start anew at each stretch.
  // With vScale 1, a stretch of length 3 adds 15.
  const float v = mesh.Length(), nextV = v + way.Length() * LENGTH_SCALING_FACTOR * ribbon.vScale;
  const auto first = static_cast<uint32_t>(mesh.verts.size());
  mesh.verts.insert(mesh.verts.end(), {start + a, start + b, end + a, end + b});
  mesh.uvs.insert(mesh.uvs.end(), {{ribbon.uScale, v}, {0, v}, {ribbon.uScale, nextV}, {0, nextV}});
  // The triangles 0, 1, 2 and 3, 2, 1 share the edge from 1 to 2 and are wound the same way.
  for (uint32_t corner : {0, 1, 2, 3, 2, 1}) mesh.indices.push_back(first + corner);
}

void Join(Vector3& a, Vector3& b) { a = b = (a + b) / 2; }

}  // namespace

std::optional<PreparedMesh> GenerateMesh(std::span<const Vector3> line, const Ribbon& ribbon) {
  if (line.size() < 2) return {};
  PreparedMesh mesh;
  for (size_t i = 1; i < line.size(); ++i) AddSegment(mesh, line[i - 1], line[i], ribbon);
  mesh.Translate = Utils::GetCenter(mesh.verts);
  for (Vector3& vertex : mesh.verts) vertex -= mesh.Translate;
  // At the first joint, vertices 2 and 3 end one stretch and 4 and 5 begin the next: 2 meets 4,
  // and 3 meets 5, each pair halfway. This closes the gap at a bend. The vertices stay separate
  // and the ribbon's two ends are not moved.
  for (size_t joint = 4; joint < mesh.verts.size(); joint += 4) {
    Join(mesh.verts[joint - 2], mesh.verts[joint]);
    Join(mesh.verts[joint - 1], mesh.verts[joint + 1]);
  }
  return mesh;
}

void MarkBoundaryHighways(const GeoTile& startTile, const GeoTile& endTile, CityData& data) {
  const auto isInside = [&](float x, float y) {
    // The y of a road runs against that of the tiles, hence the minus. The comparisons are strict,
    // so a point right on the edge is not inside.
    return startTile.mx < x && x < endTile.mx && startTile.my < -y && -y < endTile.my;
  };
  for (const auto& route : data.highways) {
    const std::vector<float>&x = route->x, &y = route->y;
    if (x.empty() || y.empty()) continue;
    // Only the two ends are looked at, and a mark set earlier is never taken back.
    if (!isInside(x.front(), y.front()) || !isInside(x.back(), y.back())) route->boundary = true;
  }
}

}  // namespace corvantis::Ways
