#include "ui/toolkit/camera/glide.h"

namespace corvantis {

constexpr float LEAST_PIXELS = 2;  // a frame; a slower finger is placing the map
constexpr float ACCELERATION = 0.001f, BRAKE = 50, MAX_SPEED = 10;
constexpr float SHORTEST = 0.1f, LONGEST = 2, SPEED_OF_LONGEST = 1;

void Glide::Track(engine::Vector2 pixels, float seconds, float pixelsPerUnit) {
  if (pixels.Length() < LEAST_PIXELS || seconds <= 0) return Stop();
  const float pixelsASecond = pixels.Length() / seconds;
  // Never faster than the finger: from close by the map would shoot away under it.
  const float most = std::min(MAX_SPEED, pixelsASecond / pixelsPerUnit);
  speed_ = std::clamp(speed_ + pixelsASecond * ACCELERATION - BRAKE * seconds, 0.0f, most);
  direction_ = (direction_ + pixels).Normalized();
}

void Glide::Start() {
  elapsed_ = 0;
  duration_ = speed_ > 0 ? engine::Lerp(SHORTEST, LONGEST, speed_ / SPEED_OF_LONGEST) : 0;
}

engine::Vector2 Glide::Advance(float seconds) {
  if (!IsRunning()) return {};
  const float speed = engine::Lerp(speed_, 0, elapsed_ / duration_);
  elapsed_ += seconds;
  return direction_ * speed * seconds;
}

}  // namespace corvantis
