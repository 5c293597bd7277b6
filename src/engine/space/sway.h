// Swings its object around its Place: a drifting camera, somebody who works or dances, a lamp in an earthquake.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

class Sway final : public Component {
 public:
  static constexpr const char* typeName = "Sway";
  static void Describe(Members<Sway>& members);

  Vector3 move, swing;  // to either side; in degrees
  float period = 4;     // seconds there and back
  float amount = 1;

 private:
  void Enabled() override { phase_ = 0; }
  void Update() override;

  float phase_ = 0;
  bool outOfStep_ = false;  // with copies that stand elsewhere
};

}  // namespace engine
