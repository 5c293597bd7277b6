/*
 * Describes on-site items and waypoints to scripts and gives the experience for finishing one.
 * Waypoints add nothing to the item's members.
 */
#include "incidents/live/elements/incidentonsiteitem.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "level/duty.h"

namespace corvantis {
namespace {

// Uses nothing of the item it is called on; the id alone chooses the mission.
int MissionSuccess(const std::string& objectiveId) {
  LevelDataHelper::FinishMission(objectiveId);
  return 0;
}

}  // namespace

void IncidentOnsiteItem::Describe(engine::Members<IncidentOnsiteItem>& m) {
  using I = IncidentOnsiteItem;
  m.Base<IncidentElementBase>()("onsiteItemType", &I::onsiteItemType)("blockedBy", &I::blockedBy);
  m("willRun", &I::willRun)("onlyFor", &I::onlyFor).NotSaved("done", &I::done);
  m.Function("MissionSuccess", &MissionSuccess, engine::CALLABLE);
}
REGISTER_TYPE(IncidentOnsiteItem);

// Read from the settings at each call; suspects, injured and dead override it with figures of
// their own.
float IncidentOnsiteItem::GetExperienceGain() const { return Config::instance().devConfig.game->baseOnSiteItemExpGain; }

void IncidentWaypoint::Describe(engine::Members<IncidentWaypoint>& m) { m.Base<IncidentOnsiteItem>(); }
REGISTER_TYPE(IncidentWaypoint);

}  // namespace corvantis
