#include "units/map/airfollower.h"

#include "city/cityarea.h"
#include "core/math/vectors.h"
#include "game/gamemanager.h"
#include "map/paths/path.h"
#include "units/movement/airfollowtask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

void AirFollower::PlaceAt(engine::Vector3 position) { Unit::PlaceAt({position.x, ALTITUDE, position.z}); }

std::shared_ptr<MoveTask> AirFollower::GetMoveTask(engine::Vector3 target, bool) {
  return std::make_shared<AirFollowTask>(*this, [target] { return target; });
}

std::shared_ptr<const Path> AirFollower::GetMovePath(engine::Vector3 target) const {
  auto path = std::make_shared<Path>();
  path->vectorPath = {Position(), {target.x, ALTITUDE, target.z}};
  path->isDone = path->reachesTarget = true;
  return path;
}

std::shared_ptr<District> AirFollower::FindDistrict() const {
  return GameManager::instance->cityArea->GetDistrictForPoint(ToVector2WithoutY(Position()));
}

void AirFollower::CustomUpdate() {
  Unit::CustomUpdate();
  if (!GetTaskExecuter().HasAnyTask()) velocity = {};
}

}  // namespace corvantis
