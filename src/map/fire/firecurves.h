#pragma once
#include "engine/animation/curve.h"

namespace corvantis {

// What shapes a fire's life.
struct FireCurves {
  // By mm/h: the share of its heat that reaches the neighbours.
  engine::Curve fireDecayOnRain{{0, 1, 0, -0.3f}, {3, 0.4f, -0.1f, -0.1f}, {10, 0.1f}};
  // By the fuel left: the share of the fire that is kept each second. Below about 0.975 a small fire eats its last fuel
  // so slowly that it smoulders for hours, and the duty with it; so the curve drops only when none is left.
  engine::Curve fireDecayOnFuel{{0, 0.92f}, {0.001f, 0.99f}, {60, 0.99f}, {200, 0.984f}};
};

}  // namespace corvantis
