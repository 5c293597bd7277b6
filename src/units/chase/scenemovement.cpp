#include "units/chase/scenemovement.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "city/citytilemap.h"
#include "city/district.h"
#include "city/location.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "core/collections/random.h"
#include "core/geo/metricunits.h"
#include "core/math/vectors.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "map/paths/seeker.h"
#include "map/roads/navconnection.h"
#include "onsite/onsitescene.h"
#include "units/chase/runningawaytask.h"
#include "units/movement/roadrules.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr std::string_view FALLBACK_VEHICLE = "ve_medvan";
constexpr float REACH_DISTANCE = 0.05f;

std::shared_ptr<const VehicleType> VehicleOf(const IncidentScene& data) {
  const GameContent& content = GameContent::instance();
  if (const auto vehicle = data.vehicle.empty() ? nullptr : content.GetVehicleTypeById(data.vehicle)) return vehicle;
  if (data.onMove) engine::LogWarning("Scene " + data.id + " has the property onMove, but has no vehicle defined");
  return content.GetVehicleTypeById(FALLBACK_VEHICLE);
}

}  // namespace

void SceneMovement::Start(Scene& scene) {
  SceneMovement& movement = Mount(scene);
  const bool avoidsPolice = RandomFraction() < scene.incidentScene->avoidPolice;  // before the way out, which may draw
  movement.RunAway(FarthestWayOut(scene.Position()), avoidsPolice);
}

SceneMovement& SceneMovement::Mount(Scene& scene) {
  if (!Of(scene)) scene.Object().Add<SceneMovement>().Init(scene);
  SceneMovement& movement = *Of(scene);
  movement.Halt();
  movement.executer_->ClearEventState();
  movement.onMove_ = true;
  scene.isFleeing = movement.flees_;
  return movement;
}

engine::Vector3 SceneMovement::FarthestWayOut(engine::Vector3 from) {
  const GameManager& game = *GameManager::instance;
  const PoiInfo border = game.cityArea->GetFarthestSpawnpointOfType(PoiType::BORDER_ROAD, from);
  return border.unknown ? game.cityTileMap->RandomCorner() : border.position;
}

void SceneMovement::RunAway(engine::Vector3 destination, bool avoidsPolice) {
  avoidPolice = avoidsPolice;
  scene_->isFleeing = flees_ = true;
  if (!std::exchange(scene_->incidentScene->onMove, true)) ShowChange();
  executer_->EnqueueTask(std::make_shared<RunningAwayTask>(*this, destination));
}

SceneMovement* SceneMovement::Of(const Scene& scene) { return scene.Object().Get<SceneMovement>(); }

bool SceneMovement::IsOnMove(const Scene& scene) {
  const SceneMovement* movement = Of(scene);
  return movement && movement->onMove_;
}

void SceneMovement::Init(Scene& scene) {
  scene_ = &scene;
  auto& location = scene.incidentScene->location;
  location = std::make_shared<Location>(*location);  // other scenes may share it, and stay
  vehicle_ = VehicleOf(*scene.incidentScene);
  SetOffroadPenalty(Object().Add<Seeker>(), *vehicle_);
  scene.OnSceneFinished.Add(this, [this](SolveType) { Halt(); });

  const float speedModifier = Config::instance().devConfig.incidents->incidentMovementSpeedModifier;
  executer_ = &Object().Add<TaskExecuter>();
  executer_->updateCategory = UpdateCategory::MAP_UNITS;
  const float ownSpeed = scene.incidentScene->maxSpeed;
  executer_->maxSpeed = MetricUnits::KmH(ownSpeed > 0 ? ownSpeed : vehicle_->maxSpeed * speedModifier);
  executer_->acceleration = MetricUnits::KmH(vehicle_->acceleration);
  executer_->reachDistance = REACH_DISTANCE;
  Mounted(*this);
}

float SceneMovement::EffectiveSpeed() {
  const float elapsed = TimeController::GameTimeDelta();
  const float cap = TopSpeedOn(currentRoad, *vehicle_, std::max(executer_->maxSpeed, 0.0f), false);
  executer_->speed = std::min(executer_->speed + executer_->acceleration * elapsed, cap);
  return executer_->speed * elapsed;
}

void SceneMovement::CustomUpdate() {
  if (onMove_) UpdateLocation();
}

void SceneMovement::UpdateLocation() {
  scene_->incidentScene->location->position = scene_->Position();
  if (flies)
    PassOver();
  else
    FollowRoad();
}

void SceneMovement::FollowRoad() {
  if (std::exchange(locatedOn_, currentRoad) == currentRoad || !currentRoad) return;
  TellPlace(GameManager::instance->cityArea->GetDistrictForRoad(currentRoad), currentRoad->GetAddress());
}

// In the air it is over a district, at no address; over water it still belongs to the last one.
void SceneMovement::PassOver() {
  const Location& location = *scene_->incidentScene->location;
  auto below = GameManager::instance->cityArea->GetDistrictForPoint(ToVector2WithoutY(scene_->Position()));
  if (!below) below = location.district.lock();
  if (below && location.address != below->DistrictName()) TellPlace(below, below->DistrictName());
}

void SceneMovement::TellPlace(const std::shared_ptr<District>& district, const std::string& address) {
  Location& location = *scene_->incidentScene->location;
  if (district) location.district = district;
  if (!address.empty()) location.address = address;
  scene_->UpdateSceneIcon();  // the list shows the address too
}

void SceneMovement::Halt() {
  scene_->isFleeing = onMove_ = false;
  executer_->AbortAllTasks();
  executer_->ResetSpeed();
  executer_->AttachToNode(scene_->Position());
}

// From now on it is a scene like any other.
void SceneMovement::StopMoving() {
  if (!onMove_) return;
  Halt();
  UpdateLocation();
  scene_->incidentScene->onMove = false;
  ShowChange();
}

void SceneMovement::ShowChange() {
  scene_->incidentScene->sceneHints->UpdateChase();
  scene_->UpdateSceneIcon();
}

void SceneMovement::CheckIfStop() {
  if (RandomFraction() < scene_->incidentScene->canStop) StopMoving();
}

void SceneMovement::ChangeMaxSpeed(float value) { executer_->maxSpeed += value; }

void SceneMovement::Escaped() { scene_->incidentScene->Escape(); }

void SceneMovement::AddPursuer() {
  ++pursuers_;
  scene_->stopDecreasingTimeToReact = true;
}

void SceneMovement::RemovePursuer() {
  if (--pursuers_ == 0) scene_->stopDecreasingTimeToReact = false;
}

}  // namespace corvantis
