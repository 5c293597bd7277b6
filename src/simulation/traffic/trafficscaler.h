#pragma once
#include <memory>
#include <unordered_map>

#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace engine {
class Mesh;
class MeshView;
class SceneObject;
}  // namespace engine

namespace corvantis {

class OsmRoute;

// The traffic overlay of one direction of a road. It has neither a mesh nor an object until traffic is shown on it.
class TrafficScaler {
 public:
  TrafficScaler(engine::SceneObject& parent, std::shared_ptr<const OsmRoute> route);

  // One more object that shows the road's ribbon; all share one mesh. Null for a route of less than two points.
  engine::MeshView* CreateSegment();
  // The v of the texture where the route ends, from 0 where it begins; known with the first segment.
  float WayMeshLength() const { return wayMeshLength_; }

 private:
  engine::Ref<engine::SceneObject> parent_;
  std::shared_ptr<const OsmRoute> route_;
  std::shared_ptr<engine::Mesh> roadMesh_;
  engine::Vector3 position_;
  float wayMeshLength_ = 0;
};

using TrafficScalers = std::unordered_map<int64_t, TrafficScaler>;  // by the route's id

}  // namespace corvantis
