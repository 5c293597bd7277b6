#include "content/stage/onsiteitemtype.h"

namespace corvantis {

std::optional<EquipmentBonus> GetEquimentBonus(OnsiteItemType type) {
  using enum OnsiteItemType;
  switch (type) {
    case SUSPECT_FIGHTING:
    case SUSPECT_IN_CHAINS:
    case SUSPECT_IN_TRANSPORT:
    case SUSPECT:
      return EquipmentBonus::CRIMINAL;
    case INJURED:
    case INJURED_HEAVY:
    case INJURED_UNSTABLE:
    case INJURED_TO_HOSPITAL:
      return EquipmentBonus::INJURED;
    case DYING:
      return EquipmentBonus::DYING;
    case FIRE:
      return EquipmentBonus::FIRE;
    case TECH:
      return EquipmentBonus::TECH;
    case SEARCH:
    case ONSITE_SEARCH:
      return EquipmentBonus::SEARCH;
    case BOMB:
      return EquipmentBonus::BOMB;
    default:
      return std::nullopt;
  }
}

std::optional<VehicleBonus> GetVehicleBonus(OnsiteItemType type) {
  using enum OnsiteItemType;
  switch (type) {
    case INJURED:
    case INJURED_HEAVY:
    case INJURED_UNSTABLE:
    case INJURED_TO_HOSPITAL:
    case WORK_MEDICAL:
      return VehicleBonus::INJURED;
    case DYING:
      return VehicleBonus::DYING;
    case FIRE:
      return VehicleBonus::FIRE;
    case TECH:
      return VehicleBonus::TECH;
    case SEARCH:
    case ONSITE_SEARCH:
      return VehicleBonus::SEARCH;
    case TALL:
      return VehicleBonus::TALL;
    default:
      return std::nullopt;
  }
}

}  // namespace corvantis
