// Settles by itself the scenes in its range that a speed camera can solve, and fines their suspects.
#pragma once
#include "facilities/facilityobject.h"

namespace corvantis {

class SpeedCamera final : public FacilityObject {
 public:
  using FacilityObject::FacilityObject;

  void Work(const GameManager& game) override;
};

}  // namespace corvantis
