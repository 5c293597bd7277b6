#pragma once
#include "units/orders/firetask.h"

namespace corvantis {

// Fights the fire beside the unit, and follows it from cell to cell. With an empty tank it leaves orders to fetch water
// and to go on at the nearest fire.
class ExtinguishGridFireTask final : public FireTask {
 public:
  ExtinguishGridFireTask(Unit& unit, CityFire& fire) : FireTask(unit, fire) {}
  engine::Routine Execute() override;

 private:
  // In the neighbouring cell that has the most burning ones beside it.
  std::optional<engine::Vector3> FindNextPlace() const;
  void OrderRefill();
};

}  // namespace corvantis
