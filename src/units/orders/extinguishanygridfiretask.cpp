#include "units/orders/extinguishanygridfiretask.h"

#include <algorithm>
#include <utility>

#include "calendar/timecontroller.h"
#include "game/gamemanager.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "simulation/fire/cityfire.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/orders/unitsonway.h"
#include "units/radio/radiomessage.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float WAIT_FOR_A_WAY_IN = 20, TIME_BETWEEN_LOOKS = 70;  // game seconds
constexpr float ITS_PART = 3, NEARBY = 6, FAR = 16;               // cells
constexpr float PLACES_IN_A_CELL = 6;                             // so that a road that cuts its corner has one

}  // namespace

ExtinguishAnyGridFireTask::ExtinguishAnyGridFireTask(Unit& unit, CityFire& fire, Scene& scene)
    : FireTask(unit, fire), scene_(&scene), incident_(scene.incident), lastSeen_(scene.Position()) {}

std::shared_ptr<ExtinguishAnyGridFireTask> ExtinguishAnyGridFireTask::AtNearestScene(Unit& unit, CityFire& fire,
                                                                                     engine::Vector3 place) {
  Scene* scene = fire.Scenes().Nearest(place);
  return scene ? std::make_shared<ExtinguishAnyGridFireTask>(unit, fire, *scene) : nullptr;
}

std::optional<engine::Vector3> ExtinguishAnyGridFireTask::GetDestination() const {
  if (orderedTo_) return orderedTo_;
  return scene_ ? std::optional(scene_->Position()) : std::nullopt;
}

// It answers here, since one that stands at the flames already has no change of status to report.
engine::Routine ExtinguishAnyGridFireTask::Execute() {
  if (FollowScene() && HasWater() && !std::exchange(isAcknowledged, true)) unit_.TellOnRadio(RadioLine::GO_TO_INCIDENT);
  while (FollowScene()) {
    post_.reset();
    if (!HasWater()) {
      co_await Refill();
    } else if (IsFireAround() && (!orderedTo_ || IsInStrongFlames())) {
      waitsForAWayIn_ = false;
      unreachable_.clear();
      post_ = fire_.Grid().CellAt(unit_.Position());
      if (SceneFireBeside() > 0) lastPlace_ = unit_.Position();
      co_await Spray();
    } else {
      co_await Approach();
    }
    co_await engine::NextFrame();
  }
  if (orderedTo_) co_await GoWhereItWasSent();
}

// Its flames are out before it has come to them.
engine::Wait ExtinguishAnyGridFireTask::GoWhereItWasSent() {
  const auto move = unit_.GetMoveTask(unit_.StopNear(*orderedTo_), false);
  move->mayWaitForFire = true;
  move->isAcknowledged = isAcknowledged;
  return Subtask(move);
}

// The flames that it flees from may bar the way to its post.
void ExtinguishAnyGridFireTask::Abort() {
  FireTask::Abort();
  if (post_ && IsInStrongFlames()) unreachable_.push_back(*post_);
  LeaveUnitsOnWay(scene_, unit_);
}

// The scene has no stage to arrive at, so the unit counts as on its way for as long as it fights there.
bool ExtinguishAnyGridFireTask::FollowScene() {
  Scene* scene = scene_ && !scene_->HasEnded() ? SceneOfItsFlames() : FindSuccessor();
  if (scene != scene_.Get()) LeaveUnitsOnWay(scene_, unit_);
  scene_ = scene;
  if (!scene_) return false;
  if (std::ranges::count(scene_->unitsOnWay, &unit_, &engine::Ref<Unit>::Get) == 0) JoinUnitsOnWay(*scene_, unit_);
  incident_ = scene_->incident;
  lastSeen_ = scene_->Position();
  return true;
}

// When a fire has split, it stays with the half that it fought.
Scene* ExtinguishAnyGridFireTask::SceneOfItsFlames() const {
  const auto place = orderedTo_ ? orderedTo_ : lastPlace_;
  Scene* nearest = place ? fire_.Scenes().Nearest(*place) : nullptr;
  return nearest && nearest->incident == incident_ ? nearest : scene_.Get();
}

// A scene that was merged into another incident's is gone, but its fire is not.
Scene* ExtinguishAnyGridFireTask::FindSuccessor() const {
  Scene* nearest = fire_.Scenes().Nearest(lastSeen_);
  const bool isClose = nearest && Distance(nearest->Position(), lastSeen_) < BigFireScenes::SPLIT_DISTANCE;
  return isClose ? nearest : fire_.Scenes().OfIncident(incident_);
}

// The cells without fire that have one of these flames beside them.
std::vector<engine::Vector2Int> ExtinguishAnyGridFireTask::Posts(const Choice& flames) const {
  const BigFireGrid& grid = fire_.Grid();
  std::vector<engine::Vector2Int> posts;
  for (const engine::Vector2Int cell : grid.BurningTiles()) {
    if (grid[cell].fire <= 0 || !flames(cell)) continue;
    for (const engine::Vector2Int side : BigFireGrid::SIDES)
      if (const engine::Vector2Int post = cell + side; CanBePost(post)) posts.push_back(post);
  }
  return posts;
}

bool ExtinguishAnyGridFireTask::CanBePost(engine::Vector2Int cell) const {
  return fire_.Grid().Contains(cell) && !fire_.Grid()[cell].isBurning && !std::ranges::count(unreachable_, cell);
}

ExtinguishAnyGridFireTask::Choice ExtinguishAnyGridFireTask::Within(float cells, engine::Vector3 place) const {
  const BigFireGrid& grid = fire_.Grid();
  return [=, &grid](engine::Vector2Int flames) {
    return Distance(grid.CenterOf(flames), place) < cells * grid.CellSize();
  };
}

// Another engine works there, or is on its way.
bool ExtinguishAnyGridFireTask::IsLeftToOthers(engine::Vector2Int flames) const {
  return std::ranges::any_of(GameManager::instance->unitList, [&](const auto& unit) {
    if (!unit || unit == &unit_) return false;
    const auto* other = unit->GetTaskExecuter().template Current<ExtinguishAnyGridFireTask>();
    return other && other->post_ && std::abs(other->post_->x - flames.x) + std::abs(other->post_->y - flames.y) <= 1;
  });
}

bool ExtinguishAnyGridFireTask::IsOfScene(engine::Vector2Int flames) const {
  return scene_ && fire_.Scenes().Nearest(fire_.Grid().CenterOf(flames)) == scene_.Get();
}

bool ExtinguishAnyGridFireTask::IsSceneBurning() const {
  const BigFireGrid& grid = fire_.Grid();
  return std::ranges::any_of(grid.BurningTiles(), [&](auto cell) { return grid[cell].fire > 0 && IsOfScene(cell); });
}

double ExtinguishAnyGridFireTask::SceneFireBeside() const {
  const BigFireGrid& grid = fire_.Grid();
  const engine::Vector2Int here = grid.CellAt(unit_.Position());
  double most = 0;
  for (const engine::Vector2Int side : BigFireGrid::SIDES)
    if (grid[here + side].fire > most && IsOfScene(here + side)) most = grid[here + side].fire;
  return most;
}

engine::Routine ExtinguishAnyGridFireTask::FindPost(Choice flames, std::optional<Goal>& post) {
  const BigFireGrid& grid = fire_.Grid();
  std::vector<engine::Vector2Int> posts = Posts(flames);
  post.reset();
  if (posts.empty()) co_return;  // a search for none would go through the whole city
  if (unit_.IsAirUnit()) {
    const engine::Vector3 place = orderedTo_.value_or(unit_.Position());
    const auto gap = [&](engine::Vector2Int cell) { return Distance(grid.CenterOf(cell), place); };
    const engine::Vector2Int nearest = std::ranges::min(posts, {}, gap);
    post = {grid.CenterOf(nearest), gap(nearest)};
    co_return;
  }
  const auto isPost = [&](engine::Vector3 place) {
    const engine::Vector2Int cell = grid.CellAt(place);
    return grid.GetMaxAdjacentFire(cell) > 0 && std::ranges::count(posts, cell) > 0;
  };
  co_await FindNearest(isPost, post, grid.CellSize() / PLACES_IN_A_CELL);
  posts = Posts(flames);
  if (post && !isPost(post->place)) co_await FindPost(flames, post);  // somebody else has taken it meanwhile
}

// As near to there as it can get, give or take half a cell, since the last bit may be a long way round.
engine::Routine ExtinguishAnyGridFireTask::FindPostNear(engine::Vector3 place, std::optional<Goal>& post) {
  if (unit_.IsAirUnit()) co_return co_await FindPost(Within(FAR, place), post);
  const BigFireGrid& grid = fire_.Grid();
  const float farthest = FAR * grid.CellSize();
  float range = farthest;
  const auto isPost = [&](engine::Vector3 there) {
    const engine::Vector2Int cell = grid.CellAt(there);
    return Distance(there, place) < std::min(range, farthest) && grid.GetMaxAdjacentFire(cell) > 0 && CanBePost(cell);
  };
  const auto comesNearer = [&](engine::Vector3 there) {
    if (isPost(there)) range = Distance(there, place);
    return false;  // so that it sees them all
  };
  co_await FindNearest(comesNearer, post, grid.CellSize() / PLACES_IN_A_CELL);
  // What it saw may lie too close to the edge of its cell, or burn by now.
  for (range += grid.CellSize() / 2; !post && range < 2 * farthest; range *= 2)
    co_await FindNearest(isPost, post, grid.CellSize() / PLACES_IN_A_CELL);
}

// It flees from them, and stays only where they shut it in.
bool ExtinguishAnyGridFireTask::IsInStrongFlames() const {
  return !unit_.IsAirUnit() && BigFireGrid::InCity(unit_.Position()).fire >= BigFireGrid::SpreadingFire();
}

bool ExtinguishAnyGridFireTask::IsAtItsPlace() const {
  return lastPlace_ && Distance(*lastPlace_, unit_.Position()) < fire_.Grid().CellSize();
}

// First where it was sent to, while anything burns there, then at its scene, and where no way leads there, at another
// part of the fire.
engine::Routine ExtinguishAnyGridFireTask::ChoosePost(std::optional<Goal>& post) {
  if (orderedTo_) co_await FindPostNear(*orderedTo_, post);
  if (itsPart_) co_await FindPost(Within(ITS_PART, *itsPart_), post);
  if (post || !IsSceneBurning()) co_return;  // a scene that is out ends in a moment, but the order stands
  orderedTo_.reset(), itsPart_.reset();
  co_await ChoosePostAtScene(post);
  const auto isOtherPart = [this](engine::Vector2Int cell) {
    const Scene* scene = fire_.Scenes().Nearest(fire_.Grid().CenterOf(cell));
    return scene && scene->incident == incident_ && !IsOfScene(cell);
  };
  if (!post) co_await FindPost(isOtherPart, post);
}

// Engines divide the fire among them: each takes the nearest flames that nobody fights, at first those that spread. It
// joins others rather than drive more than twice as far.
engine::Routine ExtinguishAnyGridFireTask::ChoosePostAtScene(std::optional<Goal>& post) {
  const float nearby = NEARBY * fire_.Grid().CellSize();
  const auto isOfScene = [this](engine::Vector2Int cell) { return IsOfScene(cell); };
  const auto isFree = [this](engine::Vector2Int cell) { return IsOfScene(cell) && !IsLeftToOthers(cell); };
  const auto spreads = [&](engine::Vector2Int cell) {
    return fire_.Grid()[cell].fire >= BigFireGrid::SpreadingFire() && isFree(cell);
  };
  co_await FindPost(spreads, post);
  if (post && post->distance < nearby) co_return;
  std::optional<Goal> nearest;
  co_await FindPost(isOfScene, nearest);
  if (!nearest) co_return;
  if (!post && nearest->distance >= nearby) co_await FindPost(isFree, post);
  if (!post || nearest->distance < post->distance / 2) post = nearest;
}

// As near to the fire as the roads lead.
engine::Routine ExtinguishAnyGridFireTask::DriveUp() {
  const engine::Vector3 fire = scene_->Position();
  engine::Vector3 nearest = unit_.Position();
  const auto isNearer = [&](engine::Vector3 place) {
    if (!fire_.Grid().At(place).isBurning && Distance(place, fire) < Distance(nearest, fire)) nearest = place;
    return false;  // so that it sees them all
  };
  std::optional<Goal> none;
  co_await FindNearest(isNearer, none);
  bool arrived = false;
  co_await Drive(nearest, arrived, [this] { return scene_ && !scene_->HasEnded() && !IsFireAround(); });
  lastPlace_ = unit_.Position();
}

engine::Routine ExtinguishAnyGridFireTask::WaitForAWayIn() {
  if (!IsSceneBurning()) co_return;  // it ends in a moment
  if (!unit_.IsAirUnit() && !IsAtItsPlace()) co_await DriveUp();
  if (IsFireAround() || !FollowScene()) co_return;
  if (!std::exchange(waitsForAWayIn_, true)) unit_.TellOnRadio(RadioLine::CUT_OFF_BY_FIRE);
  unreachable_.clear();
  const float end = TimeController::TimeSinceDutyStart() + WAIT_FOR_A_WAY_IN;
  while (TimeController::TimeSinceDutyStart() < end && !IsFireAround() && FollowScene()) co_await engine::NextFrame();
}

// On the way it looks now and then whether the fire has taken the post, or left it, and then chooses anew. It stops at
// the first flames that it meets. Close to the post it passes small ones, which come back as fast as it puts them out.
engine::Routine ExtinguishAnyGridFireTask::Approach() {
  const BigFireGrid& grid = fire_.Grid();
  std::optional<Goal> post;
  co_await ChoosePost(post);
  if (!post) co_return co_await WaitForAWayIn();
  const engine::Vector2Int cell = grid.CellAt(post->place);
  post_ = cell;
  const auto isWorthIt = [&] { return !grid[cell].isBurning && grid.GetMaxAdjacentFire(cell) > 0; };
  const auto sceneIsOver = [&] { return !scene_ || scene_->HasEnded(); };
  const auto isClose = [&] {
    const engine::Vector2Int way = grid.CellAt(unit_.Position()) - cell;
    return std::abs(way.x) + std::abs(way.y) <= 1;
  };
  const auto meetsFlames = [&] {
    return isClose() ? SceneFireBeside() > BigFireGrid::SpreadingFire() : !orderedTo_ && SceneFireBeside() > 0;
  };
  const auto goesOn = [&, nextLook = TimeController::TimeSinceDutyStart() + TIME_BETWEEN_LOOKS]() mutable {
    if (sceneIsOver() || meetsFlames()) return false;
    if (TimeController::TimeSinceDutyStart() < nextLook) return true;
    nextLook += TIME_BETWEEN_LOOKS;
    return isWorthIt();
  };
  bool arrived = false;
  co_await Drive(*post, arrived, goesOn);
  if (isClose() && orderedTo_) itsPart_ = std::exchange(orderedTo_, std::nullopt);
  if (!sceneIsOver() && isWorthIt() && !IsFireAround()) unreachable_.push_back(cell);
}

}  // namespace corvantis
