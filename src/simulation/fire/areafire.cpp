#include "simulation/fire/areafire.h"

#include <cmath>

#include "config/config.h"
#include "config/simulationconfig.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "level/weatherforecast.h"
#include "simulation/fire/cityfire.h"

namespace corvantis::AreaFire {
namespace {

constexpr double LEAST_FUEL = 15;

bool IsPossible() {
  return Config::instance().devConfig.bigFire->burnIncidents && LevelDataHelper::GetProgressData().areaFireUnlocked &&
         !GameManager::instance->EndDutyFromCode();
}

bool IsFreezing(const GameManager& game) {
  return game.weather && game.weather->temperature.at(game.currentWeatherTime) < 0;
}

}  // namespace

void StartFrom(Scene& scene) {
  const FireCell& cell = BigFireGrid::InCity(scene.Position());
  if (!IsPossible() || cell.fire > 0 || cell.fuel <= LEAST_FUEL || IsFreezing(*GameManager::instance)) return;
  CityFire& fire = *CityFire::Current();
  if (fire.AddFire(fire.Grid().CellAt(scene.Position()))) scene.incidentScene->AddAarFormat("aar_big_fire_spread");
}

bool GetsOutOfHand(const IncidentFireWork& fire) {
  const BigFireConfig& config = *Config::instance().devConfig.bigFire;
  const float percentage = fire.workAmount * 100 / config.startAreaFireThreshold;
  if (!IsPossible() || percentage <= config.minPercentageValueOfFireThreshold) return false;
  return percentage >= config.maxPercentageValueOfFireThreshold || std::rint(percentage) >= engine::RandomRange(0, 100);
}

}  // namespace corvantis::AreaFire
