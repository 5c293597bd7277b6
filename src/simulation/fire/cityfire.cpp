#include "simulation/fire/cityfire.h"

#include "calendar/timecontroller.h"
#include "city/cityarea.h"
#include "city/citytilemap.h"
#include "config/cityconfig.h"
#include "config/config.h"
#include "config/simulationconfig.h"
#include "engine/base/chance.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/locations/incidentlocation.h"
#include "incidents/map/incident.h"
#include "level/weatherforecast.h"
#include "map/data/citydata.h"
#include "map/data/minigriddata.h"
#include "map/imagery/citytilematerial.h"
#include "map/imagery/tilegrid.h"
#include "map/iobjectonmap.h"
#include "map/roads/roadgraph.h"
#include "simulation/gridsparent.h"

namespace corvantis {
namespace {

constexpr double STEP_INTERVAL = 1;  // game seconds
constexpr const char* BURNING_CAR_ID = "rep_burningcar";

FireWeather WeatherOfNow(const GameManager& game) {
  if (!game.weather) return {};
  const int slot = game.currentWeatherTime;
  return {game.weather->precipitation.at(slot), game.weather->windSpeed.at(slot), game.weather->windDir.at(slot)};
}

}  // namespace

CityFire* CityFire::Create(engine::SceneObject& holder, CityTileMap& map) {
  const auto& data = map.cityData->minigridData;
  if (!data || data->resolution <= 0) {
    engine::LogWarning("No minigrid data to initialize fires");
    return nullptr;
  }
  CityFire& fire = holder.Add<CityFire>();
  fire.Init(map);
  return &fire;
}

CityFire* CityFire::Current() {
  const GameManager* game = GameManager::instance;
  return game && game->gridsParent ? game->gridsParent->cityFire.Get() : nullptr;
}

bool CityFire::IsBurning() {
  const CityFire* fire = Current();
  return fire && !fire->grid_->BurningTiles().empty();
}

void CityFire::Init(CityTileMap& map) {
  const MinigridData& data = *map.cityData->minigridData;
  const auto tileSize = static_cast<float>(Config::instance().devConfig.cityGeometry->quadSize);
  grid_.emplace(data, tileSize / static_cast<float>(data.resolution), map.roadGraph);
  scenes_.emplace(*grid_);
  BigFireGrid::current = &*grid_;
  for (const auto& building : map.cityArea->GetPoisOfType(PoiType::BUILDING)) grid_->MarkBuilding(building->GetPoint());
  if (data.hasWater.empty() && map.tileGrid) MarkWaterOfImagery(map, data.resolution);

  grid_->BuildingThreatened.Add(this, &CityFire::Evacuate);
  grid_->StreetScorched.Add(this, [this](engine::Vector2Int cell) { SpawnIncidentInCell(BURNING_CAR_ID, cell); });
  GameManager::instance->DutyWouldEnd.Add(this, [this](bool& isBusy) { isBusy |= !grid_->BurningTiles().empty(); });
  GameManager::instance->DutyEnding.Add(this, [this] { grid_->PutOutAll(); });
}

void CityFire::Destroyed() {
  if (BigFireGrid::current == &*grid_) BigFireGrid::current = nullptr;
}

// The rows of a picture count from the south.
void CityFire::MarkWaterOfImagery(const CityTileMap& map, int cellsPerTile) {
  for (const CityTileMaterial* tile : map.tileGrid->AllTiles()) {
    const Array2D<bool> water = tile->GetWaterArray(cellsPerTile);
    for (int y = 0; y < cellsPerTile; ++y)
      for (int x = 0; x < cellsPerTile; ++x)
        if (water(x, cellsPerTile - 1 - y))
          grid_->MarkWater({tile->Ix() * cellsPerTile + x, tile->Iy() * cellsPerTile + y});
  }
}

// The incident comes first: a fire without one would hold the duty unseen.
bool CityFire::AddFire(engine::Vector2Int cell, double fire) {
  if (!grid_->Contains(cell)) {
    engine::LogWarning(engine::Format("Index {0},{1} is not in fire grid", cell.x, cell.y));
    return false;
  }
  if ((*grid_)[cell].isBurning) {
    grid_->Ignite(cell, fire);
    return true;
  }
  const bool isOnDuty = GameManager::instance->IsOnDuty();
  if (!isOnDuty) engine::LogWarning("Bigfire will not start outside duty");
  Incident* incident = isOnDuty ? scenes_->StartIncident(grid_->CenterOf(cell)) : nullptr;
  if (!incident) return false;
  grid_->Ignite(cell, fire);
  StartBurning(*incident);
  return true;
}

void CityFire::CustomUpdate() {
  const GameManager& game = *GameManager::instance;
  if (grid_->BurningTiles().empty() || !game.IsOnDuty()) return;
  sinceStep_ += TimeController::GameTimeDelta();
  if (sinceStep_ <= STEP_INTERVAL) return;
  grid_->UpdateFire(std::exchange(sinceStep_, 0), WeatherOfNow(game));
  scenes_->Update();
  Stepped();
}

void CityFire::Evacuate(engine::Vector2Int cell) {
  Incident* incident = SpawnIncidentInCell(Config::instance().devConfig.bigFire->evacuationIncidentId, cell);
  if (!incident) return;
  lastEvacuationIncident = incident;
  EvacuationIncidentSpawned(*incident);
}

Incident* CityFire::SpawnIncidentInCell(std::string_view typeId, engine::Vector2Int cell) {
  if (engine::RandomRange(0.0f, 1.0f) >= Config::instance().devConfig.bigFire->spawnChance) return nullptr;
  if ((*grid_)[cell].somethingSpawned) return nullptr;
  const engine::Vector3 position = IncidentLocation::GetNearestPath(grid_->CenterOf(cell));
  if (!IncidentLocation::CanSpawnAt(position)) return nullptr;
  grid_->MarkSomethingSpawned(cell);
  return GameManager::instance->incidentSpawner->SpawnIncidentAt(typeId, position);
}

}  // namespace corvantis
