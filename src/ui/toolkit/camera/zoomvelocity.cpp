#include "ui/toolkit/camera/zoomvelocity.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace corvantis {

constexpr float WHEEL_NOTCH = 0.25f, KEY_INPUT = 0.02f;
constexpr float INPUT_SCROLL_MULTIPLIER = 0.5f, SCROLL_LERP = 0.75f, SCROLL_CLAMP = 1, ZERO_ROUNDING = 0.01f;

float ZoomVelocity::Advance(float seconds, int key, float scrollSpeed) {
  float factor = 1;
  while (seconds > 0) {
    if (untilTick_ <= 0) Tick(key);
    const float step = std::min(seconds, untilTick_);
    factor *= std::max(1 - scroll_ * step * scrollSpeed, 0.0f);
    seconds -= step;
    untilTick_ -= step;
  }
  return factor;
}

void ZoomVelocity::Tick(int key) {
  untilTick_ = TICK;
  const float wheel = std::exchange(notches_, 0) * WHEEL_NOTCH;
  Feed(wheel);
  Feed(wheel == 0 ? key * KEY_INPUT : wheel);  // what the wheel does counts twice
}

void ZoomVelocity::Feed(float input) {
  const float push = INPUT_SCROLL_MULTIPLIER * input;
  if (push == 0)
    scroll_ *= SCROLL_LERP;
  else
    scroll_ = push * scroll_ > 0 ? scroll_ + push : push;
  scroll_ = std::abs(scroll_) < ZERO_ROUNDING ? 0 : std::clamp(scroll_, -SCROLL_CLAMP, SCROLL_CLAMP);
}

}  // namespace corvantis
