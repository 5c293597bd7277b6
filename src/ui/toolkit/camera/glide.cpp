#include "ui/toolkit/camera/glide.h"

namespace corvantis {

constexpr float LEAST_PIXELS = 2;  // a frame; a slower finger is placing the map
constexpr float ACCELERATION = 0.001f, BRAKE = 50, MAX_SPEED = 10;
constexpr float SHORTEST = 0.1f, LONGEST = 2, SPEED_OF_LONGEST = 1;

void Glide::Track(engine::Vector2 pixels, float seconds) {
  if (pixels.Length() < LEAST_PIXELS || seconds <= 0) return Stop();
  speed_ = std::clamp(speed_ + pixels.Length() / seconds * ACCELERATION - BRAKE * seconds, 0.0f, MAX_SPEED);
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
