/*
 * Makes the roof of a block from its outline, either as a mesh or, for a dome, as a scaled model.
 * A flat roof uses the stored triangles if there are some; otherwise it is cut by ear clipping, or
 * by tessellation if it has holes. The pyramid and the gabled roof look at the outline alone: they
 * keep its points at the front of the vertex list and put the raised points behind them, at index
 * n and after.
 */
#include "devtools/geometry/roofs.h"

#include <limits>
#include <ranges>

#include "core/collections/queries.h"
#include "core/math/earclipper.h"
#include "core/math/math3d.h"
#include "core/math/tessellation.h"
#include "core/math/vectors.h"
#include "devtools/geometry/models/models.h"
#include "engine/base/ignorecase.h"
#include "engine/scene/sceneobject.h"
#include "map/data/osmpolygon.h"
#include "map/shapes/utils.h"

namespace corvantis::Roofs {
namespace {

using engine::Vector3;

constexpr float APEX_HEIGHT = 0.01f, RIDGE_HEIGHT = 0.05f;

PreparedMesh FlatByEarclipper(const Ring& outer) {
  // The clipper's indices belong to its own clockwise list of points, so the mesh takes its
  // vertices from that list and not from the outline.
  PreparedMesh roof{.verts = EarClipper::Clockwise(ToVector2ArrayWithoutY(outer))};
  const std::vector<int> corners = EarClipper::Triangulate(roof.verts);
  // Reading the list backwards flips the winding of each triangle: 0, 1, 2, 3, 4, 5 becomes 5, 4,
  // 3, 2, 1, 0.
  roof.indices.assign(corners.rbegin(), corners.rend());
  // The clipping is done without heights, so the whole roof gets that of the outline's first
  // point.
  for (Vector3& vertex : roof.verts) vertex.y = outer.front().y;
  return roof;
}

Tessellation::Ring OnPlane(const Ring& ring) {
  Tessellation::Ring points;
  for (const Vector3 point : ring) points.push_back({point.x, point.z});
  return points;
}

PreparedMesh FlatBySweep(const Ring& outer, std::span<const Ring> holes) {
  std::vector rings(1, OnPlane(outer));
  for (const Ring& hole : holes) rings.push_back(OnPlane(hole));
  // By the odd rule a point within the outline is inside, while a point in a hole lies within two
  // rings and stays open.
  const Tessellation cut = Tessellation::Of(rings, Tessellation::Inside::ODD);
  PreparedMesh roof;
  // The corners index the points of the cut, so these become the vertices, not the points of the
  // rings that went in.
  for (const auto& [x, z] : cut.points)
    roof.verts.push_back({static_cast<float>(x), outer.front().y, static_cast<float>(z)});
  roof.indices.assign(cut.corners.rbegin(), cut.corners.rend());
  return roof;
}

// The remainder closes the ring from its last point to its first. An empty ring gives the largest
// float.
float DistanceToNearestSide(const Ring& ring, Vector3 point) {
  float least = std::numeric_limits<float>::max();
  for (size_t i = 0; i < ring.size(); ++i)
    least = std::min(least,
                     Distance(point, Math3d::ProjectPointOnLineSegment(ring[i], ring[(i + 1) % ring.size()], point)));
  return least;
}

}  // namespace

Ring Join(Ring outer, std::span<const Ring> holes) {
  for (const Ring& hole : holes) outer.insert(outer.end(), hole.begin(), hole.end());
  return outer;
}

PreparedMesh Flat(const Ring& outer, std::span<const Ring> holes, std::span<const int32_t> tri) {
  // Stored triangles already count the joined points, so they are taken over without any cutting.
  if (!tri.empty()) return {.verts = Join(outer, holes), .indices = {tri.begin(), tri.end()}};
  return holes.empty() ? FlatByEarclipper(outer) : FlatBySweep(outer, holes);
}

PreparedMesh Pyramidal(const Ring& outer) {
  const auto n = static_cast<uint32_t>(outer.size());
  PreparedMesh roof{.verts = outer};
  // The apex gets index n, right behind the outline. A square thus has the triangles 1, 0, 4 and
  // 2, 1, 4 and 3, 2, 4 and 0, 3, 4.
  roof.verts.push_back(Utils::GetCenter(outer) + engine::UP * APEX_HEIGHT);
  for (uint32_t i = 0; i < n; ++i) roof.AddTriangle((i + 1) % n, i, n);
  return roof;
}

PreparedMesh Gabled(const Ring& outer) {
  const auto n = static_cast<uint32_t>(outer.size());
  const uint32_t longest =
      AnyMaxBy(std::views::iota(0u, n), [&](uint32_t i) { return Distance(outer[i], outer[(i + 1) % n]); }).value();
  // Renumbers the outline so that its longest side runs from corner 0 to corner 1. If side 2 of
  // four is the longest, the corners 0 to 3 are the points 2, 3, 0 and 1.
  const auto corner = [&](uint32_t i) { return (longest + i) % n; };
  const auto ridgeEnd = [&](uint32_t i, uint32_t j) {
    return (outer[corner(i)] + outer[corner(j)]) / 2 + engine::UP * RIDGE_HEIGHT;
  };
  PreparedMesh roof{.verts = outer};
  // The ridge ends stand over the middles of the two sides next to the longest one, which makes
  // the ridge parallel to it on a rectangle. With three points, corner 3 is corner 0 again, so the
  // second end stands right over that corner.
  roof.verts.insert(roof.verts.end(), {ridgeEnd(1, 2), ridgeEnd(0, 3)});
  const uint32_t a = n, b = n + 1;
  // The slope above the side from corner 2 to corner 3, as two triangles.
  roof.AddTriangle(corner(3), corner(2), b);
  roof.AddTriangle(a, b, corner(2));
  roof.AddTriangle(corner(1), corner(0), b);
  roof.AddTriangle(b, a, corner(1));
  roof.AddTriangle(corner(2), corner(1), a);
  for (uint32_t i = 3; i < n + 2; ++i) roof.AddTriangle(corner(i + 1), corner(i), b);
  return roof;
}

engine::SceneObject* Dome(const OsmPolygon& build, engine::SceneObject& parent) {
  Ring outline = build.worldCoordinates;
  const float height = outline.at(0).y;
  // On one level, the distance to the sides is purely horizontal, and uneven points can't make the
  // dome larger.
  for (Vector3& point : outline) point.y = height;
  const Vector3 center = Utils::GetCenter(outline);
  engine::SceneObject* dome = Models::Place(Models::ROOF_DOME, center, parent);
  // The distance from the centre to the nearest side becomes the scale: on a roof of 6 by 10 it is
  // 3.
  if (dome) dome->SetLocalScale(Vector3(1, 1, 1) * DistanceToNearestSide(outline, center));
  return dome;
}

bool IsDome(std::string_view roofShape) { return engine::EqualIgnoringCase(roofShape, "dome"); }

}  // namespace corvantis::Roofs
