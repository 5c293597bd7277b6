#include <gmock/gmock.h>

#include "level/economy/squads.h"
#include "level/story.h"
#include "staff/vehicleinstance.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/managedgame.h"

namespace corvantis {
namespace {

TEST(Objectives, AreToldOfForThreeSecondsWhenTheyEnd) {
  ManagedGame game(Screens::ALL);
  game.Level().dutyNumber = 1;  // the first has no notices
  const auto isTold = [&] { return game.Shows("mainText") && game.TextOf("mainText").starts_with("Objective"); };
  game.Level().storyModulesList = StoryModuleListData::FromXml(R"x(<data><storyModule id="m">
      <objective id="mission_new_squad" dutiesToComplete="2" possibleToFinishEarly="true"
                 progressCheckFunction="CheckUnitBoughtType(NONE)" goalDefinition="1"/>
    </storyModule></data>)x")
                                      ->storyModules;
  LevelDataHelper::ActivateStoryModule("m");
  game.Wait(10);
  EXPECT_FALSE(isTold());

  const auto squad = LevelDataHelper::CreateSquad();
  LevelDataHelper::Assign(std::make_shared<VehicleInstance>("ve_polcar"), squad, true);
  game.Wait(1);
  EXPECT_FALSE(isTold());
  game.Level().allObjectives.at(0)->CheckSuccess();
  game.Wait(1);
  EXPECT_TRUE(isTold());
  game.Wait(3);
  EXPECT_FALSE(isTold());
}

}  // namespace
}  // namespace corvantis
