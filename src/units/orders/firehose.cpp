#include "units/orders/firehose.h"

#include <algorithm>

#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/simulationconfig.h"
#include "core/collections/lists.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "level/duty.h"
#include "level/stats/achievementsgranter.h"
#include "level/stats/statistics.h"
#include "simulation/fire/cityfire.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

const FireParametersConfig& HoseSettings() { return *Config::instance().devConfig.fireParameters; }

bool IsSoaked(const FireCell& cell) { return cell.initEnergy >= HoseSettings().secureTileInitEnergyLimit / 2; }

float FireReductionOf(const Squad& squad) {
  float rate =
      HoseSettings().gridFireReduction + squad.GetVehicleType()->GetVehicleBonusEfficiency(OnsiteItemType::FIRE);
  for (const auto& member : squad.members) {
    const GearType* gear = member->WornGearType();
    rate += member->technicalSkill + (gear ? gear->SumBonus(EquipmentBonus::FIRE) : 0);
  }
  return rate;
}

}  // namespace

FireHose::FireHose(Unit& unit, CityFire& fire)
    : unit_(unit), fire_(&fire), ownCell_(fire.Grid().CellAt(unit.Position())), rate_(FireReductionOf(*unit.squad)) {
  ChooseCells();
  if (Scene* scene = fire.Scenes().Nearest(unit.Position()))
    AddDistinct(scene->incidentScene->allSquadsWhichVisitedOnSite, unit.squad);
}

FireHose::~FireHose() {
  if (!fire_) return;
  for (const engine::Vector2Int cell : cells_) fire_->Grid().StopExtinguishingCell(cell);
}

void FireHose::Spray(float gameSeconds) {
  const float amount = rate_ * gameSeconds;
  for (const engine::Vector2Int cell : cells_) SprayCell(cell, amount / static_cast<float>(cells_.size()));
  ChooseCells();
  unit_.squad->SubstractWater(amount * HoseSettings().waterPerFireGridReduction);
  SecureOwnCell(gameSeconds);
}

void FireHose::SprayCell(engine::Vector2Int cell, float amount) {
  BigFireGrid& grid = fire_->Grid();
  if (grid[cell].fire <= 0) {
    if (!IsSoaked(grid[cell])) grid.IncreaseInitEnergy(cell, amount);
    return;
  }
  grid.DecreaseFire(cell, amount);
  if (grid[cell].fire > 0) return;
  ++LevelDataHelper::ActiveStatistics().extingushedCells;
  AchievementsGranter::IncreaseBigFireExtinguishCounter();
}

void FireHose::ChooseCells() {
  const BigFireGrid& grid = fire_->Grid();
  for (const engine::Vector2Int side : BigFireGrid::SIDES) {
    const FireCell& cell = grid[ownCell_ + side];
    if (cell.fire > 0 || IsSoaked(cell)) Aim(ownCell_ + side, cell.fire > 0);
  }
  Aim(ownCell_, grid[ownCell_].fire > 0);
}

void FireHose::Aim(engine::Vector2Int cell, bool isTarget) {
  if (isTarget == (std::ranges::count(cells_, cell) > 0)) return;
  if (isTarget) {
    cells_.push_back(cell);
    fire_->Grid().StartExtinguishingCell(cell);
  } else {
    std::erase(cells_, cell);
    fire_->Grid().StopExtinguishingCell(cell);
  }
}

void FireHose::SecureOwnCell(float gameSeconds) {
  if (timeToSecure_ > 0)
    timeToSecure_ -= gameSeconds;
  else if (fire_->Grid()[ownCell_].initEnergy < HoseSettings().secureTileInitEnergyLimit)
    fire_->Grid().IncreaseInitEnergy(ownCell_, HoseSettings().secureTileInitEnergyIncrease * gameSeconds);
}

}  // namespace corvantis
