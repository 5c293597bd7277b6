#include "devtools/autoplay/repetition.h"

#include <gtest/gtest.h>

#include "incidents/live/incidentscene.h"
#include "support/dutygame.h"

namespace corvantis {
namespace {

// New incidents take the memory of those that are gone.
TEST(RepetitionPlay, EachIncidentCountsThatComesWhileAnotherOfItsTypeIsOpen) {
  DutyGame game;
  game.StartQuietDuty();
  Repetition repetition;
  for (int twins = 1; twins <= 5; ++twins) {
    const std::array pair = {&game.Spawn("rep_binfire"), &game.Spawn("rep_binfire")};
    repetition.Look(game.Game().incidentList);
    EXPECT_EQ(repetition.Twins(), twins);
    for (Incident* incident : pair) incident->scenes.at(0)->incidentScene->Solve();
    game.PlayUntil([&] { return game.Game().incidentList.empty(); });
  }
}

}  // namespace
}  // namespace corvantis
