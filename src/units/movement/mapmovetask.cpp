#include "units/movement/mapmovetask.h"

#include <algorithm>

#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "map/paths/citypointnode.h"
#include "map/paths/path.h"
#include "map/paths/seeker.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float MANAGEMENT_SPEED_FACTOR = 10;
constexpr size_t LONGEST_UNCUT_ROUTE = 5;      // nodes
constexpr float CUT_DISTANCE = 0.25f;          // the rest of the route would only lead around the target
constexpr float OFF_THE_ROAD_DISTANCE = 0.5f;  // it gets no farther from the last node

PathMoveTask::Route RouteOf(const Path& path) {
  PathMoveTask::Route route;
  route.reserve(path.nodes.size() + 1);
  for (size_t i = 0; i < path.nodes.size(); ++i) route.push_back({path.vectorPath[i], path.nodes[i]});
  return route;
}

}  // namespace

MapMoveTask::MapMoveTask(TaskExecuter& executer, engine::Vector3 target, bool exactPosition)
    : PathMoveTask(executer), target_(target), exactPosition_(exactPosition) {
  if (GameManager::instance && GameManager::instance->gameMode == GameMode::MANAGEMENT)
    speedFactor_ = MANAGEMENT_SPEED_FACTOR;
}

void MapMoveTask::TaskStarted() {
  PathMoveTask::TaskStarted();
  pathFailed_ = false;
}

std::optional<engine::Vector3> MapMoveTask::GetDestination() const {
  return route_.empty() ? target_ : route_.back().position;
}

engine::Routine MapMoveTask::Move() {
  const auto path = way ? std::exchange(way, nullptr) : Seek(target_);
  while (!path->isDone) co_await engine::NextFrame();
  Route route = RouteOf(*path);
  pathFailed_ = !Accept(route) || route.empty();
  if (pathFailed_) {
    engine::LogWarning(route.empty() ? "MapMoveTask finding path failed"
                                     : "MapMoveTask finding path failed, because lase node is too far from targeted "
                                       "position");
    co_return;
  }
  Trim(route);
  const float gap = engine::Distance(route.back().position, target_);
  if (exactPosition_ && gap > 0 && gap < OFF_THE_ROAD_DISTANCE) route.push_back({target_});
  route_ = std::move(route);
  SetCurrentIndex(0);
  co_await PathMoveTask::Move();
  OnTargetReached();
}

// Who has stopped between two nodes goes on as if it came from the one ahead: that one may be closed.
void MapMoveTask::Leave() {
  MoveTask::Leave();
  if (route_.empty() || !route_.back().node) return;
  const auto [place, ahead] = route_.back();
  if (ahead->position == place || executer_->AttachedToNode() != place) return;
  const engine::Vector3 behind = executer_->PreviousNode();
  executer_->AttachToNode(ahead->position);
  executer_->AttachToNode(behind);
}

std::shared_ptr<const Path> MapMoveTask::Seek(engine::Vector3 target) const {
  return executer_->Object().Get<Seeker>()->StartPath(executer_->AttachedToNode(), target);
}

void MapMoveTask::Trim(Route& route) const {
  // Between two nodes it turns round where it is, also for a place between these.
  if (route.size() > 1 && engine::Distance(route[1].node->position, executer_->PreviousNode()) < 0.01f)
    route.erase(route.begin());
  if (!exactPosition_ || route.size() <= LONGEST_UNCUT_ROUTE) return;
  const auto isClose = [this](const MaybeGraphNode& point) {
    return engine::Distance(point.position, target_) < CUT_DISTANCE;
  };
  const auto close = std::ranges::find_if(route, isClose);
  if (close != route.end()) route.erase(close + 1, route.end());
}

bool MapMoveTask::SearchForNewPath(engine::Vector3 target) {
  const float distance = engine::Distance(executer_->Position(), target);
  const bool isFarther = distance > std::exchange(lastDistance_, distance);
  const double now = engine::TheClock().Time();
  if (!isFarther && now - askedAt_ < Config::instance().devConfig.optimizationConfig->updatePathTaskTime) return false;
  if (route_.empty()) return false;
  askedAt_ = now;
  target_ = target;
  newPath_ = Seek(target);
  return true;
}

void MapMoveTask::TakeNewPath() {
  Route route = RouteOf(*std::exchange(newPath_, nullptr));
  Trim(route);
  if (!route.empty()) UpdatePath(route);
}

float MapMoveTask::GetSpeed() {
  if (newPath_ && newPath_->isDone) TakeNewPath();
  return TravelDistance() * speedFactor_;
}

float MapMoveTask::TravelDistance() { return executer_->EffectiveSpeed(); }

bool MapMoveTask::Accept(Route&) { return true; }

void MapMoveTask::OnTargetReached() { executer_->ResetSpeed(); }

}  // namespace corvantis
