#include <gmock/gmock.h>

#include "map/records/builtincities.h"
#include "support/onsitegame.h"

namespace corvantis {
namespace {

struct OnsiteIncidents : testing::TestWithParam<const char*>, OnsiteGame {
  OnsiteIncidents() : OnsiteGame(Screens::NONE, 1, {1600, 900}, GetParam()) { TimeController::SetDutyTime(1e7); }

  bool EndsWhenAllServicesCome(Scene& next) {
    Watch(next);
    std::vector<std::shared_ptr<Squad>> squads;
    for (const char* squad : {"re_swat", "re_riot", "re_engine", "re_transport", "re_transport", "re_transport"})
      squads.push_back(Send(squad));
    const float deadline = TimeController::TimeSinceDutyStart() + 4000;
    PlayUntil([&] { return data->HasEnded() || TimeController::TimeSinceDutyStart() > deadline; });
    for (const auto& squad : squads) Game().squadSpawner->RemoveSquad(squad);
    return data->HasEnded();
  }
  static Scene* OpenScene() {
    const auto open = std::ranges::find(Game().sceneList, false, &Scene::HasEnded);
    return open == Game().sceneList.end() ? nullptr : open->Get();
  }
};

// Whatever ring of blockers, reserved items or fights an incident has, enough squads must get to its end.
TEST_P(OnsiteIncidents, EveryShippedSceneEndsWhenAllServicesCome) {
  std::vector<std::string> withoutPlace;
  for (const std::string& id : Game().incidentTypes->GetIncidentTypeIds()) {
    if (!id.starts_with("rep_")) continue;
    const Incident* incident = Game().incidentSpawner->SpawnIncident(id);
    if (!incident) withoutPlace.push_back(id);
    const bool endsByItself = incident && (incident->incidentInstance->type->isScenario || incident->IsBigFire());
    while (Scene* next = endsByItself ? nullptr : OpenScene()) ASSERT_TRUE(EndsWhenAllServicesCome(*next)) << id;
    Game().FinishAllIncidents(ForceFinishType::SOLVE_ALL);
  }
  EXPECT_LT(withoutPlace.size(), 6u) << testing::PrintToString(withoutPlace);  // not every town has an airport
  EXPECT_THAT(errors, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(CampaignCities, OnsiteIncidents, testing::ValuesIn(BuiltinCities::CAMPAIGN),
                         [](const auto& city) { return city.param; });

}  // namespace
}  // namespace corvantis
