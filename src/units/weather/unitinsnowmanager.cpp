#include "units/weather/unitinsnowmanager.h"

#include "calendar/timecontroller.h"
#include "calendar/weatherforecast.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "config/weatherconfig.h"
#include "core/collections/random.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "map/roads/navconnection.h"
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
  if (game.gameMode != GameMode::DUTY || TimeController::DutyTimeLeft() < LAST_SAFE_SECONDS || !IsSnowDeep(game))
    return;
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
  GameManager::instance->incidentSpawner->SpawnSquadIncident(
      config.game->specialIncidents.incidentOccuringWhenUnitBurredInSnow, unit);
}

}  // namespace corvantis
