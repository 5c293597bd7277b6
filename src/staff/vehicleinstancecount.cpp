/*
 * Gathers vehicles into one counted row for each type, searching the rows made so far for every
 * vehicle.
 */
#include "staff/vehicleinstancecount.h"

#include <algorithm>

#include "staff/vehicleinstance.h"

namespace corvantis {

std::vector<VehicleInstanceCount> VehicleInstanceCount::Group(
    const std::vector<std::shared_ptr<VehicleInstance>>& vehicles) {
  const auto typeOf = [](const VehicleInstanceCount& row) { return row.vehicleInstance->GetVehicleType(); };
  std::vector<VehicleInstanceCount> rows;
  for (const auto& vehicle : vehicles) {
    // Types are compared by pointer, so vehicles whose type is null share a row.
    if (const auto row = std::ranges::find(rows, vehicle->GetVehicleType(), typeOf); row != rows.end())
      ++row->count;
    else
      rows.push_back({vehicle});
  }
  return rows;
}

}  // namespace corvantis
