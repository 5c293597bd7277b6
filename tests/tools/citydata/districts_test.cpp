/*
 * Checks how land is divided: first the plain tools that grow regions over grid cells, trace their
 * borders and smooth them, then whole districts grown from an extract with its roads. Regions are
 * numbered by their seeds, and NO_REGION marks cells that belong to none. Borders are traced once
 * and shared by both neighbours, so several tests compare rings or areas exactly rather than
 * roughly.
 */
#include "citydata/districts.h"

#include <gtest/gtest.h>

#include <set>

#include "citydata/lines.h"
#include "citydata/regions.h"
#include "tools/citydata/testextract.h"

using namespace citydata;

namespace {

// Streets around a centre, so that a suburb has roads.
void AddStreets(TestExtract& place, double x, double y, int count) {
  // All streets share the centre node and end 150 m further on, 20 m apart. With 20 of them the
  // ends run from 200 m west of the centre to 180 m east.
  const int64_t center = place.Node(x, y);
  for (int i = 0; i < count; ++i)
    place.Way({center, place.Node(x + 20 * i - 10 * count, y + 150)}, {{"highway", "residential"}});
}

// The easternmost or westernmost x of a ring, in metres from the origin of the test's map. The
// start values are the opposite ends of the world, so the first point replaces them.
double Side(const Path& ring, bool most) {
  int64_t side = most ? 0 : WORLD_SIZE;
  for (const Point& p : ring) side = most ? std::max<int64_t>(side, p.X) : std::min<int64_t>(side, p.X);
  return (side - TestExtract::ToPoint(0, 0).X) * GroundMeters(ring.front());
}

}  // namespace

TEST(Regions, ShareTheirBordersAndCoverTheirCells) {
  const Grid grid = Grid::OverTiles({{0, 0}, {TILE_SIZE - 1, TILE_SIZE - 1}}, 16);
  std::vector<uint16_t> costs(grid.Count(), 1);
  // A cell of cost 0 can't be entered, so it must stay without a region, as the last check
  // confirms.
  costs[grid.Index(0, 0)] = 0;
  const std::vector<int> regions =
      GrowRegions(grid, costs, {grid.Index(3, 3), grid.Index(12, 4), grid.Index(8, 13), grid.Index(7, 7)});

  const std::vector<Border> borders = TraceBorders(grid, regions);

  for (int region = 0; region < 4; ++region) {
    double area = 0;
    // Holes wind the other way and have a negative area, so the sum is the net area. It must equal
    // the cells exactly, without gaps or overlaps.
    for (const Path& ring : RingsOf(region, borders)) area += ClipperLib::Area(ring);
    const double cells = std::count(regions.begin(), regions.end(), region);
    EXPECT_EQ(std::abs(area), cells * grid.cellSize * grid.cellSize);
  }
  EXPECT_EQ(regions[grid.Index(0, 0)], NO_REGION);
}

TEST(Regions, HaveHolesWhereOthersLieInside) {
  const Grid grid = Grid::OverTiles({{0, 0}, {TILE_SIZE - 1, TILE_SIZE - 1}}, 8);
  std::vector<int> regions(grid.Count(), 0);
  // A single cell in the midst of region 0 gives that region a second ring, a hole, which has to
  // wind against the outer one.
  regions[grid.Index(4, 4)] = 1;

  const std::vector<Border> borders = TraceBorders(grid, regions);

  const Paths rings = RingsOf(0, borders);
  ASSERT_EQ(rings.size(), 2u);
  EXPECT_NE(ClipperLib::Orientation(rings[0]), ClipperLib::Orientation(rings[1]));
  EXPECT_EQ(RingsOf(1, borders).size(), 1u);
}

TEST(CityDistricts, MeetOnMainRoadsAndTakeInSmallSuburbs) {
  TestExtract place;
  // Nearer to the western suburb than to the eastern one.
  place.Way({place.Node(1700, 0), place.Node(1700, 2000), place.Node(1700, 4000)}, {{"highway", "primary"}});
  AddStreets(place, 800, 2000, 20);
  AddStreets(place, 3000, 2000, 20);
  // Only three streets, and its seed below has the number -1: it is to join a neighbour instead of
  // becoming a district.
  AddStreets(place, 3400, 3000, 3);
  place.Way({place.Node(3000, 2150), place.Node(3400, 3000)}, {{"highway", "residential"}});
  const Extract extract = place.Parse();
  const auto roads = MakeRoads(extract, {});

  // The second value of each seed says which wanted district it stands for; two such seeds give
  // the two districts expected.
  const Districts districts = GrowDistricts(extract, roads, {extract.box.Outline()},
                                            {{TestExtract::ToPoint(800, 2000), 0},
                                             {TestExtract::ToPoint(3000, 2000), 1},
                                             {TestExtract::ToPoint(3400, 3000), -1}});

  ASSERT_EQ(districts.list.size(), 2u);
  const Path& west = districts.list[0].rings.at(0);
  const Path& east = districts.list[1].rings.at(0);
  // Halfway between the two suburbs would be 1900, so the border has moved 200 m to the main road
  // at 1700.
  EXPECT_NEAR(Side(west, true), 1700, 1);
  EXPECT_NEAR(Side(east, false), 1700, 1);
  // 20 + 20 + 3 streets, the link between the eastern suburbs and the main road make 45; each
  // counts for one district only. The west has its own 20 and at most the main road.
  EXPECT_EQ(districts.list[0].roads + districts.list[1].roads, 45);
  EXPECT_LE(districts.list[0].roads, 21);

  // Every corner on the border belongs to both.
  const auto corners = [](const Path& ring) {
    std::set<std::pair<int64_t, int64_t>> found;
    for (const Point& p : ring)
      if (std::abs(p.X - TestExtract::ToPoint(1700, 0).X) < 100) found.insert({p.X, p.Y});
    return found;
  };
  EXPECT_GE(corners(west).size(), 2u);
  EXPECT_EQ(corners(west), corners(east));
}

TEST(CityDistricts, TakeInTheIslandsThatBridgesLeadTo) {
  TestExtract place;
  // Four rectangles that form a ring of water from 1000 to 3000 m across, around an island from
  // 1500 to 2500 m on each side.
  const double water[][4] = {
      {1000, 500, 500, 3000}, {2500, 500, 500, 3000}, {1500, 500, 1000, 1000}, {1500, 2500, 1000, 1000}};
  for (const auto& [x, y, width, height] : water) place.Rectangle(x, y, width, height, {{"natural", "water"}});
  place.Streets(100, 1000, 8, 20);
  place.Streets(1700, 1700, 6, 6);
  // The bridge is added to the same place in the second round, so the round without it has to come
  // first.
  for (const bool bridged : {false, true}) {
    SCOPED_TRACE(bridged);
    if (bridged)
      place.Way({place.Node(800, 2000), place.Node(1700, 2010)}, {{"highway", "residential"}, {"bridge", "yes"}});
    const Extract extract = place.Parse();
    const Districts districts =
        GrowDistricts(extract, MakeRoads(extract, {}), {extract.box.Outline()}, {{TestExtract::ToPoint(500, 2000), 0}});
    const auto districtAt = [&](double x, double y) {
      return districts.cells[districts.grid.IndexAt(TestExtract::ToPoint(x, y))];
    };
    EXPECT_EQ(districtAt(2000, 2000), bridged ? 0 : NO_REGION) << "the island";
    // The island belongs to the district, but the water that the bridge crosses doesn't: land is
    // joined over the road, not through the cells below.
    EXPECT_EQ(districtAt(1250, 2005), NO_REGION) << "the water below the bridge";
    // The outer edge and the shore around the water are two rings; the island adds a third.
    EXPECT_EQ(districts.list.at(0).rings.size(), bridged ? 3u : 2u) << "the shores and the island";
  }
}

TEST(Regions, HaveNoSpursAlongStreets) {
  const Point here = TestExtract::ToPoint(0, 0);
  const Grid grid = Grid::OverTiles({here, here}, 128);
  std::vector<int> regions(grid.Count());
  // Region 1 is the eastern half, from column 64 on. The next line gives it a spur one cell wide
  // that reaches west to column 30.
  for (int cell = 0; cell < grid.Count(); ++cell) regions[cell] = cell % grid.width >= 64;
  for (int x = 30; x < 64; ++x) regions[grid.Index(x, 64)] = 1;
  std::vector<Border> borders = TraceBorders(grid, regions);
  SmoothBorders(borders, grid, {});
  Box west;
  west.Add(RingsOf(1, borders));
  // Without smoothing the box would begin at column 30; now it may reach no further west than
  // column 60.
  EXPECT_GT(west.min.X, grid.Corner(60, 0).X);
}

TEST(CityDistricts, ACareerGrowsOutwardAndLeavesTheRestOfALargeCityAside) {
  // Fifteen districts in a chain, 1000 m apart, each a neighbour of the one before and the one
  // after.
  std::vector<District> row(15);
  for (int i = 0; i < std::ssize(row); ++i) {
    row[i].heart.center = TestExtract::ToPoint(1000 * i, 0);
    if (i > 0) row[i].neighbours = {i - 1};
    if (i + 1 < std::ssize(row)) row[i].neighbours.insert(i + 1);
  }

  // From the western end the stages take in 2, 2, 4 and 4 districts. That makes 12, and the last
  // three stay outside the career.
  EXPECT_EQ(StagesOutward(row, TestExtract::ToPoint(0, 0)),
            (std::vector{0, 0, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, NO_STAGE, NO_STAGE, NO_STAGE}));
}

TEST(CityDistricts, WithoutAMainRoadMeetOnAStreet) {
  TestExtract place;
  // Streets every 100 m from 0 to 4000, none of them a main road.
  place.Streets(0, 0, 41, 41);
  const Extract extract = place.Parse();
  const Districts districts =
      GrowDistricts(extract, MakeRoads(extract, {}), {extract.box.Outline()},
                    {{TestExtract::ToPoint(1030, 2030), 0}, {TestExtract::ToPoint(2830, 2030), 1}});
  ASSERT_EQ(districts.list.size(), 2u);
  const double border = Side(districts.list[0].rings.at(0), true);
  // The middle between 1030 and 2830 is 1930, which lies between two streets.
  EXPECT_NEAR(border, 1930, 100);
  // The distance to the nearest multiple of 100, so the border must run on a street, such as the
  // one at 1900, and not through the block.
  EXPECT_NEAR(std::remainder(border, 100), 0, 3);
}
