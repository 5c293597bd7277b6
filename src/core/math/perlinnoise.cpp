#include "core/math/perlinnoise.h"

#include <cmath>
#include <cstdint>
#include <numbers>

namespace corvantis {
namespace {

// The height at (dx, dy) from a corner of the grid, of the plane that slopes through that corner.
float Slope(int x, int y, float dx, float dy) {
  uint32_t hash = static_cast<uint32_t>(x) * 0x9e3779b1u ^ static_cast<uint32_t>(y) * 0x85ebca77u;
  hash = (hash ^ hash >> 15) * 0x2c1b3c6du;
  hash = (hash ^ hash >> 12) * 0x297a2d39u;
  const float angle = (hash >> 24) * (2 * std::numbers::pi_v<float> / 256);
  return dx * std::cos(angle) + dy * std::sin(angle);
}

float Fade(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

}  // namespace

float PerlinNoise(float x, float y) {
  constexpr float WHOLE = 1 << 23;  // from here on floats have no fractions
  if (!(std::abs(x) < WHOLE && std::abs(y) < WHOLE)) return 0.5f;
  const int left = static_cast<int>(std::floor(x)), bottom = static_cast<int>(std::floor(y));
  const float dx = x - left, dy = y - bottom;
  const float low = std::lerp(Slope(left, bottom, dx, dy), Slope(left + 1, bottom, dx - 1, dy), Fade(dx));
  const float high =
      std::lerp(Slope(left, bottom + 1, dx, dy - 1), Slope(left + 1, bottom + 1, dx - 1, dy - 1), Fade(dx));
  return 0.5f + std::lerp(low, high, Fade(dy)) / std::numbers::sqrt2_v<float>;
}

}  // namespace corvantis
