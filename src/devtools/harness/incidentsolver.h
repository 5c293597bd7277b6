#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "devtools/harness/solverrun.h"
#include "devtools/ondemand.h"

namespace corvantis {

struct IncidentSolverScenario {
  std::string incidentId;
  std::vector<std::string> squads;  // vehicle types; each scene gets all of them
};

// Measures how given squads cope with given incidents, in the running duty.
class IncidentSolver final : public OnDemand<IncidentSolver> {
 public:
  // "incident;vehicle;vehicle"; none for an empty line.
  static std::optional<IncidentSolverScenario> ReadTestLine(std::string_view line);
  static std::vector<IncidentSolverScenario> ReadTests(std::string_view text);

  std::filesystem::path OutFile;  // gets a row for each run; empty: they are only logged
  float WaitTime = 30;            // game seconds between two tests

  bool RunSpawn = false;  // whether they go out

  // They go out one after the other while there is a duty, without waiting for each other.
  void SetTest(std::vector<IncidentSolverScenario> tests);
  void SpawnAndSolve(IncidentSolverScenario test) { StartRoutine(Solve(std::move(test))); }

 private:
  void Update() override;
  engine::Routine Solve(IncidentSolverScenario test);
  void Report(const std::string& incidentId, bool solved, const SolverRun& run) const;

  std::vector<IncidentSolverScenario> tests_;
  size_t idx_ = 0;
  float timeToNextIncident_ = 0;
};

}  // namespace corvantis
