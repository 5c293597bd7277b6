/*
 * Builds the fog as one mesh of nested outlines around the clear area. Each outline is joined to
 * the one before it by a strip of triangles, and the colours at its points make the fog denser
 * towards the outside. The innermost has nothing before it, so the clear area itself stays
 * uncovered. The outlines must be added from the inside out.
 */
#include "map/imagery/borderfog.h"

#include "engine/base/smoothstep.h"
#include "engine/graphics/drawlist.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/meshview.h"
#include "map/imagery/ground.h"
#include "map/imagery/maplook.h"

namespace corvantis {
namespace {

constexpr int BANDS = 12, CORNER_STEPS = 12;
// Each corner has 13 points, as both ends of its quarter turn are included, which makes 52 for an
// outline. All outlines need the same number to be joined point by point.
constexpr uint32_t OUTLINE_POINTS = 4 * (CORNER_STEPS + 1);
constexpr float CLEAR_PART = 0.1f;  // of the fade
constexpr float REACH = 10;         // times the area's width and height: more than any camera sees

// An outline with round corners, so much of the way from the clear area to the closed fog, joined to the one before it.
void AddOutline(engine::Mesh& mesh, const engine::Rect& clear, const engine::Rect& closed, float part, float alpha) {
  const auto first = static_cast<uint32_t>(mesh.positions.size());
  const engine::Vector2 min = clear.Min(), max = clear.Max();
  // The fade may have a different width on each of the four sides, so the corners are quarter
  // ellipses rather than circles.
  const engine::Vector2 below = (min - closed.Min()) * part, above = (closed.Max() - max) * part;
  // In the order of the quarter turns from angle 0. The straight sides arise between the last
  // point of one corner and the first of the next.
  const engine::Vector3 corners[] = {{max.x, 0, max.y}, {min.x, 0, max.y}, {min.x, 0, min.y}, {max.x, 0, min.y}};
  for (int corner = 0; corner < 4; ++corner)
    for (int step = 0; step <= CORNER_STEPS; ++step) {
      const float angle = (corner + static_cast<float>(step) / CORNER_STEPS) * engine::PI / 2;
      const float x = std::cos(angle), z = std::sin(angle);
      mesh.positions.push_back(corners[corner] +
                               engine::Vector3{x * (x > 0 ? above : below).x, 0, z * (z > 0 ? above : below).y});
      mesh.colors.push_back(engine::DrawList::Pack(MapLook::LAND.WithAlpha(alpha)));
    }
  // Two triangles for each step around, with the remainder leading from the last point back to the
  // first.
  for (uint32_t i = 0; first > 0 && i < OUTLINE_POINTS; ++i) {
    const uint32_t a = first + i, b = first + (i + 1) % OUTLINE_POINTS;
    mesh.indices.insert(mesh.indices.end(), {a, b, a - OUTLINE_POINTS, b, b - OUTLINE_POINTS, a - OUTLINE_POINTS});
  }
}

}  // namespace

void AddBorderFog(engine::SceneObject& object, const engine::Rect& clear, const engine::Rect& closed,
                  int16_t sortingLayer) {
  const auto mesh = std::make_shared<engine::Mesh>();
  for (int band = 0; band <= BANDS; ++band) {
    const float part = static_cast<float>(band) / BANDS;
    // Band 6 of 12 lies at 0.55 of the way and takes its opacity from SmoothStep(0.25). Squaring
    // keeps the fog thin near the clear area.
    AddOutline(*mesh, clear, closed, engine::Lerp(CLEAR_PART, 1, part), engine::SmoothStep(part * part));
  }
  // Starts from the fully opaque last band and is opaque itself, so it hides everything beyond,
  // including what the round corners leave of the closed area.
  AddOutline(*mesh, clear, closed.Grown(REACH * (closed.width + closed.height)), 1, 1);
  mesh->Changed();

  engine::MeshView& view = object.Add<engine::MeshView>();
  view.mesh = mesh;
  view.material = FlatMaterial(true);
  view.sortingLayer = sortingLayer;
  view.order = MapLook::FOG_ORDER;
}

}  // namespace corvantis
