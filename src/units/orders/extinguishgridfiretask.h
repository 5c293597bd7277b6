#pragma once
#include "units/orders/firetask.h"

namespace corvantis {

// Fights the fire beside the unit, and follows it from cell to cell. With an empty tank it leaves orders to fetch water
// and to go on at the nearest fire. It also goes on there when it was interrupted, and the unit has left its place.
class ExtinguishGridFireTask final : public FireTask {
 public:
  ExtinguishGridFireTask(Unit& unit, CityFire& fire) : FireTask(unit, fire) { owesAnswer = false; }
  engine::Routine Execute() override;

 private:
  // In the neighbouring cell that has the most burning ones beside it.
  std::optional<engine::Vector3> FindNextPlace() const;
  void GoOnAtNearestFire(engine::Vector3 place);

  std::optional<engine::Vector3> lastPlace_;
};

}  // namespace corvantis
