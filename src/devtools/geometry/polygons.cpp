/*
 * Turns a map polygon into one mesh whose points are relative to a centre that is kept in
 * mesh.Translate. The roof is made first, then a strip of wall is appended for the outline and for
 * each hole. MakeWall reads mesh.Translate and counts on from the vertices already there, so the
 * centre must be set before it runs.
 */
#include "devtools/geometry/polygons.h"

#include "core/geo/iposmapper.h"
#include "devtools/geometry/roofs.h"
#include "map/data/osmpolygon.h"
#include "map/shapes/utils.h"

namespace corvantis::Polygons {
namespace {

using engine::Vector3;
using Roofs::Ring;

// The points' own heights are dropped, so the ring is level even where the ground or the outline
// isn't.
Ring AtHeight(const OsmShape& shape, Vector3 center, float height) {
  Ring ring;
  for (const Vector3 point : shape.worldCoordinates) ring.push_back({point.x - center.x, height, point.z - center.z});
  return ring;
}

PreparedMesh MakeRoof(const OsmPolygon& build, Vector3 center, float height, RoofType type) {
  const Ring outer = AtHeight(build, center, height);
  if (type == RoofType::GAMBLED) return Roofs::Gabled(outer);
  if (type == RoofType::PYRAMID) return Roofs::Pyramidal(outer);
  // NONE and DOME give an empty mesh, to which the walls can still be added.
  if (type != RoofType::FLAT) return {};
  std::vector<Ring> holes;
  for (const auto& hole : build.holes) holes.push_back(AtHeight(*hole, center, height));
  return Roofs::Flat(outer, holes, build.tri);
}

void MakeWall(PreparedMesh& mesh, const OsmShape& shape, const IPosMapper& posMapper, float height,
              const Config& config) {
  const Ring top = AtHeight(shape, mesh.Translate, height);
  // The n top points come first and the n foot points after them, so the foot below vertex v is v
  // + n. With first = 10 and n = 4, the last side has here = 13 and next = 10, and its triangles
  // are 13, 10, 17 and 14, 17, 10.
  const auto first = static_cast<uint32_t>(mesh.verts.size()), n = static_cast<uint32_t>(top.size());
  mesh.verts.insert(mesh.verts.end(), top.begin(), top.end());
  for (uint32_t i = 0; i < n; ++i) {
    // The foot is worked out from the map coordinates, so x and y need an entry for each world
    // point; at() throws if one is short.
    mesh.verts.push_back(posMapper.toWorldSpace(shape.y.at(i), shape.x.at(i), config.altZero) - mesh.Translate);
    const uint32_t here = first + i, next = first + (i + 1) % n;
    mesh.AddTriangle(here, next, here + n);
    mesh.AddTriangle(next + n, here + n, next);
    if (!config.twoSidedWalls) continue;
    // The same two triangles wound the other way, so that the wall also has a face towards the
    // other side.
    mesh.AddTriangle(here, here + n, next);
    mesh.AddTriangle(next + n, next, here + n);
  }
}

}  // namespace

PreparedMesh GenerateMesh(const OsmPolygon& build, const IPosMapper& posMapper, const Config& config) {
  const auto heightAt = [&](float metres) { return posMapper.toWorldSpace(build.y.at(0), build.x.at(0), metres).y; };
  const float top = build.worldCoordinates.at(0).y;
  Vector3 center = Utils::GetCenter(build.worldCoordinates);
  // Heights in the mesh count from altitude zero, whatever the height of the outline's points.
  center.y = heightAt(0);
  PreparedMesh mesh = MakeRoof(build, center, top - center.y, config.roofType);
  mesh.Translate = center;
  // A roof that isn't above the foot of the walls leaves no room for them.
  if (top <= heightAt(config.altZero)) return mesh;
  MakeWall(mesh, build, posMapper, top - center.y, config);
  for (const auto& hole : build.holes) MakeWall(mesh, *hole, posMapper, top - center.y, config);
  return mesh;
}

}  // namespace corvantis::Polygons
