#include "units/movement/roadmovetask.h"

#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "map/paths/pathfinder.h"
#include "map/paths/pathfindingutils.h"
#include "map/paths/seeker.h"
#include "map/roads/navnode.h"
#include "units/movement/iroadmover.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

bool IsBetweenDuties() { return GameManager::instance && GameManager::instance->gameMode == GameMode::MANAGEMENT; }

}  // namespace

void TurnTowards(IRoadMover& mover, const CityPointNode& node) {
  const NavNode* from = mover.currentNode;
  const NavNode* junction = node.navNode;
  if (from) mover.currentRoad = junction ? from->FindConnectionTo(*junction) : from->FindConnectionThrough(node);
  if (junction) mover.currentNode = junction;
}

RoadMoveTask::RoadMoveTask(IRoadMover& mover, engine::Vector3 target, bool exactPosition)
    : MapMoveTask(mover.GetTaskExecuter(), target, exactPosition), mover_(mover) {}

float RoadMoveTask::TravelDistance() { return mover_.EffectiveSpeed(); }

bool RoadMoveTask::Accept(Route& route) {
  if (IsBetweenDuties()) TeleportUnlessReached(route);
  const bool isClose = !route.empty() && PathfindingUtils::IsCloseEnough(route.back().position, target_);
  if (isClose || !checkLastNodeDistance) return true;
  if (!waits_) mover_.OnTargetOutOfReach(target_);
  return false;
}

void RoadMoveTask::TeleportUnlessReached(Route& route) {
  const uint32_t tags = executer_->Object().Get<Seeker>()->traversableTags;
  const CityPointNode* nearest = PathFinder::Current().Nearest(target_, {.tags = tags});
  if (!nearest || (!route.empty() && route.back().node == nearest)) return;
  executer_->AttachToNode(nearest->position);
  executer_->SetPosition(nearest->position);
  mover_.currentNode = nullptr;
  route = {{nearest->position, nearest}};
}

void RoadMoveTask::OnNewPathNode(const MaybeGraphNode& point) {
  if (!point.node) return;
  if (onNewPathNode) onNewPathNode(point);
  TurnTowards(mover_, *point.node);
}

void RoadMoveTask::OnTargetReached() {
  if (IsBetweenDuties()) mover_.OnPlaced(target_);
}

}  // namespace corvantis
