/*
 * Checks how neighbouring tiles are merged into one city. MakeTile gives each tile a position and
 * a grid whose values tell which tile they came from, and the other helpers add roads and places
 * to it. The tests then look at two separate results of a merge: the list of shapes, where doubles
 * at tile borders must go, and the joined grid, which is dropped wholly or in part when the pieces
 * don't fit.
 */
#include "map/data/citydataparser.h"

#include <gtest/gtest.h>

#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "support/logrecord.h"

using namespace corvantis;

namespace {

std::shared_ptr<CityData> MakeTile(int32_t x, int32_t y, int32_t resolution = 2) {
  auto tile = std::make_shared<CityData>();
  tile->localX = x, tile->localY = y;
  tile->minigridData = std::make_shared<MinigridData>();
  tile->minigridData->resolution = resolution;
  // The tile at 0, 0 is filled with 1, its eastern neighbour with 2 and the tile at 1, 1 with 12.
  // None is 0, which leaves 0 to mark a gap.
  tile->minigridData->fireFuel.assign(resolution, std::vector<double>(resolution, 10 * y + x + 1));
  tile->minigridData->fireInitEnergy = tile->minigridData->fireFuel;
  tile->minigridData->hasWater.assign(resolution, std::vector<int32_t>(resolution, 1));
  return tile;
}

void AddRoad(CityData& tile, int64_t id, const std::string& name) {
  auto road = tile.highways.emplace_back(std::make_shared<OsmRoute>());
  road->id = id, road->name = name;
}

void AddPlace(CityData& tile, int64_t id, const std::string& type, bool isBuilding) {
  auto poi = tile.poi.emplace_back(std::make_shared<OsmPOI>());
  poi->id = id, poi->type = type, poi->isBuilding = isBuilding;
}

}  // namespace

TEST(CityDataParser, KeepsEachShapeOnce) {
  const auto west = MakeTile(0, 0), east = MakeTile(1, 0);
  AddRoad(*west, 7, "west");
  AddRoad(*east, 7, "east");
  AddRoad(*east, 8, "only east");
  AddPlace(*west, 1, "bank", true);
  AddPlace(*east, 1, "bank", true);
  AddPlace(*east, 1, "bank", false);
  AddPlace(*east, 1, "cafe", true);

  const auto merged = CityDataParser::merge({east, west});

  ASSERT_EQ(merged->highways.size(), 2u);
  EXPECT_EQ(merged->highways[0], west->highways[0]) << "shared, and the western tile's, whichever came first";
  EXPECT_EQ(merged->highways[1]->name, "only east");
  // The places share an id, but a different type or building flag makes them separate. Of the
  // four, only the second bank building goes.
  EXPECT_EQ(merged->poi.size(), 3u);
  EXPECT_TRUE(merged->intersectingAreas.empty());
}

TEST(CityDataParser, LaysGridsSideBySide) {
  const auto merged = CityDataParser::merge({MakeTile(0, 0), MakeTile(1, 0), MakeTile(1, 1)});

  // Rows follow y and columns x. No tile was given for 0, 1, so its quarter stays 0.
  const std::vector<std::vector<double>> expected{{1, 1, 2, 2}, {1, 1, 2, 2}, {0, 0, 12, 12}, {0, 0, 12, 12}};
  EXPECT_EQ(merged->minigridData->fireFuel, expected);
  // Remains the size of a single tile, though the joined grid is 4 by 4.
  EXPECT_EQ(merged->minigridData->resolution, 2);
}

TEST(CityDataParser, LeavesOutGridsThatDontFit) {
  LogRecord log;
  EXPECT_EQ(CityDataParser::merge({MakeTile(0, 0, 2), MakeTile(1, 0, 4)})->minigridData, nullptr);
  EXPECT_EQ(log.lines[0], "Minigrid tiles does not match in size (min:2, max:4)");
  EXPECT_EQ(CityDataParser::merge({})->minigridData, nullptr);
  // One tile without a grid is enough to drop the whole grid.
  EXPECT_EQ(CityDataParser::merge({MakeTile(0, 0), std::make_shared<CityData>()})->minigridData, nullptr);

  const auto wide = MakeTile(0, 0);
  // Makes the first row three cells long instead of two. Only this layer is dropped; the water is
  // still joined.
  wide->minigridData->fireFuel[0].push_back(1);
  const auto merged = CityDataParser::merge({wide, MakeTile(1, 0)});
  EXPECT_TRUE(merged->minigridData->fireFuel.empty()) << "nothing of it lands in the next tile";
  EXPECT_EQ(merged->minigridData->hasWater.size(), 2u);
}
