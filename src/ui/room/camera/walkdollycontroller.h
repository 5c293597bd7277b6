// Makes the virtual camera on its object walk along its dolly: each step hurries and slows, and nods the view.
#pragma once
#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace corvantis {

class WalkDollyController final : public engine::Component {
 public:
  static constexpr const char* typeName = "WalkDollyController";
  static void Describe(engine::Members<WalkDollyController>& members);

  float walkDistancePercent = 0;  // 0 to 1, for a sequence to move
  float walkAmplitude = 0;        // of the aim, along the z axis of what is looked at
  int stepsCount = 1;
  // How far it is ahead within a step, in steps.
  engine::Curve stepProfile{{.time = 0, .value = 0}, {.time = 0.5f, .value = 0.08f}, {.time = 1, .value = 0}};

 private:
  void Update() override;
};

}  // namespace corvantis
