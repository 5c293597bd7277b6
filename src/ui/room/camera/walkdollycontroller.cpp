#include "ui/room/camera/walkdollycontroller.h"

#include "engine/scene/sceneobject.h"
#include "engine/space/dolly.h"
#include "engine/space/virtualcamera.h"

namespace corvantis {

void WalkDollyController::Describe(engine::Members<WalkDollyController>& m) {
  using W = WalkDollyController;
  m.Base<Component>()("walkDistancePercent", &W::walkDistancePercent)("walkAmplitude", &W::walkAmplitude);
  m("stepsCount", &W::stepsCount);
}
REGISTER_TYPE(WalkDollyController);

void WalkDollyController::Update() {
  engine::Dolly& dolly = *Object().Get<engine::Dolly>();
  const auto allSteps = static_cast<float>(std::max(stepsCount, 1));
  const float steps = walkDistancePercent * allSteps;
  const float ahead = stepProfile.Evaluate(steps - std::floor(steps));
  dolly.distance = (steps + ahead) * dolly.Length() / allSteps;
  Object().Get<engine::VirtualCamera>()->aimOffset = {0, 0, walkAmplitude * ahead};
}

}  // namespace corvantis
