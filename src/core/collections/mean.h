#pragma once
#include <cstdint>

namespace corvantis {

// Of values that come one by one; 0 before the first.
struct Mean {
  double sum = 0;
  int64_t count = 0;

  void Add(double value) { sum += value, ++count; }
  double Value() const { return count ? sum / static_cast<double>(count) : 0; }
};

}  // namespace corvantis
