#pragma once
#include <algorithm>
#include <vector>

#include "content/stage/onsiteitemtype.h"
#include "incidents/live/elements/incidentelementbase.h"

namespace corvantis {

// Whether a suspect flees; by default those do who are aggressive or face prison.
enum class WillRun { DEFAULT, NEVER, ALWAYS };
ENUMERATORS(WillRun, DEFAULT, NEVER, ALWAYS)

enum class OnlyFor { All, POLICE, MEDIC, FIREFIGHTERS };
ENUMERATORS(OnlyFor, All, POLICE, MEDIC, FIREFIGHTERS)

// What squads deal with at a scene.
class IncidentOnsiteItem : public IncidentElementBase {
 public:
  static constexpr const char* typeName = "IncidentOnsiteItem";
  static void Describe(engine::Members<IncidentOnsiteItem>& members);

  explicit IncidentOnsiteItem(OnsiteItemType type = OnsiteItemType::NOT_SET) : onsiteItemType(type) {}

  OnsiteItemType onsiteItemType;
  std::vector<std::string> blockedBy;  // ids of the items that must be done first
  bool done = false;
  WillRun willRun = WillRun::DEFAULT;
  OnlyFor onlyFor = OnlyFor::All;

  // For each member who finishes it.
  virtual float GetExperienceGain() const;
};

class IncidentWaypoint final : public IncidentOnsiteItem {
 public:
  static constexpr const char* typeName = "IncidentWaypoint";
  static void Describe(engine::Members<IncidentWaypoint>& members);

  IncidentWaypoint() : IncidentOnsiteItem(OnsiteItemType::WAYPOINT) {}
};

// An item that is done when its work is used up.
class IWork {
 public:
  float workAmount = 0;  // what is left

  float GetWorkAmount() const { return workAmount; }
  // Never below 0. Returns what is left.
  float ReduceWork(float amount) { return workAmount = std::max(0.f, workAmount - amount); }
};

}  // namespace corvantis
