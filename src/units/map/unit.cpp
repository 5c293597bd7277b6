// A unit's life, its place and its speed. Its states are in unitstate.cpp, its orders in unittasks.cpp.
#include "units/map/unit.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "catalogue/vehicletype.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/geo/metricunits.h"
#include "core/math/vectors.h"
#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/map/scene.h"
#include "level/levelevents.h"
#include "map/paths/citypointnode.h"
#include "map/paths/seeker.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/movement/movetask.h"
#include "units/movement/roadrules.h"
#include "units/orders/firereactions.h"
#include "units/orders/transporttopoitask.h"
#include "units/radio/radio.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float LEAST_DRIVING_SKILL = 0.05f;
constexpr double SPOTTED_PAUSE = 5;  // real seconds

std::optional<RadioLine> LineOf(const Unit& unit) {
  switch (unit.Status()) {
    case UnitStatusType::CHASING:
      return unit.squad->GetVehicleType()->chaseProficiency > 0 ? std::optional(RadioLine::CHASE_STARTED)
                                                                : std::nullopt;
    case UnitStatusType::GOING:
      return FireReactions::FetchesWater(unit) ? RadioLine::FETCHING_WATER : RadioLine::GO;
    case UnitStatusType::GOING_TO_INCIDENT:
      return RadioLine::GO_TO_INCIDENT;
    case UnitStatusType::GOING_TO_BASE:
      return FireReactions::FetchesWater(unit) ? RadioLine::FETCHING_WATER : RadioLine::RETURNING_TO_BASE;
    case UnitStatusType::IMMOBILIZED:
      return RadioLine::STUCK;
    default:
      return std::nullopt;
  }
}

}  // namespace

SceneType GetMatchingSceneType(ObjectType type) {
  switch (type) {
    case ObjectType::POLICE:
      return SceneType::POLICE;
    case ObjectType::MEDICAL:
      return SceneType::MEDICAL;
    case ObjectType::FIRE:
      return SceneType::FIRE;
    default:
      return SceneType::UNKNOWN;
  }
}

void Unit::Describe(engine::Members<Unit>& m) { m.Base<Component>()("sirenOn", &Unit::sirenOn); }

void Unit::Init(std::shared_ptr<Squad> forSquad) {
  squad = std::move(forSquad);
  squad->unit = this;
  squad->OnOutOfAction.Add(this, &Unit::OnOutOfAction);
  squad->OnOutOfWater.Add(this, [this] { TellOnRadio(RadioLine::OUT_OF_WATER); });
  squad->OnPassengersDelivered.Add(
      this, [this] { TellOnRadio(squad->CanArrest() ? RadioLine::IN_PRISON : RadioLine::IN_HOSPITAL); });
  squad->OnUsableByDispatcherSet.Add(this, [this](bool) { ReturnToDispatcher(); });

  executer_ = Object().Get<TaskExecuter>();
  executer_->OnTaskFinished.Add(this, &Unit::OnTaskFinish);
  executer_->OnTaskAborted.Add(this, &Unit::OnTaskAbort);
  executer_->OnTaskIdle.Add(this, &Unit::OnTaskIdle);

  GameManager::instance->DutyStarted.Add(this, &Unit::OnDutyStarted);
  GameManager::instance->DutyEnded.Add(this, &Unit::OnDutyEnded);
}

// The squad may get a new unit in this very frame.
void Unit::Deinit() {
  executer_->ClearEventState();
  executer_->AbortAllTasks();
  if (atOnsite) atOnsite->RemoveSquad(*squad);
  MoveToDistrict(nullptr);
  squad->OnOutOfAction.RemoveAll(this);
  squad->OnOutOfWater.RemoveAll(this);
  squad->OnPassengersDelivered.RemoveAll(this);
  squad->unit = nullptr;
  ShowStatus(UnitStatusType::INACTIVE);
}

void Unit::Destroyed() {
  if (squad) squad->ForgetPassengers();
  if (const auto district = GetDistrict()) district->UnregisterUnit(*this);
}

void Unit::CustomUpdate() {
  // A move that was queued by itself sets no status.
  if (executer_->move && executer_->move == CurrentTask()) SetStatus(UnitStatusType::GOING);
  if (IsInNormalState() && !executer_->HasAnyTask()) ReturnToDispatcher();
  FireReactions::DrawWater(*this);
  ReportStatus();
}

ObjectType Unit::SquadType() const { return squad->Type(); }

ITask* Unit::CurrentTask() const { return executer_->CurrentTask(); }

bool Unit::IsBusy() const { return CurrentTask() && !CurrentTask()->GivesWay(); }

bool Unit::IsInactive() const {
  return std::ranges::none_of(squad->members, [](const auto& member) { return member->hp > 0; });
}

bool Unit::CanExtinguish() const { return squad->WaterCapacity() > 0; }

std::string Unit::GroupsLabel() const {
  std::string label = squad->groupIds.empty() ? "" : " ";
  for (const int group : squad->groupIds) label += "[" + std::to_string(group + 1) + "]";
  return label;
}

engine::Vector3 Unit::Position() const { return executer_->Position(); }

void Unit::PlaceAt(engine::Vector3 position) {
  executer_->SetPosition(position);
  executer_->AttachToNode(position);
  currentNode = nullptr;
}

void Unit::OnPlaced(engine::Vector3 target) {
  squad->AssignToPlace(target, *GameManager::instance->cityArea);
  if (!IsAirUnit()) currentRoad = squad->AssignedToRoad.lock().get();
}

float Unit::DistanceFromDispatcherAssignedPosition() const {
  const auto post = squad->DispatcherAssignedToPlace(*GameManager::instance->cityArea);
  return post ? (*post - Position()).SquaredLength() : 0;
}

void Unit::CheckIfAreaChanged() {
  const auto district = FindDistrict();
  if (!district) return;
  MoveToDistrict(district);
  soughtStationFrom_.reset();  // it has found one
}

// A squad that leaves the map remembers where it was.
void Unit::MoveToDistrict(const std::shared_ptr<District>& district) {
  const auto old = std::exchange(district_, district).lock();
  if (old == district) return;
  if (old) old->UnregisterUnit(*this);
  if (!district) return;
  squad->districtId = district->Id();
  district->RegisterUnit(*this);
  if (old && GameManager::instance->gameMode == GameMode::MANAGEMENT) LevelDataHelper::SquadUpdated(squad);
}

std::shared_ptr<Dispatcher> Unit::GetDispatcher() const {
  const auto district = GetDistrict();
  const bool isAvailable = !takenFromDispatcher_ && squad->UsableByDispatcher() && TakesOrders();
  return district && isAvailable ? district->GetDispatcher() : nullptr;
}

// It may stop a little before the node, so what is around it must suit as well.
std::shared_ptr<const Path> Unit::GetPathToNearest(std::function<bool(engine::Vector3)> suits, float spacing,
                                                   std::function<float(engine::Vector3)> price) const {
  const auto suitsAround = [suits = std::move(suits), gap = executer_->reachDistance](const CityPointNode& node) {
    const auto [x, y, z] = node.position;
    return suits(node.position) && suits({x - gap, y, z - gap}) && suits({x - gap, y, z + gap}) &&
           suits({x + gap, y, z - gap}) && suits({x + gap, y, z + gap});
  };
  std::function<float(const CityPointNode&)> priceOf;
  if (price) priceOf = [price = std::move(price)](const CityPointNode& node) { return price(node.position); };
  return Object().Get<Seeker>()->StartPathToNearest(executer_->AttachedToNode(), suitsAround, spacing, priceOf);
}

bool Unit::IsOffRoad() const { return corvantis::IsOffRoad(currentRoad); }

// The driver's skill counts twice in the acceleration.
float Unit::EffectiveSpeed() {
  if (!CanMove()) return 0;
  const VehicleType& vehicle = *squad->GetVehicleType();
  const auto driver = squad->GetDriver();
  const float skill = std::max(driver ? driver->drivingSkill : 0, LEAST_DRIVING_SKILL);
  const float elapsed = TimeController::GameTimeDelta();
  const float cap = TopSpeedOn(currentRoad, vehicle, executer_->maxSpeed * (1 + skill / 10), sirenOn);
  const float acceleration = MetricUnits::KmH(vehicle.acceleration) * skill * (driver ? skill : 0.5f);
  executer_->speed = std::min(executer_->speed + acceleration * elapsed, cap);
  return executer_->speed * elapsed * Config::instance().devConfig.game->units.unitSpeedMultiplier;
}

// Until the flames leave a way it delivers its passengers, or fights them. Nobody has ordered the legs of a patrol.
void Unit::OnTargetOutOfReach(engine::Vector3 target) {
  const bool waits = executer_->move && executer_->move->WaitsForFire();
  if (IsBusy()) TellOnRadio(waits ? RadioLine::CUT_OFF_BY_FIRE : RadioLine::UNABLE);
  if (IsInNormalState() && !squad->Passengers().empty()) {
    if (waits)
      DoFirst(TransportOfPassengers());
    else
      TryBackToStation();
  } else if (waits)
    FireReactions::ClearTheWay(*this, target);
}

void Unit::TellOnRadio(RadioLine line) { GameManager::instance->radio->Tell(*this, line); }

void Unit::TellOnRadioSpotted(const Scene& scene) {
  if (engine::TheClock().Time() - timeSpotted_ <= SPOTTED_PAUSE) return;
  timeSpotted_ = engine::TheClock().Time();
  GameManager::instance->radio->Tell(*this, RadioLine::SPOTTED, {.parameter = scene.incidentInstance->Title()});
}

// Once a frame, so that of several changes only the last is heard. An order is acknowledged once.
void Unit::ReportStatus() {
  if (std::exchange(reportedStatus_, status_) == status_) return;
  const auto line = LineOf(*this);
  if (!line) return;
  const bool isAnswer = *line != RadioLine::STUCK && *line != RadioLine::CHASE_STARTED;
  if (!isAnswer || !CurrentTask() || std::exchange(CurrentTask()->owesAnswer, false)) TellOnRadio(*line);
}

}  // namespace corvantis
