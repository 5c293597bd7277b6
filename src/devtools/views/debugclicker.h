#pragma once
#include "engine/scene/component.h"

namespace corvantis {

// W, A, S and D move its object over the ground.
class DebugClicker final : public engine::Component {
 public:
  float cameraSpeed = 2;  // world units a second

 private:
  void Update() override;
};

}  // namespace corvantis
