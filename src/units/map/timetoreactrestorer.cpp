#include "units/map/timetoreactrestorer.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "catalogue/objecttype.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "units/map/unit.h"
#include "units/movement/patroltask.h"

namespace corvantis {
namespace {

bool TakesOverOnPatrol(const Unit& unit, const Scene& scene) {
  const float farthest = Config::instance().devConfig.game->units.maxDistanceFromAssignedPositionWhilePatrolling;
  return scene.sceneType == SceneType::POLICE && unit.SquadType() == ObjectType::POLICE &&
         dynamic_cast<PatrolTask*>(unit.CurrentTask()) && 2 * unit.DistanceFromDispatcherAssignedPosition() <= farthest;
}

}  // namespace

void IncidentTimeToReactRestorer::Update(const GameManager& game) {
  const std::vector<Contact> before = std::exchange(contacts_, FindContacts(game));
  for (const Contact& contact : contacts_)
    if (!std::ranges::count(before, contact) && contact.unit->IsInNormalState()) PassBy(*contact.scene, *contact.unit);
}

// Units are ordered from west to east, so that a scene looks only at those in its own strip of the map.
std::vector<IncidentTimeToReactRestorer::Contact> IncidentTimeToReactRestorer::FindContacts(const GameManager& game) {
  if (game.sceneList.empty()) return {};
  std::vector<std::pair<engine::Vector3, Unit*>> units;
  for (const auto& unit : game.unitList) units.emplace_back(unit->Position(), unit.Get());
  const auto east = [](const auto& unit) { return unit.first.x; };
  std::ranges::stable_sort(units, {}, east);

  std::vector<Contact> contacts;
  for (const auto& scene : game.sceneList) {
    if (scene->HasEnded()) continue;
    const engine::Vector3 place = scene->Position();
    auto unit = std::ranges::lower_bound(units, place.x - REACH, {}, east);
    for (; unit != units.end() && east(*unit) <= place.x + REACH; ++unit)
      if (Distance(unit->first, place) <= REACH) contacts.push_back({scene, unit->second});
  }
  return contacts;
}

void IncidentTimeToReactRestorer::PassBy(Scene& scene, Unit& unit) {
  // In overtime a patrol that keeps passing would hold the duty open for ever.
  if (TimeController::DutyTimeLeft() > 0) scene.RestoreTimeToReact();
  if (!std::exchange(scene.spoted, true)) unit.TellOnRadioSpotted(scene);
  if (TakesOverOnPatrol(unit, scene)) unit.EnqueueSolveIncidentTask(scene, true, true);
}

}  // namespace corvantis
