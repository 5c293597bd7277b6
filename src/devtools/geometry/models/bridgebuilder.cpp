#include "devtools/geometry/models/bridgebuilder.h"

#include <algorithm>
#include <cmath>

#include "core/collections/queries.h"
#include "devtools/geometry/models/models.h"
#include "engine/scene/world.h"
#include "engine/space/solid.h"
#include "map/data/osmroute.h"
#include "map/shapes/utils.h"

namespace corvantis::BridgeBuilder {
namespace {

using engine::Quaternion;
using engine::Vector3;

constexpr float MODEL_WIDTH = 0.016f, MODEL_LENGTH = 0.116f;  // it begins at its origin and runs along z
constexpr float NEAR_AXIS = 0.1f;                             // the sine of the angle, seen from the middle
constexpr float MARKER_SIZE = 0.01f;

Vector3 CourseOf(const OsmRoute& way) { return way.worldCoordinates.back() - way.worldCoordinates.front(); }

// Around the middle: x across the bridge, y along it. Ramps that turn away don't count.
engine::Rect Deck(const std::vector<Vector3>& points, Vector3 center, const Quaternion& heading) {
  std::vector<Vector3> onAxis{Vector3()};
  for (const Vector3 point : points) {
    const Vector3 local = heading.Inverse() * (point - center);
    if (std::abs(local.Normalized().x) < NEAR_AXIS) onAxis.push_back({local.x, local.z, 0});
  }
  return Utils::GetAABB(onAxis);
}

}  // namespace

std::vector<Vector3> allCoordinates(Ways routes) {
  std::vector<Vector3> points;
  for (const auto& route : routes)
    points.insert(points.end(), route->worldCoordinates.begin(), route->worldCoordinates.end());
  return points;
}

float distanceTo(const OsmRoute& way, Vector3 center) {
  return Distance((way.worldCoordinates.front() + way.worldCoordinates.back()) / 2, center);
}

bool inRotationRange(const OsmRoute& way, const Quaternion& rotation, float threshold) {
  return std::abs((rotation * CourseOf(way)).Normalized().x) < threshold;
}

void debugMarkers(engine::SceneObject& parent, Vector3 center, Vector3 refDirection, float minX, float maxX) {
  for (const float end : {maxX, minX}) {
    engine::SceneObject& marker = engine::World::Current().Create("bridge-", &parent);
    marker.SetPosition(center + refDirection.Normalized() * end);
    auto& cube = marker.Add<engine::Solid>();
    cube.size = Vector3{1, 1, 1} * MARKER_SIZE;
    cube.glow = 1;
  }
}

// The outermost road gives the direction: those in the middle may be mere links between the carriageways.
engine::SceneObject* BuildBridge(Ways bridgeWays, engine::SceneObject& parent) {
  std::vector<std::shared_ptr<OsmRoute>> ways(bridgeWays.begin(), bridgeWays.end());
  std::erase_if(ways, [](const auto& way) { return way->worldCoordinates.empty(); });
  if (ways.empty()) return nullptr;
  const std::vector<Vector3> points = allCoordinates(ways);
  const Vector3 center = Utils::GetCenter(points);
  const Vector3 course = CourseOf(**AnyMaxBy(ways, [&](const auto& way) { return distanceTo(*way, center); }));
  const Quaternion heading = Quaternion::LookRotation(course);
  const engine::Rect deck = Deck(points, center, heading);
  if (deck.height <= 0) return nullptr;
  debugMarkers(parent, center, course, deck.y, deck.y + deck.height);
  engine::SceneObject* bridge = Models::Place(Models::BRIDGE, center + heading * Vector3(0, 0, deck.y), parent);
  if (!bridge) return nullptr;
  bridge->SetRotation(heading);
  bridge->SetLocalScale({std::max(1.f, deck.width / MODEL_WIDTH), 1, deck.height / MODEL_LENGTH});
  return bridge;
}

}  // namespace corvantis::BridgeBuilder
