#include "onsite/stage/parking.h"

#include <algorithm>

namespace corvantis {
namespace {

constexpr float APPROACH_X = -16, FIRST_ROW_X = -10;
constexpr int OVERFLOW_SLOT = 6;

}  // namespace

Parking::Place Parking::Take(float vehicleLength, float vehicleDepth) {
  Place place;
  if (const auto free = std::ranges::find(taken_, false); free != taken_.end()) {
    *free = true;
    place.slot = static_cast<int>(free - taken_.begin());
  }
  const int slot = place.slot.value_or(OVERFLOW_SLOT);
  const int row = slot / PLACES_IN_ROW, fromMiddle = (slot % PLACES_IN_ROW + 1) / 2;
  const float z = (vehicleDepth + GAP) * fromMiddle * (slot % 2 ? 1 : -1);
  place.start = {APPROACH_X - row * vehicleDepth, 0, z};
  place.stop = {FIRST_ROW_X + vehicleLength / 2 - row * vehicleLength, 0, z};
  return place;
}

void Parking::Free(Place& place) {
  if (place.slot) taken_[*place.slot] = false;
  place.slot.reset();
}

}  // namespace corvantis
