#include "ui/toolkit/camera/screenshake.h"

#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {

float ScreenShake::Envelope(ScreenShakeMode mode, float progress) {
  switch (mode) {
    case ScreenShakeMode::EASE_OUT:
      return 1 - progress;
    case ScreenShakeMode::EASE_IN:
      return progress;
    case ScreenShakeMode::EASE_IN_OUT:
      return 4 * progress * (1 - progress);
    case ScreenShakeMode::CONSTANT:
      break;
  }
  return 1;
}

void ScreenShake::Shake(float strength, float duration, ScreenShakeMode mode) {
  strength_ = strength;
  duration_ = duration;
  mode_ = mode;
  elapsed_ = 0;
  Object().SetLocalPosition({});
}

void ScreenShake::Update() {
  if (!IsShaking()) return;
  const float reach = strength_ * Envelope(mode_, elapsed_ / duration_);
  elapsed_ += engine::TheClock().FrameTime();
  std::uniform_real_distribution<float> side(-1, 1);
  Object().SetLocalPosition(IsShaking() ? engine::Vector3{side(dice_), 0, side(dice_)} * reach : engine::Vector3{});
}

}  // namespace corvantis
