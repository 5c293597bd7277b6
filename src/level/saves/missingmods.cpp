#include "level/saves/missingmods.h"

#include <algorithm>

#include "core/collections/lists.h"
#include "level/leveldata.h"
#include "staff/squad.h"
#include "staff/vehicleinstance.h"

namespace corvantis {

std::vector<std::string> VehiclesOfMissingMods(const LevelData& level) {
  std::vector<std::string> ids;
  const auto check = [&](const auto& vehicle) {
    if (vehicle && !vehicle->GetVehicleType()) AddDistinct(ids, vehicle->ofTypeId);
  };
  std::ranges::for_each(level.vehicles, check);
  for (const auto& squad : level.squads) check(squad->vehicle);
  return ids;
}

}  // namespace corvantis
