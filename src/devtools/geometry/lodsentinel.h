#pragma once
#include "devtools/geometry/gameobjectproxy.h"
#include "engine/scene/component.h"

namespace corvantis {

// Shows the objects of one square of the ground while the camera is near.
class LodSentinel final : public engine::Component {
 public:
  using CameraMoved = engine::Event<engine::Rect, engine::Vector3>;  // the ground seen, the camera's position

  // One for each square with this side that holds something. The event must outlive the routine.
  static engine::Routine BuildLodSystem(GameObjectProxies objects, float step, engine::Ref<engine::SceneObject> parent,
                                        CameraMoved& cameraMoved);

  void OnZoomChanged(engine::Rect view, engine::Vector3 cameraPosition);

  GameObjectProxies gameObjects;
  float threshold = 6;
  float hysteresis = 0.2f;  // to either side of it nothing changes

 private:
  engine::Routine Show();
  void Hide();

  bool activated_ = false;
};

}  // namespace corvantis
