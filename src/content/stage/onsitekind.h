// All that sets one kind of on-site item apart from the others: a row for each, in onsitekind.cpp.
#pragma once
#include <optional>

#include "content/incidents/scenetype.h"
#include "content/stage/equipmentbonus.h"
#include "content/stage/onsiteitemtype.h"
#include "content/stage/vehiclebonus.h"

namespace corvantis {

class Statistics;

struct BaseWork {
  float priority = 0;      // 0: never takes it on
  float efficiency = 0;    // 0: gets nowhere, whatever skill and gear
  bool isSkilled = false;  // whether the member's skill counts
};

struct WorkBar {
  WorkType type;
  const char *icon, *color;
};

struct OnsiteKind {
  enum Group { OTHER, SUSPECT, INJURED, WORK };  // who sits in a vehicle is neither suspect nor injured

  OnsiteItemType type;
  Group group = OTHER;
  SceneType needs = SceneType::UNKNOWN;  // which services
  int workLimit = 2;                     // members at a time
  std::optional<WorkBar> bar = {};
  std::optional<EquipmentBonus> equipmentBonus = {};
  std::optional<VehicleBonus> vehicleBonus = {};
  int Statistics::*solvedCount = nullptr;
  // How much each occupation cares for it, and how well it works on it.
  BaseWork police = {}, medical = {}, doctor = {}, fire = {}, robot = {}, dog = {};

  static const OnsiteKind& Of(OnsiteItemType type);
  static const OnsiteKind* WithBar(WorkType type);
};

}  // namespace corvantis
