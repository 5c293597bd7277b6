#include "units/command/squadspawner.h"

#include <algorithm>
#include <limits>

#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "city/poi/mapoccupants.h"
#include "city/spawnpoints.h"
#include "core/geo/metricunits.h"
#include "core/math/vectors.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/sceneplacement.h"
#include "incidents/map/isceneinteraction.h"
#include "incidents/map/scene.h"
#include "incidents/map/transports.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/levelevents.h"
#include "map/paths/seeker.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "staff/squadstart.h"
#include "staff/vehicleinstance.h"
#include "units/chase/chasetask.h"
#include "units/command/poideployed.h"
#include "units/command/unitselection.h"
#include "units/map/airfollower.h"
#include "units/map/groundfollower.h"
#include "units/movement/roadrules.h"
#include "units/orders/firereactions.h"
#include "units/radio/radiomessage.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

void SendHome(Unit& unit, const CityArea& city) {
  Squad& squad = *unit.squad;
  if (squad.AssignedToRoad.expired()) squad.RecalculateAssignedRoad(city);
  unit.PlaceAt(*squad.AssignedToPlace(city));
  if (!unit.IsAirUnit()) unit.currentRoad = squad.AssignedToRoad.lock().get();
  squad.dispatcherAssignedToPlace.reset();
}

// Units stand in the order of the management's cards; reinforcements, which have none, come last.
int PlaceInList(const engine::Ref<Unit>& unit) {
  return unit->squad->reinforcements ? std::numeric_limits<int>::max() : unit->squad->number;
}

}  // namespace

SquadSpawner::SquadSpawner(GameManager& game, engine::SceneObject& holder) : game_(game), holder_(&holder) {
  LevelDataHelper::SquadEntersMap.Add(
      this, [this](const std::shared_ptr<Squad>& squad, District* district) { SpawnSquad(squad, district); });
  LevelDataHelper::SquadLeavesMap.Add(this, &SquadSpawner::RemoveSquad);
  LevelDataHelper::SquadListUpdate.Add(
      this, [&game](const auto&, bool) { std::ranges::stable_sort(game.unitList, {}, PlaceInList); });
  game.OccupantsAsked.Add(this, [&game](MapOccupants& occupants) {
    for (const Unit* unit : game.unitList)
      occupants.units.push_back({unit->GetTaskExecuter().AttachedToNode(), unit->squad->GetVehicleType()->visibility});
  });
}

void SquadSpawner::SpawnSquads() {
  for (const auto& squad : game_.levelData->squads) {
    if (squad->Name.empty()) squad->SetName();
    SpawnSquad(squad, game_.cityArea->GetDistrictById(squad->districtId).get());
  }
}

Unit* SquadSpawner::SpawnSquad(const std::shared_ptr<Squad>& squad, District* district) {
  if (!squad->GetVehicleType()) {
    engine::LogWarning("Can't spawn invalid squad id=" + squad->squadId);
    return nullptr;
  }
  VehicleInstance::TryActivatingAutoPatrolling(*squad);
  if (squad->Type() == ObjectType::FIRE) squad->SetStartingWater();
  Unit& unit = NewUnit(squad);
  Place(unit, district);
  game_.unitList.insert(std::ranges::upper_bound(game_.unitList, PlaceInList(&unit), {}, PlaceInList), &unit);
  game_.UnitAdded(unit);
  return &unit;
}

// The executer comes first, so that the unit sees in each frame what its task has done.
Unit& SquadSpawner::NewUnit(const std::shared_ptr<Squad>& squad) {
  if (squad->members.empty()) engine::LogWarning("No driver for unit - using default");
  const VehicleType& vehicle = *squad->GetVehicleType();
  auto& object =
      engine::World::Current().Create((vehicle.Flies() ? "AirUnit_" : "GroundUnit_") + squad->squadId, holder_);
  auto& executer = object.Add<TaskExecuter>();
  executer.updateCategory = UpdateCategory::MAP_UNITS;
  executer.maxSpeed = MetricUnits::KmH(vehicle.maxSpeed);
  SetOffroadPenalty(object.Add<Seeker>(), vehicle);
  Unit& unit = vehicle.Flies() ? static_cast<Unit&>(object.Add<AirFollower>()) : object.Add<GroundFollower>();
  unit.Init(squad);
  return unit;
}

void SquadSpawner::Place(Unit& unit, District* district) const {
  Squad& squad = *unit.squad;
  const CityArea& city = *game_.cityArea;
  if (!squad.assignedToPlace) {
    const auto start = district ? FindStartingPointForSquad(squad, *district) : FindStartingPointForSquad(squad, city);
    if (!district) district = start->district.lock().get();
    squad.AssignToPlace(start->position, city);
  }
  SendHome(unit, city);
  unit.CheckIfAreaChanged();
  if (!unit.GetDistrict() && district) unit.MoveToDistrict(district->shared_from_this());
}

Unit* SquadSpawner::SpawnReinforcement(const std::shared_ptr<Squad>& squad, engine::Vector3 target, Scene* targetScene,
                                       const std::string& reinforcementName) {
  Unit* unit = SpawnSquad(squad);
  if (!unit) return nullptr;
  if (!targetScene && !unit->IsAirUnit()) target = WithinReach(target);  // it has been paid to come
  squad->dispatcherAssignedToPlace = target;
  if (targetScene && targetScene->sceneInteraction->InteractBySquads(*targetScene, {unit}, true))
    targetScene->incidentScene->AddAarFormat("aar_order_reinforcements", LXManager::Get("text.aar.aar_the_operator"),
                                             reinforcementName, targetScene->ShowedTitle());
  else
    unit->TryEnqueueTask(FireReactions::OrderTo(*unit, target));
  unit->TakeFromDispatcher();
  unit->TellOnRadio(RadioLine::REINFORCEMENT);
  return unit;
}

void SquadSpawner::RemoveSquad(const std::shared_ptr<Squad>& squad) {
  Unit* unit = squad->unit;
  if (!unit) return engine::LogWarning(engine::Format("Squad {0} has no unit", squad->Name));
  game_.unitSelection->DeselectUnit(*unit);
  std::erase(game_.unitList, unit);
  unit->Deinit();
  game_.UnitRemoved(*unit);
  unit->Object().Destroy();
}

void SquadSpawner::ResetSquadPositions() {
  AbortAllOrders();
  for (Unit* unit : game_.unitList) {
    SendHome(*unit, *game_.cityArea);
    unit->CheckIfAreaChanged();
  }
}

void SquadSpawner::AddDeployedStation(Unit& unit) {
  const CityArea& city = *game_.cityArea;
  const auto district = city.GetDistrictForPoint(ToVector2WithoutY(unit.Position()));
  POI* store = district ? static_cast<POI*>(district->poi.get()) : city.spawnPoints.get();
  auto& station = engine::World::Current().Create("POIDeployed", holder_).Add<POIDeployed>();
  station.Object().SetPosition(ToVector3WithoutY(unit.Position()));
  station.Set(*store, unit.squad->GetVehicleType()->deployInto);
  deployedUnits_.push_back({&unit, &station});
  DeploymentStarted(station);
}

void SquadSpawner::AbortAllOrders() {
  ChaseTask::ResetCountAdvanced();
  for (Unit* unit : std::vector(game_.unitList)) {
    unit->AbortAllTasks();
    if (unit->atOnsite) unit->atOnsite->RemoveSquad(*unit->squad);
    unit->SetStatus(UnitStatusType::IDLE);
    unit->CheckIfAreaChanged();
  }
}

void SquadSpawner::EndDuty() {
  AbortAllOrders();
  for (Unit* unit : std::vector(game_.unitList)) {
    DeliverPassengers(*unit->squad);
    if (unit->squad->reinforcements) RemoveSquad(unit->squad);
  }
  game_.unitSelection->DeselectAllUnits();
  PackUpDeployedUnits();
}

void SquadSpawner::PackUpDeployedUnits() {
  for (const DeployedUnitInfo& deployed : std::exchange(deployedUnits_, {})) {
    deployed.station->PackUp();
    if (deployed.unit) deployed.unit->SetState(UnitState::NORMAL);
  }
}

}  // namespace corvantis
