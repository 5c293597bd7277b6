/*
 * Sends incidents from a list into the running duty and records how the squads named with them
 * fare. Update counts down in game time and starts a routine for the next test; the routine spawns
 * the incident, sends the squads to its scenes, waits for the end and reports. Routines may
 * overlap, so each has its own SolverRun, while the list, the index and the countdown belong to
 * the solver.
 */
#include "devtools/harness/incidentsolver.h"

#include <fstream>
#include <ranges>

#include "calendar/timecontroller.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "engine/text/words.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"

namespace corvantis {
namespace {

constexpr float FIRST_TEST_AFTER = 2;  // game seconds

}  // namespace

std::optional<IncidentSolverScenario> IncidentSolver::ReadTestLine(std::string_view line) {
  if (line.empty()) return {};
  std::vector<std::string> fields;
  // "fire;truck;truck" gives the incident "fire" and two squads of "truck". A line that isn't
  // empty has at least one field, so front() is valid, and without a semicolon the list of squads
  // is empty.
  for (const auto field : std::views::split(line, ';')) fields.emplace_back(field.begin(), field.end());
  return IncidentSolverScenario{fields.front(), {fields.begin() + 1, fields.end()}};
}

std::vector<IncidentSolverScenario> IncidentSolver::ReadTests(std::string_view text) {
  std::vector<IncidentSolverScenario> tests;
  for (const std::string_view line : engine::SplitWords(text, "\r\n"))
    if (auto test = ReadTestLine(line)) tests.push_back(std::move(*test));
  return tests;
}

void IncidentSolver::SetTest(std::vector<IncidentSolverScenario> tests) {
  tests_ = std::move(tests);
  // Update stops only where the index equals the size, so an index left over from a longer list
  // would run past the end of a shorter one.
  idx_ = 0;
  timeToNextIncident_ = FIRST_TEST_AFTER;
}

void IncidentSolver::Update() {
  // Off duty, with RunSpawn unset or at the end of the list, the countdown stands still and
  // resumes from the same value.
  if (!GameManager::instance->IsOnDuty() || !RunSpawn || idx_ == tests_.size()) return;
  timeToNextIncident_ -= TimeController::GameTimeDelta();
  if (timeToNextIncident_ >= 0) return;
  // Set afresh, not added to the remainder, so the time by which a frame overshot isn't made up.
  timeToNextIncident_ = WaitTime;
  SpawnAndSolve(tests_[idx_++]);
}

engine::Routine IncidentSolver::Solve(IncidentSolverScenario test) {
  const engine::Ref<Incident> incident = GameManager::instance->incidentSpawner->SpawnIncident(test.incidentId);
  // An incident that couldn't be spawned is skipped without a report or a row.
  if (!incident) co_return;
  engine::Subscriber listener;
  bool solved = false;
  incident->OnSolve.Add(&listener, [&](Incident&) { solved = true; });
  SolverRun run;
  // Goes through a copy, so the loop holds even if sending squads changes the incident's list of
  // scenes.
  for (Scene* scene : std::vector(incident->scenes)) run.Send(*scene, test.squads);
  // The incident may vanish while it is awaited, which counts as over too; solved then keeps what
  // was last heard.
  const auto isOver = [&] { return !incident || incident->HasEnded(); };
  co_await run.Await(isOver, incident, true);
  // The report reads the squads from the run, so it comes before they are removed.
  Report(test.incidentId, solved, run);
  run.RemoveAllSquads();
}

void IncidentSolver::Report(const std::string& incidentId, bool solved, const SolverRun& run) const {
  const char* status = solved ? "solved" : "failed";
  engine::Log(
      engine::Format("Incident {0} {1} in {2:0.0} by {3}", incidentId, status, run.Elapsed(), run.SquadNames()));
  if (!solved) engine::LogError("Unable to solve incident, or collective incident opinionEffect < 0");
  if (OutFile.empty()) return;
  // Opened for appending, so earlier rows stay, and overlapping tests are listed in the order in
  // which they end.
  std::ofstream table(OutFile, std::ios::app);
  table << engine::Format("{0};{1};{2};{3}\n", status, incidentId, run.Elapsed(), run.Cells()) << std::flush;
  // Checked after the flush, so it covers a file that couldn't be opened as well as a failed
  // write.
  if (!table) engine::LogError(OutFile.string() + " can't be written");
}

}  // namespace corvantis
