#include <gtest/gtest.h>

#include "onsite/stage/squadobject.h"
#include "support/onsitegame.h"

namespace corvantis {
namespace {

// Whatever ring of blockers, reserved items or fights an incident has, enough squads must get to its end.
TEST(OnsiteIncidents, EveryShippedSceneEndsWhenAllServicesCome) {
  OnsiteGame game;
  TimeController::SetDutyTime(1e6);
  int played = 0;
  for (const std::string& id : OnsiteGame::Game().incidentTypes->GetIncidentTypeIds()) {
    const auto incident = id.starts_with("rep_") ? OnsiteGame::Game().incidentSpawner->SpawnIncident(id) : nullptr;
    if (!incident || !incident->HasScenes()) continue;
    game.Watch(*incident->scenes.front());
    std::vector<std::shared_ptr<Squad>> squads;
    for (const char* squad : {"re_swat", "re_riot", "re_engine", "re_transport", "re_transport", "re_transport"})
      squads.push_back(game.Send(squad));
    const float deadline = TimeController::TimeSinceDutyStart() + 4000;
    game.PlayUntil([&] { return game.data->HasEnded() || TimeController::TimeSinceDutyStart() > deadline; });
    EXPECT_TRUE(game.data->HasEnded()) << id;
    OnsiteGame::Game().FinishAllIncidents(ForceFinishType::SOLVE_ALL);
    for (const auto& squad : squads) OnsiteGame::Game().squadSpawner->RemoveSquad(squad);
    ++played;
  }
  EXPECT_GT(played, 70);
  EXPECT_EQ(game.errors, std::vector<std::string>());
}

}  // namespace
}  // namespace corvantis
