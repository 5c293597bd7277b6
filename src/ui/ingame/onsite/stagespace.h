#pragma once
#include <algorithm>

#include "engine/base/math.h"

namespace corvantis {

// How a stage is laid onto its view. Places in the view count from its middle.
struct StageSpace {
  static constexpr float FULL_SCALE = 50;  // at which people are as large as in their layout

  // Vehicles to the left of it stand behind the first row.
  static constexpr float ONE_ROW_EDGE = -10.7f;

  engine::Vector2 middle;  // of the view, on the stage
  float scale = FULL_SCALE;

  engine::Vector2 ToView(engine::Vector3 place) const { return (engine::Vector2{place.x, place.z} - middle) * scale; }
  // People shrink less than the stage, so that their faces can still be told apart.
  float TokenScale() const { return std::clamp(scale / FULL_SCALE, 0.56f, 1.f); }
  bool HasRoomForLabels() const { return scale >= 0.44f * FULL_SCALE; }
};

}  // namespace corvantis
