#include "units/orders/gotothesceneandwaittask.h"

#include <algorithm>

#include "catalogue/objecttype.h"
#include "incidents/map/scene.h"
#include "units/chase/scenemovement.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/orders/solvescenetask.h"
#include "units/orders/unitsonway.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float GATHERED_DISTANCE_SQUARED = 0.1f;

}  // namespace

GoToTheSceneAndWaitTask::GoToTheSceneAndWaitTask(Scene& target, Unit& unit, std::string dispatcherName)
    : scene(&target), unit_(unit), dispatcherName_(std::move(dispatcherName)) {}

std::optional<engine::Vector3> GoToTheSceneAndWaitTask::GetDestination() const {
  return scene ? std::optional(scene->Position()) : std::nullopt;
}

bool GoToTheSceneAndWaitTask::CheckExecutionConditions() { return scene && !scene->HasEnded(); }

engine::Routine GoToTheSceneAndWaitTask::Execute() {
  unit_.sirenOn = true;
  if (!SceneMovement::IsOnMove(*scene)) co_await Gather();
  LeaveUnitsOnWay(scene, unit_);
  co_await Subtask(std::make_shared<SolveSceneTask>(unit_, scene, true, dispatcherName_));
}

engine::Routine GoToTheSceneAndWaitTask::Gather() {
  JoinUnitsOnWay(*scene, unit_);
  const auto move = move_ = unit_.GetMoveTask(scene->Position(), false);
  unit_.SetStatus(UnitStatusType::GOING_TO_INCIDENT);
  co_await move->Execute();
  move_ = nullptr;
  while (IsPoliceStillComing()) co_await engine::NextFrame();
}

// Those who have stopped to wait, as this one has, are as near as they get.
bool GoToTheSceneAndWaitTask::IsPoliceStillComing() const {
  return std::ranges::any_of(scene->unitsOnWay, [&](const Unit* other) {
    return other && other->SquadType() == ObjectType::POLICE && other->GetTaskExecuter().move &&
           (other->Position() - scene->Position()).SquaredLength() > GATHERED_DISTANCE_SQUARED;
  });
}

void GoToTheSceneAndWaitTask::TaskEnded() {
  if (const auto move = std::exchange(move_, nullptr)) move->Abort();
  LeaveUnitsOnWay(scene, unit_);
}

void GoToTheSceneAndWaitTask::Abort() { TaskEnded(); }

}  // namespace corvantis
