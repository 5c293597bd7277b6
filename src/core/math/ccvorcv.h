#pragma once
#include <span>

namespace corvantis {

class CCVorCV {
 public:
  // Whether the ring runs counterclockwise on the map. Both lists are of one length.
  static bool IsCV(std::span<const float> lat, std::span<const float> lon) {
    double sum = 0;
    for (size_t i = 0; i < lat.size(); ++i) {
      const size_t next = (i + 1) % lat.size();
      sum += (double{lat[next]} - lat[i]) * (double{lon[i]} + lon[next]);
    }
    return sum > 0;
  }
};

}  // namespace corvantis
