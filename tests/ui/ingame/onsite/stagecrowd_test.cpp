#include "ui/ingame/onsite/stagecrowd.h"

#include <gtest/gtest.h>

#include "onsite/people/teammemberobject.h"
#include "onsite/stage/onsitebackground.h"
#include "support/onsitegame.h"

namespace corvantis {
namespace {

TEST(StageCrowd, ShowsPeopleApartAndInAWreckOnlyWhoseSeatIsThere) {
  OnsiteGame game;
  game.Watch(game.SpawnScene(R"(<scene id="s" background="Crash">
      <injured id="driver" properties="xPos = 1; yPos = 0.5"/><injured id="two" properties="xPos = 1; yPos = -0.4"/>
      <techWork id="door" properties="workAmount = 9000; xPos = 0.4; yPos = 0.8"/></scene>)"));
  game.Send("re_engine");
  game.PlayUntil([&] { return game.Item("door").WorkingMembers().size() == 4; });
  game.Wait(5);

  constexpr float SIZE = 1;
  std::vector<StageProp> props = game.stage->background.props;
  std::erase_if(props, [](const StageProp& prop) { return !prop.shown; });
  StageCrowd crowd;
  crowd.Arrange(*game.stage, props, SIZE);
  std::vector<engine::Vector3> places = {crowd.PlaceOf(game.Item("driver")), crowd.PlaceOf(game.Item("two"))};
  for (const TeamMemberObject* member : game.stage->teamMembers) places.push_back(crowd.PlaceOf(*member));
  ASSERT_EQ(places.size(), 6u);
  const engine::Vector3 wreck = {1, 0, 0.5f};
  for (size_t i = 0; i < places.size(); ++i) {
    EXPECT_EQ(engine::Distance(places[i], wreck) > 0.7f, i > 0) << i;
    for (size_t j = 0; j < i; ++j) EXPECT_GT(engine::Distance(places[i], places[j]), 0.95f * SIZE) << i << " and " << j;
  }
  EXPECT_EQ(crowd.PlaceOf(game.Item("door")), game.Item("door").Position());
}

TEST(StageCrowd, WhoWaitsAtAShutDoorStaysOutside) {
  OnsiteGame game;
  game.Watch(game.SpawnScene(R"(<scene id="s" background="Home">
      <techWork id="door" properties="workAmount = 9000; xPos = -4.2; yPos = -1.45"/></scene>)"));
  game.Send("re_engine");
  game.PlayUntil([&] { return game.Item("door").WorkingMembers().size() == 4; });

  StageCrowd crowd;
  crowd.Arrange(*game.stage, {}, 1.5f);
  ASSERT_EQ(game.stage->teamMembers.size(), 4u);
  for (const TeamMemberObject* member : game.stage->teamMembers)
    EXPECT_LT(crowd.PlaceOf(*member).x, game.stage->background.doorWays.front().x);
}

TEST(StageCrowd, OnlyWhoWorksOnARoofIsShownThere) {
  for (const bool isRoof : {false, true}) {
    OnsiteGame game;
    game.Watch(
        game.SpawnScene("<scene id=\"s\" background=\"Yard\"><techWork id=\"work\" properties=\"workAmount = 9000; " +
                        std::string(isRoof ? "xPos = 3; yPos = 5.5" : "xPos = 3; yPos = 3.8") + "\"/></scene>"));
    game.Send("re_engine");
    game.PlayUntil([&] { return game.Item("work").WorkingMembers().size() == 4; });
    game.Wait(5);

    StageCrowd crowd;
    crowd.Arrange(*game.stage, {}, 1);
    const bool isAnyOnTheRoof = std::ranges::any_of(game.stage->teamMembers, [&](const TeamMemberObject* member) {
      return crowd.PlaceOf(*member).z > *game.stage->background.roofEdge;
    });
    EXPECT_EQ(isAnyOnTheRoof, isRoof);
  }
}

}  // namespace
}  // namespace corvantis
