#include "scenarios/actions/moveactions.h"

#include <algorithm>
#include <numeric>

#include "calls/callwindow.h"
#include "content/incidents/incidenttype.h"
#include "engine/base/chance.h"
#include "engine/scene/world.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "units/chase/scenemovement.h"
#include "units/movement/airflytask.h"
#include "units/movement/roadmovetask.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

using engine::Ref;
using engine::Vector3;

constexpr float REACHED_SQUARED = 0.1f;

struct PathWatch {
  float squaredDistance;
  SpawnIncidentOnPathEventAction::Callback callback;
};

engine::Routine WatchApproach(Ref<Scene> mover, Ref<Incident> placed, std::vector<PathWatch> watches) {
  const Vector3 place = placed->FirstScene()->Position();
  for (const PathWatch& watch : watches) {
    while (placed && (mover->Position() - place).SquaredLength() > watch.squaredDistance) co_await engine::NextFrame();
    if (placed && placed->HasScenes() && watch.callback) watch.callback(*placed);
  }
}

std::shared_ptr<MoveTask> DriveTo(SceneMovement& movement, Vector3 destination) {
  const auto drive = std::make_shared<RoadMoveTask>(movement, destination, false);
  drive->checkLastNodeDistance = false;
  return drive;
}

}  // namespace

engine::Routine MoveSceneEventAction::Execute() {
  if (useCallScene) mainIncident_.responseObject = GameManager::instance->callWindow->callIncident;
  Scene* scene = FindScene();
  if (!scene) co_return engine::LogWarning("MoveSceneEventAction failed, because given scene is empty");
  const Vector3 destination = Destination(*scene);
  SceneMovement& movement = SceneMovement::Mount(*scene);
  movement.flies = canFly;
  TaskExecuter& executer = movement.GetTaskExecuter();
  if (onFinish) executer.OnTaskIdle.Add(&movement, onFinish);
  if (isRunningAway) co_return movement.RunAway(destination, true);
  const auto move =
      canFly ? std::make_shared<AirFlyTask>(executer, destination, speed, timeFly) : DriveTo(movement, destination);
  move->drawLine = drawPath;
  executer.EnqueueTask(move);
}

Scene* MoveSceneEventAction::FindScene() const {
  const Incident* incident = mainIncident_.responseObject;
  return !incident ? nullptr : sceneId.empty() ? incident->FirstScene() : incident->FindScene(sceneId);
}

Vector3 MoveSceneEventAction::Destination(const Scene& scene) const {
  const Incident* target = moveToIncident ? moveToIncident->responseObject.Get() : nullptr;
  if (target && target->HasScenes()) return target->FirstScene()->Position();
  return moveTo ? *moveTo : SceneMovement::FarthestWayOut(scene.Position());
}

std::vector<int> SpawnIncidentOnPathEventAction::IndicesOnPath(int nodes, int parts) {
  std::vector<int> indices;
  const int step = std::max(nodes / std::max(parts, 1), 1);
  for (int i = step; i < nodes; i += step) indices.push_back(i + step > nodes ? i - step / 2 : i);
  return indices;
}

engine::Routine SpawnIncidentOnPathEventAction::Execute() {
  const Ref<Incident> incident = incidentWithPath_.responseObject;
  while (path_.empty()) {
    co_await engine::NextFrame();
    const SceneMovement* movement =
        incident && incident->HasScenes() ? SceneMovement::Of(*incident->FirstScene()) : nullptr;
    if (!movement || !movement->GetTaskExecuter().HasAnyTask()) co_return;
    if (const MoveTask* move = movement->GetTaskExecuter().move) path_ = move->RouteAhead();
  }
  if (incidentToSpawn_.Count() == 0) co_return;
  for (const int index : IndicesOnPath(static_cast<int>(path_.size()), parts_)) {
    const auto watch = Place(incidentToSpawn_.RandomElement()->id, index);
    while (!spawnAllIncidentAtStart && engine::World::Current().routines.Running(watch)) co_await engine::NextFrame();
  }
}

void SpawnIncidentOnPathEventAction::AddIncidentToPath(const std::string& incidentId) {
  const std::vector<int> occupied = IndicesOnPath(static_cast<int>(path_.size()), parts_);
  const int count = static_cast<int>(occupied.size());
  if (count < 3) return;
  const int before = engine::RandomRange(count / 2, count - 1);
  Place(incidentId, std::midpoint(occupied[before], occupied[before + 1]));
}

engine::Routines::Id SpawnIncidentOnPathEventAction::Place(const std::string& incidentId, int index) {
  Scene* mover = incidentWithPath_.responseObject ? incidentWithPath_.responseObject->FirstScene() : nullptr;
  Incident* placed =
      mover ? GameManager::instance->incidentSpawner->SpawnIncidentAt(incidentId, path_[index]) : nullptr;
  if (!placed || !placed->HasScenes()) return 0;
  incidentsOnPath_.push_back(placed);
  return mover->StartRoutine(
      WatchApproach(mover, placed, {{distanceToReachIncident, onIncidentClose}, {REACHED_SQUARED, onIncidentReached}}));
}

void SpawnIncidentOnPathEventAction::SolveAllIncidentsOnPath() const {
  for (const auto& incident : incidentsOnPath_)
    if (incident) incident->AutoSolve(ForceFinishType::SOLVE_ALL);
}

}  // namespace corvantis
