// Jitters its object sideways, in real time. It sits on a camera's eye, so the player's panning goes on beneath it.
#pragma once
#include <random>

#include "config/enums/screenshakemode.h"
#include "engine/scene/component.h"

namespace corvantis {

class ScreenShake final : public engine::Component {
 public:
  // The share of a shake's strength at a progress from 0 to 1.
  static float Envelope(ScreenShakeMode mode, float progress);

  // It takes the place of one that still runs.
  void Shake(float strength, float duration, ScreenShakeMode mode);
  bool IsShaking() const { return elapsed_ < duration_; }

 private:
  void Update() override;

  float strength_ = 0, duration_ = 0, elapsed_ = 0;
  ScreenShakeMode mode_ = ScreenShakeMode::CONSTANT;
  std::minstd_rand dice_;
};

}  // namespace corvantis
