#pragma once
#include <algorithm>
#include <cmath>

namespace corvantis {

// What it costs in career points to take on districts.
class CareerPoints {
 public:
  static int CalculateCost(float sqKm, float roads) {
    return static_cast<int>(std::clamp(std::trunc(roads / 4000 * std::sqrt(sqKm) + 1), 2.0f, 25.0f));
  }
  // Of a list of pointers to DistrictBounds.
  template <class Districts>
  static int CalculateCost(const Districts& districts) {
    int cost = 0;
    for (const auto& district : districts) cost += district->CareerPoints();
    return cost;
  }
};

}  // namespace corvantis
