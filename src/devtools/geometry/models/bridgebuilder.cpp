#include "devtools/geometry/models/bridgebuilder.h"

#include <algorithm>
#include <cmath>

#include "core/collections/queries.h"
#include "devtools/geometry/models/models.h"
#include "engine/scene/sceneobject.h"
#include "map/data/osmroute.h"
#include "map/shapes/utils.h"

namespace corvantis::BridgeBuilder {
namespace {

using engine::Quaternion;
using engine::Vector3;
using Line = std::span<const Vector3>;

constexpr float MODEL_WIDTH = 0.016f, MODEL_LENGTH = 0.116f;  // it begins at its origin and runs along z
constexpr float NEAR_AXIS = 0.1f;                             // the sine of the angle, seen from the middle

// The outermost road gives it: those in the middle may be mere links between the carriageways.
Quaternion Heading(const std::vector<Line>& ways, Vector3 center) {
  const Line outermost = *AnyMaxBy(ways, [&](Line way) { return Distance((way.front() + way.back()) / 2, center); });
  return Quaternion::LookRotation(outermost.back() - outermost.front());
}

// Around the middle: x across the bridge, y along it. Ramps that turn away don't count.
engine::Rect Deck(Line points, Vector3 center, const Quaternion& heading) {
  std::vector<Vector3> onAxis{Vector3()};
  for (const Vector3 point : points) {
    const Vector3 local = heading.Inverse() * (point - center);
    if (std::abs(local.Normalized().x) < NEAR_AXIS) onAxis.push_back({local.x, local.z, 0});
  }
  return Utils::GetAABB(onAxis);
}

}  // namespace

engine::SceneObject* BuildBridge(std::span<const std::shared_ptr<OsmRoute>> bridgeWays, engine::SceneObject& parent) {
  std::vector<Line> ways;
  std::vector<Vector3> points;
  for (const auto& way : bridgeWays) {
    if (!way->worldCoordinates.empty()) ways.emplace_back(way->worldCoordinates);
    points.insert(points.end(), way->worldCoordinates.begin(), way->worldCoordinates.end());
  }
  if (ways.empty()) return nullptr;
  const Vector3 center = Utils::GetCenter(points);
  const Quaternion heading = Heading(ways, center);
  const engine::Rect deck = Deck(points, center, heading);
  if (deck.height <= 0) return nullptr;
  engine::SceneObject* bridge = Models::Place(Models::BRIDGE, center + heading * Vector3(0, 0, deck.y), parent);
  if (!bridge) return nullptr;
  bridge->SetRotation(heading);
  bridge->SetLocalScale({std::max(1.f, deck.width / MODEL_WIDTH), 1, deck.height / MODEL_LENGTH});
  return bridge;
}

}  // namespace corvantis::BridgeBuilder
