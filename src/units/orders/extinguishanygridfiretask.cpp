#include "units/orders/extinguishanygridfiretask.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "calendar/timecontroller.h"
#include "core/collections/queries.h"
#include "game/gamemanager.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "simulation/fire/cityfire.h"
#include "units/map/unit.h"
#include "units/orders/unitsonway.h"
#include "units/radio/radiomessage.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float WAIT_FOR_A_WAY_IN = 20, TIME_BETWEEN_LOOKS = 70;  // game seconds
constexpr float PLACES_IN_A_CELL = 6;                             // so that a road that cuts its corner has one

// What a place costs besides the drive there, as cells to drive.
constexpr float NOWHERE = std::numeric_limits<float>::infinity();
constexpr float SMALL_FLAMES = 10, OTHER_FIRE = 100;
constexpr float BESIDE_THE_TARGET = 10;  // for each cell that it is away from there
constexpr int ELBOW_ROOM = 3;            // cells
constexpr float COMPANY = 7;             // for each cell that is lacking

int Steps(engine::Vector2Int way) { return std::abs(way.x) + std::abs(way.y); }

}  // namespace

ExtinguishAnyGridFireTask::ExtinguishAnyGridFireTask(Unit& unit, CityFire& fire, Scene& scene)
    : FireTask(unit, fire), scene_(&scene), incident_(scene.incident), itsFlames_(scene.Position()) {}

std::shared_ptr<ExtinguishAnyGridFireTask> ExtinguishAnyGridFireTask::AtNearestScene(Unit& unit, CityFire& fire,
                                                                                     engine::Vector3 place) {
  Scene* scene = fire.Scenes().Nearest(place);
  return scene ? std::make_shared<ExtinguishAnyGridFireTask>(unit, fire, *scene) : nullptr;
}

std::optional<engine::Vector3> ExtinguishAnyGridFireTask::GetDestination() const {
  if (orderedTo_) return orderedTo_;
  return scene_ ? std::optional(scene_->Position()) : std::nullopt;
}

bool ExtinguishAnyGridFireTask::ClearsTheWay() const { return unit_.GetTaskExecuter().Order<ITask>() != this; }

// It fills its tank first. Where the order has come to nothing, there is nothing left to clear a way for.
bool ExtinguishAnyGridFireTask::CheckExecutionConditions() {
  if (IsRefilling() || !ClearsTheWay()) return true;
  const auto* order = unit_.GetTaskExecuter().Interrupted<ITaskWithDestination>();
  const auto target = order ? order->GetDestination() : std::nullopt;
  return target && !watch_.Look(unit_, *target);
}

// It answers here, since one that stands at the flames already has no change of status to report.
engine::Routine ExtinguishAnyGridFireTask::Execute() {
  if (FollowScene() && HasWater() && std::exchange(owesAnswer, false)) unit_.TellOnRadio(RadioLine::GO_TO_INCIDENT);
  while (FollowScene()) {
    if (!HasWater())
      co_await Refill();
    else if (!IsStopped())
      co_await Approach();
    const bool fights = IsFireAround();
    if (fights) co_await Spray();
    if ((fights || waitsForAWayIn_) && HasOtherFlamesQueued()) co_return;
    co_await engine::NextFrame();
  }
  if (!orderedTo_ || ClearsTheWay()) co_return;
  const auto drive = unit_.OrderTo(*orderedTo_);  // its flames were out before it came
  drive->owesAnswer = owesAnswer;
  co_await Subtask(drive);
}

void ExtinguishAnyGridFireTask::Abort() {
  FireTask::Abort();
  LeaveUnitsOnWay(scene_, unit_);
}

// The scene has no stage to arrive at, so the unit counts as on its way for as long as it fights there.
bool ExtinguishAnyGridFireTask::FollowScene() {
  Scene* scene = FindScene();
  if (scene != scene_.Get()) LeaveUnitsOnWay(scene_, unit_);
  scene_ = scene;
  if (!scene) return false;
  if (std::ranges::count(scene->unitsOnWay, &unit_, &engine::Ref<Unit>::Get) == 0) JoinUnitsOnWay(*scene, unit_);
  incident_ = scene->incident;
  return true;
}

// When the fire has split it stays with the half that it fought. A scene that was merged into another incident's is
// gone, but its fire is not.
Scene* ExtinguishAnyGridFireTask::FindScene() const {
  Scene* nearest = fire_.Scenes().Nearest(itsFlames_);
  if (nearest && nearest->incident == incident_) return nearest;
  if (scene_ && !scene_->HasEnded()) return scene_;
  const bool isClose = nearest && Distance(nearest->Position(), itsFlames_) < BigFireScenes::SPLIT_DISTANCE;
  return isClose ? nearest : fire_.Scenes().OfIncident(incident_);
}

bool ExtinguishAnyGridFireTask::IsSceneBurning() const {
  const BigFireGrid& grid = fire_.Grid();
  return scene_ && std::ranges::any_of(grid.BurningTiles(), [&](engine::Vector2Int cell) {
           return grid[cell].fire > 0 && fire_.Scenes().Nearest(grid.CenterOf(cell)) == scene_.Get();
         });
}

float ExtinguishAnyGridFireTask::PriceOfFlames(engine::Vector2Int cell) const {
  const BigFireGrid& grid = fire_.Grid();
  if (grid[cell].fire <= 0) return NOWHERE;
  const engine::Vector3 place = grid.CenterOf(cell);
  const float price = grid.Spreads(cell) ? 0 : SMALL_FLAMES;
  if (orderedTo_) return price + BESIDE_THE_TARGET * Distance(place, *orderedTo_) / grid.CellSize();
  return fire_.Scenes().Nearest(place) == scene_.Get() ? price : price + OTHER_FIRE;
}

// Of the flames that it could fight from there.
float ExtinguishAnyGridFireTask::PriceOfFlamesAround(engine::Vector2Int cell) const {
  const BigFireGrid& grid = fire_.Grid();
  if (!grid.Contains(cell) || grid[cell].fire >= BigFireGrid::SpreadingFire()) return NOWHERE;
  float least = PriceOfFlames(cell);
  for (const engine::Vector2Int side : BigFireGrid::SIDES) least = std::min(least, PriceOfFlames(cell + side));
  return least;
}

// Who keeps away from others divides the fire with them.
float ExtinguishAnyGridFireTask::PriceAt(engine::Vector3 place) const {
  const engine::Vector2Int cell = fire_.Grid().CellAt(place);
  float price = PriceOfFlamesAround(cell);
  for (const Unit* unit : GameManager::instance->unitList) {
    const auto* other = unit && unit != &unit_ ? unit->GetTaskExecuter().Current<FireTask>() : nullptr;
    if (other) price += COMPANY * std::max(0, ELBOW_ROOM - Steps(fire_.Grid().CellAt(other->Place()) - cell));
  }
  return price;
}

engine::Routine ExtinguishAnyGridFireTask::ChoosePlace(std::optional<engine::Vector3>& place) {
  const BigFireGrid& grid = fire_.Grid();
  const auto suits = [&](engine::Vector3 there) { return PriceOfFlamesAround(grid.CellAt(there)) < NOWHERE; };
  const auto price = [&](engine::Vector3 there) { return PriceAt(there) * grid.CellSize(); };
  if (!unit_.IsAirUnit()) co_return co_await FindNearest(place, suits, grid.CellSize() / PLACES_IN_A_CELL, price);
  std::vector<engine::Vector3> places;
  for (const engine::Vector2Int cell : grid.BurningTiles())
    for (const engine::Vector2Int side : BigFireGrid::SIDES)
      if (const engine::Vector3 there = grid.CenterOf(cell + side); suits(there)) places.push_back(there);
  place = AnyMinBy(places, [&](engine::Vector3 there) { return Distance(there, unit_.Position()) + price(there); });
}

// Flames of its scene that spread keep it from driving on where nobody else fights them, and others where they lie in
// its way.
bool ExtinguishAnyGridFireTask::IsStopped() const {
  if (!IsFireAround()) return false;
  const BigFireGrid& grid = fire_.Grid();
  const engine::Vector3 here = unit_.Position();
  if (PriceAt(here) == 0) return true;
  const engine::Vector3 ahead = MoveTowards(here, unit_.GetTaskExecuter().AttachedToNode(), grid.CellSize());
  return !unit_.IsAirUnit() && std::max(grid.At(here).fire, grid.At(ahead).fire) >= BigFireGrid::SpreadingFire();
}

// Those come next, though this fire may burn for hours.
bool ExtinguishAnyGridFireTask::HasOtherFlamesQueued() const {
  const auto* next = unit_.GetTaskExecuter().Next<ExtinguishAnyGridFireTask>();
  return next && next->orderedTo_ && !orderedTo_ && HasWater() && !IsFireAround() && !ClearsTheWay();
}

// On the way it looks now and then whether the fire has taken the place, or left it.
engine::Routine ExtinguishAnyGridFireTask::Approach() {
  std::optional<engine::Vector3> place;
  co_await ChoosePlace(place);
  if (!place) co_return co_await WaitForAWayIn();
  waitsForAWayIn_ = false;
  const auto goesOn = [&, nextLook = TimeController::TimeSinceDutyStart() + TIME_BETWEEN_LOOKS]() mutable {
    if (!scene_ || scene_->HasEnded() || IsStopped()) return false;
    if (TimeController::TimeSinceDutyStart() < nextLook) return true;
    nextLook += TIME_BETWEEN_LOOKS;
    return PriceOfFlamesAround(fire_.Grid().CellAt(*place)) < NOWHERE;
  };
  bool arrived = false;
  co_await Drive(*place, arrived, goesOn);
  if (!arrived) co_return;
  itsFlames_ = *place;
  if (!ClearsTheWay()) orderedTo_.reset();
}

// As near to the fire as the roads lead.
engine::Routine ExtinguishAnyGridFireTask::WaitForAWayIn() {
  if (!IsSceneBurning()) co_return;  // it ends in a moment
  const auto isSafe = [this](engine::Vector3 place) { return !fire_.Grid().At(place).isBurning; };
  const auto gap = [fire = scene_->Position()](engine::Vector3 place) {
    return BESIDE_THE_TARGET * Distance(place, fire);
  };
  const auto waits = [this] { return !IsFireAround() && FollowScene(); };
  std::optional<engine::Vector3> place;
  co_await FindNearest(place, isSafe, 0, gap);
  bool arrived = false;
  if (place) co_await Drive(*place, arrived, waits);
  if (!waits()) co_return;
  if (!std::exchange(waitsForAWayIn_, true)) unit_.TellOnRadio(RadioLine::CUT_OFF_BY_FIRE);
  const float end = TimeController::TimeSinceDutyStart() + WAIT_FOR_A_WAY_IN;
  while (TimeController::TimeSinceDutyStart() < end && waits()) co_await engine::NextFrame();
}

}  // namespace corvantis
