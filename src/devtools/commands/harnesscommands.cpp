#include "calendar/timecontroller.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/harness/gameloops.h"
#include "devtools/harness/generatecitiestest.h"
#include "devtools/harness/incidentsolver.h"
#include "devtools/harness/taskstestscene.h"
#include "engine/files/file.h"
#include "engine/text/words.h"
#include "game/gamemanager.h"
#include "level/saves/gamesaves.h"
#include "map/records/builtincities.h"

namespace corvantis {
namespace {

void SpawnAndSolveVehicles(std::string incidentId, std::string vehicles) {
  IncidentSolver::Get().SpawnAndSolve(*IncidentSolver::ReadTestLine(incidentId + ";" + vehicles));
}

void TestSpawnAndSolve(std::string incidentId) {
  for (const auto& district : CommandedGame().cityArea->districts) district->poi->FillAllPoisForTest();
  TimeController::SetTimeSpeed4();
  IncidentSolver& solver = IncidentSolver::Get();
  solver.SetTest({{incidentId, SolverRun::OfEachService(3)}});
  solver.RunSpawn = true;
}

void RunSolverScenarios(std::string scenarioFile, std::string outFile, float waitTime) {
  RequireBetween(waitTime, 0, 100'000);
  auto tests = IncidentSolver::ReadTests(engine::ReadFile(scenarioFile));
  Require(!tests.empty(), "there is no test in " + scenarioFile);
  IncidentSolver& solver = IncidentSolver::Get();
  solver.OutFile = outFile, solver.WaitTime = waitTime;
  solver.SetTest(std::move(tests));
  solver.RunSpawn = true;
}

void LoadAndLeave(std::optional<std::filesystem::path> save, int times, float pause) {
  RequireBetween(times, 1, 10'000);
  RunAcrossScenes(LoadAndLeaveGame(*Require(save, "there is no such save"), times, pause));
}

void TestChangeScene(int times, float pause) {
  const bool isSaved = GameSaves::HasCampaignAutosave(BuiltinCities::FIRST);
  LoadAndLeave(
      isSaved ? std::optional(GameSaves::GetSavePath(GameSaves::GetAutoSaveName(BuiltinCities::FIRST))) : std::nullopt,
      times, pause);
}

void GenerateCities(int count) {
  RequireBetween(count, 1, GenerateCitiesTest::MOST_CITIES);
  RunAcrossScenes(GenerateCitiesTest::Generate(count));
}

}  // namespace

GameCommands HarnessCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"SpawnAndSolve incidentID", DEV, DUTY, "Puts it on the map with a police car at each scene, and times that.",
       [](std::string id) { SpawnAndSolveVehicles(id, "ve_polcar"); }},
      {"SpawnAndSolveVehicles incidentID vehicleIds", DEV, DUTY, "The same with these: ve_polcar;ve_medvan.",
       SpawnAndSolveVehicles},
      {"TestSpawnAndSolve incidentID", DEV, DUTY, "The same, fast, with three of each service, in any city.",
       TestSpawnAndSolve},
      {"RunSolverScenarios scenarioFile outFile waitTime", DEV, GAME,
       "One run for each line \"incident;vehicle;vehicle\", so many game seconds apart, into a table.",
       RunSolverScenarios},
      {"TasksTestScene", DEV, NOTHING, "A duty with one police bike and a runner; T sends the selected unit after it.",
       TasksTestScene::Open},
      {"ContinueGameAndGoToMenu repetitions pause", DEV, NOTHING, "Loads the last save and leaves it, again and again.",
       [](int more, float pause) {
         RequireBetween(more, 0, 9999), LoadAndLeave(GameSaves::GetLastSavePath(), more + 1, pause);
       }},
      {"TestChangeScene times pause", DEV, NOTHING, "The same with the first city's campaign.", TestChangeScene},
      {"GenerateCitiesTest count", DEV, NOTHING,
       "Starts games on random districts; a picture and a table's row of each.", GenerateCities},
  };
}

}  // namespace corvantis
