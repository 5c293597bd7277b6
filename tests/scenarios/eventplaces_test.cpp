/*
 * Checks how an event's place is chosen from its parameters, and that an event is refused when
 * none of its cells can be used.
 */
#include "scenarios/events/eventplaces.h"

#include <gmock/gmock.h>

#include "city/location.h"
#include "support/eventgame.h"

namespace corvantis {
namespace {

struct PlacesOfEvents : testing::Test, EventGame {};

TEST_F(PlacesOfEvents, TheFirstCellOnTheMapIsChosenAndWithoutCellsAPlaceOfTheCity) {
  const auto road = EventPlaces::Choose({{"firstConversationElement", "1"}});
  ASSERT_TRUE(road && road->road);
  // Two useless cells come first, one off the map and one with a coordinate of 1e30. The third
  // must win, to within one cell.
  const auto chosen = EventPlaces::Choose({CellOffTheMap(), {"cell", "", 1e30f, -4}, CellAt(road->position)});
  EXPECT_LT(Distance(chosen->position, road->position), EventPlaces::CellSize());
}

TEST_F(PlacesOfEvents, AnEventWhoseCellsAreAllOffTheMapDoesNotStart) {
  EXPECT_FALSE(StartEvent("campaign_story1", {}, {CellOffTheMap()}));
  EXPECT_TRUE(StartEvent("campaign_story1", {}, {{"call_pre", "c_cellar_stairs"}}));
  const auto call = TalkThrough();
  EXPECT_TRUE(WasSaid(*call, "1"));
  EndDuty();
  EXPECT_THAT(errors, testing::IsEmpty());
}

}  // namespace
}  // namespace corvantis
