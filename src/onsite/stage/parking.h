#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"

namespace corvantis {

// Two rows of places at the left edge of a stage, filled from the middle outwards.
class Parking {
 public:
  static constexpr int PLACES_IN_ROW = 5, ROWS = 2;
  static constexpr float GAP = 1.2f;  // between two vehicles

  struct Place {
    std::optional<int> slot;  // none where all were taken: the vehicle stands on another
    engine::Vector3 start, stop;
  };

  Place Take(float vehicleLength, float vehicleDepth);
  // It may be freed twice.
  void Free(Place& place);

 private:
  std::array<bool, PLACES_IN_ROW* ROWS> taken_ = {};
};

}  // namespace corvantis
