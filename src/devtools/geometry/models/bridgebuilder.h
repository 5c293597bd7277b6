#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

class OsmRoute;

namespace BridgeBuilder {

using Ways = std::span<const std::shared_ptr<OsmRoute>>;

// One bridge, stretched over the roads that cross it, and a small cube at each of its ends. Null where they span
// nothing.
engine::SceneObject* BuildBridge(Ways bridgeWays, engine::SceneObject& parent);

std::vector<engine::Vector3> allCoordinates(Ways routes);
// From the middle between its ends.
float distanceTo(const OsmRoute& way, engine::Vector3 center);
// Whether the road, once it is turned, runs across the x axis: the threshold is the sine of the angle.
bool inRotationRange(const OsmRoute& way, const engine::Quaternion& rotation, float threshold);
void debugMarkers(engine::SceneObject& parent, engine::Vector3 center, engine::Vector3 refDirection, float minX,
                  float maxX);

}  // namespace BridgeBuilder
}  // namespace corvantis
