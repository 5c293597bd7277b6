/*
 * Checks the grid of map tiles laid around a set of districts. DistrictThrough builds a district
 * from loose coordinates, with x and y apart so that they can also disagree in length. Covering
 * turns districts into a grid, whose corner, size, area and mapping are then compared, or refuses
 * them with std::invalid_argument.
 */
#include "map/data/mapgrid.h"

#include <gtest/gtest.h>

#include <cmath>

#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"

namespace corvantis {
namespace {

std::shared_ptr<DistrictBounds> DistrictThrough(std::vector<float> x, std::vector<float> y) {
  auto district = std::make_shared<DistrictBounds>();
  OsmPolygon& outline = *district->bounds.emplace_back(std::make_shared<OsmPolygon>());
  outline.x = std::move(x);
  outline.y = std::move(y);
  return district;
}

TEST(MapGrid, CoversItsDistrictsWithoutAMargin) {
  const GeoTile tile = GeoTiling::tileForXY(9000, 5000, MapGrid::ZOOM);
  // Lies 100 to the right of the tile's corner and 100 below it; y has the opposite sign of the
  // tile's own.
  const float x = tile.mx + 100, y = -tile.my - 100;
  const auto first = DistrictThrough({x, x + 1000}, {y, y - 1000});
  EXPECT_EQ(MapGrid::Covering({first}).Count(), 1);

  const MapGrid grid = MapGrid::Covering({DistrictThrough({x + 5000}, {y - 2500}), first});
  EXPECT_EQ(grid.topLeft.ToString(), tile.ToString());
  // A tile is about 2446 wide. The far point is 5100 right and 2600 down, which makes 3 by 2
  // tiles, and the corner is one past the last of them.
  EXPECT_EQ(grid.Corner().ToString(), "tile_tx9003_ty5002_z14");
  EXPECT_EQ(grid.WorldSize(), engine::Vector2(12, 8));
  EXPECT_EQ(grid.Mapper().toWorldSpace(-tile.my, tile.mx, 0), engine::Vector3());
}

TEST(MapGrid, HasAnAreaBeyond32Bits) {
  EXPECT_EQ((MapGrid{{}, 1, 1}.Area()), 5'982'842);
  // Ten thousand tiles make about 59.8 thousand million, while 32 bits end below 4.3 thousand
  // million.
  EXPECT_EQ((MapGrid{{}, 100, 100}.Area() / 1'000'000), 59'828);
}

TEST(MapGrid, RefusesDistrictsThatAreNowhereOrEverywhere) {
  const auto sound = DistrictThrough({0, 1}, {0, 1});
  const auto holed = DistrictThrough({0, 1}, {0, 1});
  // The outline is sound and only its hole is not, so holes must be checked too.
  holed->bounds[0]->holes = {DistrictThrough({NAN}, {1})->bounds[0]};
  const std::vector<MapGrid::Districts> cases{
      {holed},
      {},
      {sound, nullptr},
      {sound, std::make_shared<DistrictBounds>()},
      {sound, DistrictThrough({}, {})},
      {sound, DistrictThrough({1, 2}, {1})},
      {sound, DistrictThrough({NAN}, {1})},
      {sound, DistrictThrough({1}, {1e30f})},
      {DistrictThrough({-2e7, 2e7}, {-2e7, 2e7})},
  };
  for (size_t i = 0; i < cases.size(); ++i) EXPECT_THROW(MapGrid::Covering(cases[i]), std::invalid_argument) << i;
}

}  // namespace
}  // namespace corvantis
