#include <gmock/gmock.h>

#include "city/citytilemap.h"
#include "core/geo/metricunits.h"
#include "incidents/live/incidentscene.h"
#include "map/roads/roadgraph.h"
#include "map/roads/trafficcongestionupdater.h"
#include "simulation/traffic/roadblockjamcontroller.h"
#include "support/unitgame.h"

namespace corvantis {
namespace {

using TrafficCongestionUpdater::CarsOn;

// A street with a junction every 100 m, in both directions. Traffic on `ahead[i]` comes from `ahead[i + 1]`.
struct JammedStreet : testing::Test {
  JammedStreet() {
    for (int i = 0; i < 5; ++i) {
      Link(ahead[i], junctions[i + 1], junctions[i]);
      Link(back[i], junctions[i], junctions[i + 1]);
    }
  }
  static void Link(NavConnection& road, NavNode& from, NavNode& to) {
    road.from = &from;
    road.to = &to;
    road.lengthM = 100;
    road.congestion = {0};
    road.roadCapacity = TrafficCongestionUpdater::RoadCapacityLimit(road);
    to.ingress.push_back(&road);
  }
  void ExpectCars(std::vector<float> expected) const {
    std::vector<float> cars;
    for (const NavConnection& road : ahead) cars.push_back(CarsOn(road));
    EXPECT_THAT(cars, testing::Pointwise(testing::FloatNear(1e-4f), expected));
  }

  NavNode junctions[6];
  NavConnection ahead[5], back[5];
};

TEST_F(JammedStreet, TreeEndsAtItsLengthAndAtRoadsWithoutTraffic) {
  EXPECT_EQ(JamTree(ahead[0], 1100).Nodes().size(), 5u);
  EXPECT_EQ(JamTree(ahead[0], 250).Nodes().size(), 3u);
  EXPECT_EQ(JamTree(ahead[0], 100).Nodes().size(), 1u);
  EXPECT_EQ(JamTree(ahead[0], 1100, 0.5f).Nodes().size(), 3u);
  EXPECT_TRUE(JamTree(ahead[0], 1100, 0).Nodes().empty());
  junctions[4].offroad = true;
  EXPECT_EQ(JamTree(ahead[0], 1100).Nodes().size(), 3u);
  ahead[2].ignoreForTraffic = true;
  EXPECT_EQ(JamTree(ahead[0], 1100).Nodes().size(), 2u);
}

TEST_F(JammedStreet, FillsAndEmptiesFromTheBlockadeOn) {
  JamTree jam(ahead[0], 1100);
  jam.Grow(5);
  ExpectCars({5, 0, 0, 0, 0});
  jam.Grow(5);
  ExpectCars({7.5f, 5, 0, 0, 0});
  jam.Release(4);
  ExpectCars({3.5f, 5, 0, 0, 0});
  jam.Release(4);
  ExpectCars({0, 1, 0, 0, 0});
  EXPECT_FALSE(jam.IsEmpty());
  jam.Release(4);
  EXPECT_TRUE(jam.IsEmpty());
}

TEST_F(JammedStreet, OverlappingJamsTakeOnlyTheirOwnCarsAway) {
  JamTree first(ahead[0], 1100), second(ahead[1], 1100);
  first.Grow(5);
  first.Grow(5);
  second.Grow(3);
  first.Release(100);
  ExpectCars({0, 2.5f, 3, 0, 0});
  second.Release(100);
  for (const NavConnection& road : ahead) EXPECT_EQ(CarsOn(road), 0);
}

TEST_F(JammedStreet, SlowsFromThreeEighthsOfTheCapacity) {
  const auto kmh = [&](float wanted, bool siren) {
    return MetricUnits::ToNormalKmH(
        TrafficCongestionUpdater::ClampSpeedWithTraffic(ahead[0], MetricUnits::KmH(wanted), siren));
  };
  ahead[0].congestion = {2.8f};
  EXPECT_NEAR(kmh(90, false), 90, 0.01);
  ahead[0].congestion = {2.82f};
  EXPECT_NEAR(kmh(90, false), 20, 0.01);
  EXPECT_NEAR(kmh(90, true), 30, 0.01);
  EXPECT_NEAR(kmh(10, true), 10, 0.01);
}

struct CityJams : testing::Test {
  CityJams() { game.StartQuietDuty(); }
  Scene& JamARoad() {
    Scene& scene = game.SpawnScene(R"(<scene properties="roadBlock = 1; timeToReact = 9000">
                                        <techWork id="w" properties="workAmount = 10"/></scene>)");
    game.PlayUntil([&] { return TrafficCongestionUpdater::IsFull(*scene.incidentScene->location->road); });
    return scene;
  }
  static bool AreRoadsEmpty() {
    return std::ranges::all_of(UnitGame::Game().cityTileMap->roadGraph->GetNavConnections(),
                               [](const NavConnection& road) { return CarsOn(road) == 0; });
  }

  UnitGame game;
  RoadblockJamController& jams = *game.Game().roadblockJamController;
};

TEST_F(CityJams, SlowUnitsAndAreGoneSomeTimeAfterTheirCause) {
  Scene& scene = JamARoad();
  Unit& unit = game.AddUnit("ve_firetruck");
  const auto topSpeedOn = [&](const NavConnection* road) {
    unit.currentRoad = road;
    unit.GetTaskExecuter().speed = 1000;
    return unit.EffectiveSpeed(), unit.GetTaskExecuter().speed;
  };
  EXPECT_LT(topSpeedOn(scene.incidentScene->location->road.get()), topSpeedOn(nullptr) * 0.6f);

  scene.incidentScene->Ignore();
  EXPECT_FALSE(AreRoadsEmpty());
  game.PlayUntil([&] { return jams.JamCount() == 0; });
  EXPECT_TRUE(game.IsOnDuty());
  EXPECT_TRUE(AreRoadsEmpty());
}

TEST_F(CityJams, EndWithTheDutyOrGoOnClearing) {
  JamARoad().incidentScene->Ignore();
  JamARoad();
  game.Game().EndDuty(false);
  EXPECT_EQ(jams.JamCount(), 1u);
  game.PlayUntil([&] { return jams.JamCount() == 0; });
  EXPECT_TRUE(AreRoadsEmpty());
}

}  // namespace
}  // namespace corvantis
