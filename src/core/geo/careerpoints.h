#pragma once
#include <algorithm>
#include <cmath>

namespace corvantis {

// What it costs in career points to take on districts.
class CareerPoints {
 public:
  static int CalculateCost(float sqKm, float roads) {
    const float cost = roads / 4000 * std::sqrt(sqKm) + 1;  // no number where a file tells a negative area
    return cost > 2 ? static_cast<int>(std::min(cost, 25.0f)) : 2;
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
