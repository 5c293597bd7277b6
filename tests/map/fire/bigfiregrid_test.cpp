#include "map/fire/bigfiregrid.h"

#include <gtest/gtest.h>

#include "map/data/minigriddata.h"
#include "map/paths/pathgraph.h"

namespace corvantis {
namespace {

// Woods with a junction in every cell.
struct Woods {
  static constexpr int SIDE = 41;
  static constexpr engine::Vector2Int MIDDLE{20, 20};

  static std::shared_ptr<PathGraph> Roads() {
    std::vector<engine::Vector3> junctions;
    std::vector<PathGraph::Road> roads;
    for (int i = 0; i < SIDE * SIDE; ++i) {
      junctions.push_back({i % SIDE + 0.5f, 0, -(i / SIDE + 0.5f)});
      if (i > 0) roads.push_back({i - 1, i, {}, 1, 1});
    }
    return std::make_shared<PathGraph>(junctions, roads);
  }
  static MinigridData Data(double fuel, double energy) {
    const auto all = [](double value) { return std::vector(SIDE, std::vector(SIDE, value)); };
    return {1, all(fuel), all(energy), {}};
  }
  explicit Woods(double fuel = 200, double energy = 400) : grid(Data(fuel, energy), 1, roads) {}

  ptrdiff_t ClosedRoads() const { return std::ranges::count(roads->Nodes(), false, &CityPointNode::walkable); }

  std::shared_ptr<PathGraph> roads = Roads();
  BigFireGrid grid;
};

TEST(BigFireGridTest, AFireLeftAloneDiesWithinADutyAndOpensItsRoads) {
  for (const auto& [fuel, energy] : {std::pair{200, 400}, {50, 400}, {60, 1000}, {160, 1000}, {30, 500}})
    for (const double step : {1.0, 1.7}) {
      Woods woods(0, energy);
      for (int i = 0; i < 25; ++i) woods.grid.AddFuel({18 + i % 5, 18 + i / 5}, fuel);  // half a square kilometre
      woods.grid.Ignite(Woods::MIDDLE, 10);
      double seconds = 0;
      for (; !woods.grid.BurningTiles().empty() && seconds < 9000; seconds += step) {
        ASSERT_EQ(woods.ClosedRoads(), std::ssize(woods.grid.BurningTiles()));
        woods.grid.UpdateFire(step, {.windSpeed = 4});
      }
      EXPECT_LT(seconds, 2400) << fuel;
      EXPECT_EQ(woods.ClosedRoads(), 0);
    }
}

TEST(BigFireGridTest, WindDrivesTheHeatAndRainHoldsItBack) {
  const auto heatEastAndWest = [](FireWeather weather) {
    Woods woods;
    woods.grid.Ignite(Woods::MIDDLE, 1000);
    woods.grid.UpdateFire(1, weather);
    return std::pair{400 - woods.grid[{21, 20}].initEnergy, 400 - woods.grid[{19, 20}].initEnergy};
  };
  const auto [east, west] = heatEastAndWest({.windSpeed = 10, .windDir = 90});
  EXPECT_NEAR(east, 50 * 1.705, 0.1);
  EXPECT_NEAR(west, 50 * 0.295, 0.1);
  EXPECT_LT(heatEastAndWest({.precipitation = 5}).first, 25);
}

TEST(BigFireGridTest, ALongStepGivesAwayNoMoreThanTheCellHas) {
  Woods woods(200, 1e6);
  woods.grid.Ignite(Woods::MIDDLE, 1000);
  woods.grid.UpdateFire(30, {});
  EXPECT_NEAR(woods.grid[Woods::MIDDLE + BigFireGrid::SIDES[0]].initEnergy, 1e6 - 250, 0.01);
  EXPECT_GT(woods.grid[Woods::MIDDLE].fire, 0);
}

TEST(BigFireGridTest, LightingABurningCellKeepsItsFireAndListsItOnce) {
  Woods woods;
  woods.grid.Ignite(Woods::MIDDLE, 500);
  woods.grid.Ignite(Woods::MIDDLE, 10);
  EXPECT_EQ(woods.grid.BurningTiles().size(), 1u);
  EXPECT_EQ(woods.grid[Woods::MIDDLE].fire, 500);
  EXPECT_EQ(woods.grid.CountReachableCells(Woods::MIDDLE), 221);
}

TEST(BigFireGridTest, KnowsTheCellOfAPointOnTheMapAndWhetherThereIsWater) {
  Woods woods;
  const engine::Vector3 middle = woods.grid.CenterOf(Woods::MIDDLE);
  EXPECT_EQ(woods.grid.VectorToGridIndex({middle.x, middle.z}), Woods::MIDDLE);
  EXPECT_FALSE(woods.grid.HasWaterCell());
  woods.grid.MarkWater(Woods::MIDDLE);
  EXPECT_TRUE(woods.grid.HasWaterCell());
}

TEST(BigFireGridTest, StreetsAndBuildingsAtItsEdgeAreToldOfOnce) {
  Woods woods(0, 0);
  woods.grid.AddFuel(Woods::MIDDLE, 200);
  woods.grid.AddFuel({21, 20}, 200);
  woods.grid.IncreaseInitEnergy({21, 20}, 1e6);
  woods.grid.MarkBuilding(woods.grid.CenterOf({23, 20}));
  engine::Subscriber listener;
  int streets = 0, buildings = 0;
  woods.grid.StreetScorched.Add(&listener, [&](engine::Vector2Int) { ++streets; });
  woods.grid.BuildingThreatened.Add(&listener, [&](engine::Vector2Int) { ++buildings; });
  woods.grid.Ignite(Woods::MIDDLE, 1000);
  for (int i = 0; i < 5; ++i) woods.grid.UpdateFire(1, {});
  EXPECT_EQ(streets, 3);
  EXPECT_EQ(buildings, 1);
}

}  // namespace
}  // namespace corvantis
