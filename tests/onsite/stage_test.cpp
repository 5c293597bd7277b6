#include <gtest/gtest.h>

#include "incidents/live/elements/incidentonsiteitem.h"
#include "onsite/items/onsitework.h"
#include "onsite/onsitelogic.h"
#include "onsite/stage/onsitebackground.h"
#include "onsite/stage/parking.h"

namespace corvantis {
namespace {

using engine::Vector3;

TEST(OnsiteParking, FillsFromTheMiddleAndOverflowsWithoutTakingASlot) {
  Parking parking;
  std::vector<Parking::Place> places;
  for (int i = 0; i < 11; ++i) places.push_back(parking.Take(4, 1.8f));
  EXPECT_EQ(places[0].start, Vector3(-16, 0, 0));
  EXPECT_EQ(places[0].stop, Vector3(-8, 0, 0));
  EXPECT_EQ(places[1].stop, Vector3(-8, 0, 3));
  EXPECT_EQ(places[4].stop, Vector3(-8, 0, -6));
  EXPECT_EQ(places[10].stop, Vector3(-12, 0, -3));

  parking.Free(places[10]);
  EXPECT_FALSE(parking.Take(4, 1.8f).slot);
  parking.Free(places[7]);
  parking.Free(places[2]);
  EXPECT_EQ(parking.Take(4, 1.8f).slot, 2);
}

TEST(OnsiteBackground, WalksLeadThroughTheDoorwaysBetweenTheirEnds) {
  OnsiteBackground house;
  house.doorWays = {{"", -2, 1}, {"", 3, -1}};
  std::vector<Vector3> path = {{-6, 0, 0}, {-4, 0, 1}, {0, 0, 1}, {1, 0, -1}, {5, 0, -1}, {6, 0, 0}};
  EXPECT_EQ(house.GetPathTo(path.front(), path.back()), path);
  std::ranges::reverse(path);
  EXPECT_EQ(house.GetPathTo(path.front(), path.back()), path);
  house.doorWays[1].x = -1;
  path = {{-3, 0, 0}, {-3, 0, 1}, {-1.5f, 0, 1}, {-1.5f, 0, -1}, {0, 0, -1}, {0, 0, 0}};
  EXPECT_EQ(house.GetPathTo(path.front(), path.back()), path) << "nobody turns back for a doorway";
  house.doorWays[1].x = 3;
  EXPECT_TRUE(house.SameArea({-1, 0, 0}, {2, 0, 5}));
  EXPECT_FALSE(house.SameArea({4, 0, 0}, {2, 0, 0}));
}

TEST(OnsiteBackground, ItemsLieWhereTheyAskTo) {
  OnsiteBackground place;
  place.spawnAreas = {{"right", 5, 0, 2, 2}, {"left", -5, 3, 2, 2}};
  IncidentOnsiteItem item;
  item.spawnArea = "left";
  for (int i = 0; i < 20; ++i) EXPECT_LT(engine::Distance(place.GetSpawnCoordinates(item), {-5, 0, 3}), 1.42f);
  item.xPos = 1, item.yPos = 2;
  EXPECT_EQ(place.GetSpawnCoordinates(item), Vector3(1, 0, 2));
}

TEST(OnsiteLogic, ItemsAreMadeBeforeTheirBlockersEvenInARing) {
  using Ids = std::vector<std::string>;
  const auto sorted = [](const Ids& blockersOfA, const Ids& blockersOfB) {
    std::vector<std::shared_ptr<IncidentOnsiteItem>> items;
    for (const char* id : {"a", "b", "c"}) items.emplace_back(std::make_shared<IncidentOnsiteItem>())->id = id;
    items[0]->blockedBy = blockersOfA;
    items[1]->blockedBy = blockersOfB;
    std::string order;
    for (const auto& [item, depth] : OnsiteLogic::SortItems(items)) order += item->id + std::to_string(depth) + " ";
    return order;
  };
  EXPECT_EQ(sorted({"B"}, {}), "c0 a1 b0 ");
  EXPECT_EQ(sorted({"b"}, {"c"}), "a2 b1 c0 ");
  EXPECT_EQ(sorted({"B"}, {"a", "unknown"}), "c0 a11 b11 ");
}

TEST(OnsiteWork, WorkThatGrowsMovesItsStart) {
  OnsiteWork work(WorkType::TECH, 200);
  work.UpdateProgress(50);
  EXPECT_FLOAT_EQ(work.Progress(), 0.75f);
  work.UpdateProgress(250);
  work.UpdateProgress(125);
  EXPECT_FLOAT_EQ(work.Progress(), 0.5f);
  EXPECT_EQ(OnsiteWork(WorkType::TECH, 0).Progress(), 0);
}

}  // namespace
}  // namespace corvantis
