#pragma once
#include "engine/base/clock.h"
#include "engine/base/math.h"

namespace corvantis {

class OnsiteScene;

// What hour and weather make of a stage. Its pictures are painted as on a dry day.
struct StageLight {
  engine::Color sky;  // tints the ground
  float lamps = 0;    // how bright they are: by day 0
  float snow = 0;     // how much of the ground it hides
  float rain = 0;     // how wet it has made the ground

  engine::Color OfSnow() const;
  // Tints vehicles and props. In a lit room it is day.
  engine::Color OfThings(bool areIndoors) const;

  static StageLight At(engine::DateTime time);
  // Now. Without power no lamp shines, snow lies where it has fallen in the frost of
  // this duty, and after rain the ground dries within hours.
  static StageLight On(const OnsiteScene& stage);
};

}  // namespace corvantis
