#include "units/weather/unitinsnowmanager.h"

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "config/weatherconfig.h"
#include "core/collections/random.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/weatherforecast.h"
#include "map/roads/navconnection.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/orders/solvescenetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float LAST_SAFE_SECONDS = 10;  // of a duty

bool IsSnowDeep(const GameManager& game) {
  const auto& config = *Config::instance().devConfig.weatherConfig;
  const int slot = game.currentWeatherTime;
  return game.weather && game.weather->temperature.at(slot) < config.temperatureNeededToBuryUnitInSnow &&
         game.weather->precipitation.at(slot) >= config.precipitationNeededToBuryUnitInSnow;
}

// Patrols and transports get through.
bool IsDrivingOnOrders(const Unit& unit) {
  const TaskExecuter& tasks = unit.GetTaskExecuter();
  const auto* solving = tasks.Current<SolveSceneTask>();
  return solving ? solving->IsMoving() : tasks.Current<MoveTask>() != nullptr;
}

}  // namespace

void UnitInSnowManager::CustomUpdate() {
  const GameManager& game = *GameManager::instance;
  if (!game.IsOnDuty() || TimeController::DutyTimeLeft() < LAST_SAFE_SECONDS || !IsSnowDeep(game)) return;
  sinceLastTry_ += TimeController::GameTimeDelta();
  if (sinceLastTry_ <= Config::instance().devConfig.weatherConfig->buryUnitInSnowInterval) return;
  sinceLastTry_ = 0;
  auto units = game.unitList;
  std::erase_if(units, [](const Unit* unit) { return !unit->IsInNormalState() || unit->IsAirUnit(); });
  if (!units.empty()) TryToBuryUnitInSnow(*RandomElement(units));
}

void UnitInSnowManager::TryToBuryUnitInSnow(Unit& unit) {
  const DevConfig& config = Config::instance().devConfig;
  const bool always = config.weatherConfig->buryUnitInSnowTest;
  if (!unit.IsInNormalState() || unit.atOnsite || !(always || IsDrivingOnOrders(unit))) return;
  const bool onMinorRoad = unit.currentRoad && unit.currentRoad->roadClass < 0;
  if (!always && !onMinorRoad && engine::RandomRange(0, 100) > config.weatherConfig->chanceToBuryUnitInSnow) return;
  SpawnSquadIncident(config.game->specialIncidents.incidentOccuringWhenUnitBurredInSnow, unit);
}

void UnitInSnowManager::SpawnSquadIncident(std::string_view typeId, Unit& unit) {
  if (unit.atOnsite) return;
  Incident* incident = GameManager::instance->incidentSpawner->SpawnIncidentAt(typeId, unit.Position());
  if (!incident || !incident->HasScenes()) return;
  Scene& scene = *incident->scenes.front();
  scene.incidentScene->id = unit.squad->squadId;
  unit.TakeFromDispatcher();
  unit.MakeImmobile(Hindrance::SNOW);
  scene.incidentScene->onSceneEnd.Add(&unit, [&unit](SolveType, bool) {
    engine::Log(engine::Format("Unit {0} dig out of snow", unit.squad->Name));
    unit.MakeMobile(Hindrance::SNOW);
  });
  unit.EnqueueSolveIncidentTask(scene, true, false);
}

}  // namespace corvantis
