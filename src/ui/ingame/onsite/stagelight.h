#pragma once
#include "engine/base/clock.h"
#include "engine/base/math.h"

namespace corvantis {

class OnsiteScene;

// What the hour makes of a stage. Its pictures are painted as by day.
struct StageLight {
  engine::Color sky;  // tints the ground
  float lamps = 0;    // how bright they are: by day 0

  static StageLight At(engine::DateTime time);
  // Now. Without power no lamp shines.
  static StageLight On(const OnsiteScene& stage);
};

}  // namespace corvantis
