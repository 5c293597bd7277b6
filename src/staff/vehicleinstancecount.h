#pragma once
#include <memory>
#include <vector>

namespace corvantis {

class VehicleInstance;

// One row of the reserve: the vehicles of one type.
struct VehicleInstanceCount {
  std::shared_ptr<VehicleInstance> vehicleInstance;  // the first of them
  int count = 1;

  // In the order in which the types first appear.
  static std::vector<VehicleInstanceCount> Group(const std::vector<std::shared_ptr<VehicleInstance>>& vehicles);
};

}  // namespace corvantis
