#pragma once
#include <memory>
#include <span>

namespace engine {
class SceneObject;
}

namespace corvantis {

class OsmRoute;

namespace BridgeBuilder {

// One bridge, stretched over the roads that cross it. Null where they span nothing.
engine::SceneObject* BuildBridge(std::span<const std::shared_ptr<OsmRoute>> bridgeWays, engine::SceneObject& parent);

}  // namespace BridgeBuilder
}  // namespace corvantis
