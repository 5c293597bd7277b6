#pragma once
#include <optional>

#include "engine/base/enumerators.h"
#include "model/catalogue/vehiclebonus.h"
#include "staff/gear/equipmentbonus.h"

namespace corvantis {

// What there is to deal with at a scene. An item changes its type as it is dealt with.
enum class OnsiteItemType {
  NOT_SET,
  SUSPECT_FIGHTING,
  SUSPECT_IN_CHAINS,
  SUSPECT_IN_TRANSPORT,
  SUSPECT,
  INJURED,
  INJURED_HEAVY,
  INJURED_UNSTABLE,
  DYING,
  INJURED_TO_HOSPITAL,
  INJURED_IN_TRANSPORT,
  FIRE,
  TECH,
  DEAD,
  SEARCH,
  WORK_POLICE,
  WORK_MEDICAL,
  WAYPOINT,
  BOMB,
  TALL,
  ONSITE_SEARCH
};
ENUMERATORS(OnsiteItemType, NOT_SET, SUSPECT_FIGHTING, SUSPECT_IN_CHAINS, SUSPECT_IN_TRANSPORT, SUSPECT, INJURED,
            INJURED_HEAVY, INJURED_UNSTABLE, DYING, INJURED_TO_HOSPITAL, INJURED_IN_TRANSPORT, FIRE, TECH, DEAD, SEARCH,
            WORK_POLICE, WORK_MEDICAL, WAYPOINT, BOMB, TALL, ONSITE_SEARCH)

// The bonus that speeds up the work on such an item, if any does.
std::optional<EquipmentBonus> GetEquimentBonus(OnsiteItemType type);
std::optional<VehicleBonus> GetVehicleBonus(OnsiteItemType type);

}  // namespace corvantis
