#pragma once
#include <string>

#include "catalogue/managementobject.h"
#include "catalogue/sortorders.h"
#include "city/poi/poitype.h"
#include "content/stage/vehiclebonus.h"
#include "core/collections/nicedictionary.h"
#include "level/incidenttagtype.h"

namespace corvantis {

enum class OnsiteItemType;

// One model of vehicle. Nothing changes these numbers for a single vehicle.
class VehicleType : public ManagementObject {
 public:
  static constexpr const char* typeName = "VehicleType";
  static void Describe(engine::Members<VehicleType>& members);

  static constexpr const char* ICONS_FOLDER = "Vehicles/";

  float visibility = 0;  // 1: incidents that shun the player's units keep away from it
  float armour = 0;      // the chance that a hit on the crew is blocked
  float maxSpeed = 0;    // km/h
  float acceleration = 0;
  float offroadSpeedModif = 0, trafficSpeedModif = 0;
  int teammembersSeats = 0;
  int transportSeats = 0;  // for patients or suspects
  int upkeep = 0;          // of the file format; running costs follow the price
  std::string terrain;
  bool patrols = false;  // of the file format
  float waterCapacity = 0;
  float spawnChance = 0;       // its weight among random squads
  bool allDrive = false;       // every member must be able to drive
  float chaseProficiency = 0;  // km/h by which it slows a fleeing vehicle; 0: can't chase
  int unlockOnDuty = -1;       // -1: never by duty
  std::string onsiteModel;
  PoiType deployInto = PoiType::NONE;
  NiceDictionary<VehicleBonus, float> bonuses;
  NiceDictionary<IncidentTagType, float> immobilizedBy;  // weather from which on it can't move

  bool Flies() const { return terrain == "air"; }
  float GetVehicleBonusEfficiency(OnsiteItemType item) const;
  // The name of its picture.
  std::string VehicleIcon() const { return ICONS_FOLDER + id; }

  static int Compare(const VehicleType* x, const VehicleType* y, VehicleSortOrder order);
};

}  // namespace corvantis
