// How often each type of incident comes in a career.
#include <benchmark/benchmark.h>

#include <iostream>

#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/incidentinstance.h"
#include "support/dutygame.h"

namespace corvantis {
namespace {

// A quarter of the duties at each stage, with their own weather, days and nights.
void IncidentTypesIn100Duties(benchmark::State& state) {
  constexpr int DUTIES = 100, INCIDENTS_A_DUTY = 18;
  DutyGame game("aachen");
  std::map<std::string, int> counts;
  for (const std::string& id : game.Game().incidentTypes->GetIncidentTypeIds()) counts[id] = 0;
  for (int duty = 0; [[maybe_unused]] auto _ : state) {
    game.Level().stage = 1 + 4 * duty++ / DUTIES;
    game.StartQuietDuty();
    for (int i = 0; i < INCIDENTS_A_DUTY; ++i) {
      TimeController::SetTimeSinceDutyStart(TimeController::DutyTime() * i / INCIDENTS_A_DUTY);
      game.Frames(1);
      if (const auto incident = game.Game().incidentsGenerator->NewRandomIncident()) ++counts[incident->type->id];
    }
    game.Game().EndDuty(false);
    game.Game().StartInManagementDeployment(false);
  }
  for (const auto& [id, count] : counts) std::cout << id << ' ' << count << '\n';
}
BENCHMARK(IncidentTypesIn100Duties)->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace corvantis
