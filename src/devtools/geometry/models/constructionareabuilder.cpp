/*
 * Scatters a random number of cranes over a large enough construction site and turns each one at
 * random. A single generator, seeded with the polygon's id, is drawn from in a fixed order: first
 * the count, then the places, then one angle for each crane that could be placed.
 */
#include "devtools/geometry/models/constructionareabuilder.h"

#include "core/collections/pseudorandom.h"
#include "core/math/polygonarea.h"
#include "devtools/geometry/models/models.h"
#include "devtools/geometry/roofs.h"
#include "engine/scene/sceneobject.h"
#include "map/data/osmpolygon.h"

namespace corvantis::ConstructionAreaBuilder {
namespace {

constexpr float CRANE_CHANCE = 0.5f;  // of one more
constexpr float MIN_AREA = 0.15f;     // square world units

std::vector<engine::Vector3> CranePlaces(const OsmPolygon& poly, PseudoRandom& random) {
  // Half of the sites get no crane, a quarter get one and an eighth get two, with no upper limit.
  int count = 0;
  while (random.nextFloat() < CRANE_CHANCE) ++count;
  std::vector<Roofs::Ring> holes;
  for (const auto& hole : poly.holes) holes.push_back(hole->worldCoordinates);
  // The triangles in poly.tri index the outline's points followed by those of the holes, so the
  // rings must be joined in that order.
  return PolygonArea::randomFromArea(Roofs::Join(poly.worldCoordinates, holes), poly.tri, count,
                                     random.asFloatStream());
}

}  // namespace

void BuildConstructionArea(const OsmPolygon& poly, engine::SceneObject& parent) {
  if (poly.tri.empty()) return engine::Log("No triangulation for construction area");
  if (PolygonArea::polygonArea(poly) < MIN_AREA) return;
  PseudoRandom random(poly.id);
  for (const engine::Vector3 place : CranePlaces(poly, random))
    if (engine::SceneObject* crane = Models::Place(Models::CRANE, place, parent))
      crane->SetRotation(engine::Quaternion::AngleAxis(random.nextFloat() * 360, engine::UP));
}

}  // namespace corvantis::ConstructionAreaBuilder
