// Money and counters stop at the ends of their range, whatever saves, mods and settings ask for.
#pragma once
#include <algorithm>
#include <cmath>
#include <limits>

namespace corvantis {

// Cuts off the fraction. The range is the same on both sides, so that the result can be negated.
inline int Saturated(double value) {
  constexpr double MOST = std::numeric_limits<int>::max();
  return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, -MOST, MOST));
}

inline int AddSaturated(int& total, double amount) { return total = Saturated(total + amount); }

}  // namespace corvantis
