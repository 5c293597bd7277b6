#include "units/map/groundfollower.h"

#include "city/cityarea.h"
#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "map/paths/pathfinder.h"
#include "map/paths/pathfindingutils.h"
#include "map/paths/seeker.h"
#include "units/chase/chasetask.h"
#include "units/movement/roadmovetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

std::shared_ptr<MoveTask> GroundFollower::GetMoveTask(engine::Vector3 target, bool exact) {
  return std::make_shared<RoadMoveTask>(*this, target, exact);
}

std::shared_ptr<const Path> GroundFollower::GetMovePath(engine::Vector3 target) const {
  return Object().Get<Seeker>()->StartPath(GetTaskExecuter().AttachedToNode(), target);
}

engine::Vector3 GroundFollower::StopNear(engine::Vector3 target) const {
  const bool clamps = !IsOffRoad() && !Config::instance().devConfig.optimizationConfig->groundFollowerOptymalization;
  return clamps ? PathfindingUtils::ClampUnitTargetPoint(target) : target;
}

// Between duties it is put there, also on another island.
bool GroundFollower::CanReach(engine::Vector3 target) const {
  const PathFinder& paths = PathFinder::Current();
  const Seeker& seeker = *Object().Get<Seeker>();
  const engine::Vector3 stop = StopNear(target);
  const CityPointNode* street =
      GameManager::instance->gameMode == GameMode::MANAGEMENT
          ? paths.Nearest(stop, {.tags = seeker.traversableTags})
          : paths.NearestJoined(GetTaskExecuter().AttachedToNode(), stop, seeker, seeker.graphMask);
  return street && PathfindingUtils::IsCloseEnough(street->position, stop);
}

void GroundFollower::EnequeueChaseTask(SceneMovement& target) {
  TryEnqueueTask(std::make_shared<ChaseTask>(*this, target));
}

std::shared_ptr<District> GroundFollower::FindDistrict() const {
  return GameManager::instance->cityArea->GetDistrictForRoad(currentRoad);
}

}  // namespace corvantis
