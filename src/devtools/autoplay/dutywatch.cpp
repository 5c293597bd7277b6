/*
 * Stops a running duty with an exception when it gets stuck. Check compares each unit's position
 * with the one remembered in units_ and restarts the unit's clock when it has moved or has a
 * reason to stand; the predicates in this code supply most of these reasons. A clock that runs too
 * long, or a standstill of the whole duty, leads to Fail, which puts the state of all scenes and
 * units into the message.
 */
#include "devtools/autoplay/dutywatch.h"

#include <stdexcept>

#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "catalogue/objecttype.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "simulation/fire/cityfire.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/orders/escapefrombigfiretask.h"
#include "units/orders/extinguishanygridfiretask.h"
#include "units/orders/firereactions.h"
#include "units/orders/gotothesceneandwaittask.h"
#include "units/tasks/itask.h"
#include "units/tasks/itaskwithdestination.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float LONGEST_STANDSTILL = 900;  // game seconds, with an order and away from any stage
constexpr float LONGEST_WAIT = GameManager::LONGEST_STANDSTILL - 100;  // before the game gives up what is left

bool IsSpraying(const Unit& unit) {
  return unit.Status() == UnitStatusType::SOLVING_INCIDENT && FireReactions::IsBusyWithFire(unit);
}

// Such a unit has work at hand, so WaitsAtAFire doesn't excuse it for standing still.
bool CouldFightFireBeside(const Unit& unit) {
  const BigFireGrid& grid = CityFire::Current()->Grid();
  return unit.squad->WaterAmount() > 0 && grid.GetMaxAdjacentFire(grid.CellAt(unit.Position())) > 0;
}

// The police who are still coming are watched themselves.
bool WaitsForOthers(const Unit& unit) {
  // One that still has a movement isn't excused by this: if it gets nowhere, its clock runs on.
  return dynamic_cast<const GoToTheSceneAndWaitTask*>(unit.CurrentTask()) && !unit.GetTaskExecuter().move;
}

std::string StateOf(const Unit& unit) {
  // This may be null, and typeid would throw std::bad_typeid for a null task, so the text below
  // tests it first.
  const ITask* task = unit.CurrentTask();
  return engine::Format("\n  {0} ({1}, {2} members, {3} passengers): {4}, {5}, {6}{7}", unit.squad->Name,
                        engine::NameOf(unit.SquadType()), unit.squad->members.size(), unit.squad->Passengers().size(),
                        engine::NameOf(unit.State()), engine::NameOf(unit.Status()),
                        task ? engine::ReadableName(typeid(*task)) : "no task",
                        unit.atOnsite ? " at " + unit.atOnsite->incidentScene->id : "");
}

std::string StateOf(const Scene& scene) {
  std::string state = engine::Format("\n  {0} of {1}, {2} on their way:", scene.incidentScene->id,
                                     scene.GetIncidentId(), scene.unitsOnWay.size());
  // What is listed is what holds the scene up: items that are active and not yet done.
  for (const auto& item : scene.incidentScene->onsiteItems)
    if (item->isActive && !item->done)
      state += engine::Format(" {0} ({1})", item->id, engine::NameOf(item->onsiteItemType));
  return state;
}

}  // namespace

// The flames may close all roads to where it is sent, or out of them. But it must set out once there is a way.
bool DutyWatch::WaitsAtAFire(const Unit& unit, Seen& seen) {
  if (!CityFire::IsBurning() || unit.GetTaskExecuter().move || CouldFightFireBeside(unit)) return false;
  if (dynamic_cast<const EscapeFromBigFireTask*>(unit.CurrentTask())) return true;
  if (const auto* work = dynamic_cast<const ExtinguishAnyGridFireTask*>(unit.CurrentTask()))
    if (work->WaitsForAWayIn()) return true;
  const auto* order = dynamic_cast<const ITaskWithDestination*>(unit.CurrentTask());
  const auto target = order ? order->GetDestination() : std::nullopt;
  if (!target) return false;
  // The watch over the way is kept in seen, so it lasts from one check to the next. While Look
  // says no the unit is excused; a yes lets its clock in Check run.
  return !seen.way.Look(unit, *target);
}

void DutyWatch::Check() {
  const float now = TimeController::TimeSinceDutyStart();
  if (isAttended_ && game_.Standstill() > LONGEST_WAIT) Fail("the duty doesn't end");
  for (const Unit* unit : game_.unitList) {
    // A squad that is met for the first time gets its entry here, with default values.
    Seen& seen = units_[unit->squad->squadId];
    // WaitsAtAFire stands last, so the way is looked at for units that nothing else excuses.
    const bool mayStand = !unit->CurrentTask() || unit->atOnsite || unit->IsImmobilized() || IsSpraying(*unit) ||
                          WaitsForOthers(*unit) || WaitsAtAFire(*unit, seen);
    if (mayStand || seen.position != unit->Position()) seen.position = unit->Position(), seen.since = now;
    // A unit that last moved or was excused at 1000 s still passes at 1900 s and fails at the
    // first check after that.
    if (now - seen.since > LONGEST_STANDSTILL) Fail(unit->squad->Name + " is stuck");
  }
}

void DutyWatch::Fail(const std::string& what) const {
  std::string report = engine::Format("At {0:0} s {1}.", TimeController::TimeSinceDutyStart(), what);
  for (const Scene* scene : game_.sceneList) report += StateOf(*scene);
  for (const Unit* unit : game_.unitList) report += StateOf(*unit);
  // The call is named when there is one; without it the line is left out.
  if (const auto& call = game_.callWindow->currentConv) report += "\n  on the line: " + call->id;
  throw std::runtime_error(report);
}

}  // namespace corvantis
