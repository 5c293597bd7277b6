#include "devtools/harness/taskstestscene.h"

#include "calls/callwindow.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/harness/gameloops.h"
#include "engine/input/input.h"
#include "flow/gameflow.h"
#include "flow/start/customstart.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "units/chase/scenemovement.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr const char* RUNNER_INCIDENT = "rep_stolenlorry";

engine::Routine LoadTasksTest() {
  CustomStartData data = CustomStartData::StartWithoutChoosingCity();
  data.storyModule.clear();
  data.startingVehicles = {"ve_polbike"};
  StartGame(std::make_shared<CustomStart>(std::move(data)));
  co_await EnterLoadedGame();
  if (IsGameRunning()) TasksTestScene::Get();
}

}  // namespace

void TasksTestScene::Open() { RunAcrossScenes(LoadTasksTest()); }

void TasksTestScene::InitializeSingleton() {
  IncidentSpawner& spawner = *GameManager::instance->incidentSpawner;
  StartDuty();
  spawner.locked = true;
  if (const Incident* incident = spawner.SpawnIncident(RUNNER_INCIDENT); incident && incident->HasScenes())
    criminalObject_ = incident->scenes.front();
}

void TasksTestScene::Update() {
  const auto& selected = GameManager::instance->unitSelection->SelectedUnits();
  if (engine::Input::Current().WasKeyPressed('t') && !selected.empty() && criminalObject_ &&
      !criminalObject_->HasEnded())
    selected.front()->EnequeueChaseTask(*SceneMovement::Of(*criminalObject_));
}

}  // namespace corvantis
