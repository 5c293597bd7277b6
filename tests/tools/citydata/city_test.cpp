/*
 * Checks the step from a parsed extract and its settings to the records that the game reads:
 * districts, and tiles with their buildings, places and roads. Each test draws its own land in
 * metres with TestExtract, builds a City from it and looks at districts, tiles or settled land.
 * Expected sizes follow from the drawn shapes, so moving a shape means working out its numbers
 * again.
 */
#include "citydata/city.h"

#include <gtest/gtest.h>

#include <map>

#include "map/data/minigriddata.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "map/records/districtbounds.h"
#include "tools/citydata/testextract.h"

using namespace citydata;

TEST(City, SortsAnExtractIntoTheRecordsOfTheGame) {
  TestExtract place;
  // A square of 1.8 km, thus 3.24 square kilometres, which the district's area is compared with
  // below.
  const int64_t boundary = place.Boundary({place.Rectangle(100, 100, 1800, 1800, {{"boundary", "administrative"}})});
  place.Node(1000, 1000, {{"place", "suburb"}, {"name", "Middle"}});
  place.Way({place.Node(500, 1000), place.Node(1500, 1000)}, {{"highway", "residential"}, {"name", "High Street"}});
  place.Rectangle(600, 1010, 20, 10, {{"building", "apartments"}, {"building:levels", "11"}});
  // Lies inside the block above, which takes its address from this node.
  place.Node(605, 1012, {{"addr:street", "High Street"}, {"addr:housenumber", "5a"}});
  // Must not show up: only the block and the school are expected among the buildings.
  place.Rectangle(700, 1010, 4, 4, {{"building", "garage"}});
  // The grounds and the building inside them are one school: a single place with the name of the
  // grounds, and a building whose amenity is school.
  place.Rectangle(800, 1010, 200, 100, {{"amenity", "school"}, {"name", "Big School"}});
  place.Rectangle(810, 1020, 20, 20, {{"amenity", "school"}, {"building", "school"}});
  place.Node(1200, 1010, {{"amenity", "fast_food"}, {"name", "Quick"}});
  place.Node(1300, 1010, {{"amenity", "police"}});
  place.Rectangle(1400, 1010, 50, 50, {{"landuse", "construction"}});
  // 1.6 by 0.4 km is 0.64 square kilometres, so about 19.8 percent of the district is park.
  place.Rectangle(200, 1400, 1600, 400, {{"landuse", "forest"}});
  CitySettings settings;
  settings.name = "Town";
  settings.isoCode = "DE";
  settings.boundary = boundary;
  settings.population = 500;
  settings.districts.emplace_back().name = "Middle";
  const Extract extract = place.Parse();
  const City city(extract, settings);

  const corvantis::DistrictsData districts = city.MakeDistricts("town");
  ASSERT_EQ(districts.areas.size(), 1u);
  const corvantis::DistrictBounds& middle = *districts.areas[0];
  // The only district gets the whole population of the town.
  EXPECT_EQ(middle.population, 500);
  EXPECT_NEAR(middle.sqrKm, 1.8 * 1.8, 0.05);
  EXPECT_NEAR(middle.percPark, 100 * 1.6 * 0.4 / (1.8 * 1.8), 1);
  EXPECT_EQ(middle.roads, 1);
  ASSERT_EQ(districts.stagesDistricts.size(), 1u);
  EXPECT_EQ(districts.stagesDistricts[0].list, std::vector<int64_t>{middle.id});

  std::map<std::string, std::string> places;
  std::vector<corvantis::OsmBuilding> buildings;
  size_t roads = 0, sites = 0;
  double fuel = 0;
  // The range of tiles includes its last row and column. All are visited, since the test doesn't
  // know on which tile an object lies.
  for (int64_t row = city.tiles.firstRow; row <= city.tiles.lastRow; ++row)
    for (int64_t column = city.tiles.firstColumn; column <= city.tiles.lastColumn; ++column) {
      const auto tile = city.MakeTile(column, row);
      // Names are strung together by type, so a place that was recorded on two tiles would show as
      // "Quick;Quick;". The police station has no name and leaves just the semicolon.
      for (const auto& poi : tile->poi) places[poi->type] += poi->name + ";";
      for (const auto& building : tile->buildings)
        if (building->id > 0) buildings.push_back(*building);  // the others are made up
      roads += tile->highways.size();
      sites += tile->constructionAreas.size();
      for (const auto& site : tile->constructionAreas) EXPECT_EQ(site->tri.size(), 6u);
      for (const auto& cells : tile->minigridData->fireFuel)
        for (const double cell : cells) fuel += cell;
      EXPECT_EQ(tile->intersectingAreas, std::vector<int64_t>{middle.id});
    }
  const std::map<std::string, std::string> expected{
      {"police", ";"}, {"restaurant", "Quick;"}, {"school", "Big School;"}};
  EXPECT_EQ(places, expected);
  ASSERT_EQ(buildings.size(), 2u);
  EXPECT_EQ(buildings[0].address, "High Street 5a");
  // Eleven levels must give more than 30 m.
  EXPECT_GT(buildings[0].height, 30);
  EXPECT_EQ(buildings[1].amenity, "school");
  EXPECT_EQ(roads, 1u);
  EXPECT_EQ(sites, 1u);
  EXPECT_GT(fuel, 0);
}

TEST(City, DoesWithoutTheLandThatItsSettingsLeaveOut) {
  TestExtract place;
  // Streets stand 100 m apart, so 31 columns reach from 0 to 3000 m. Valley and Summit each lie
  // 500 m from an end, and the land should split evenly between them.
  place.Streets(0, 0, 31, 11);
  place.Node(500, 500, {{"place", "village"}, {"name", "Valley"}});
  place.Node(2500, 500, {{"place", "hamlet"}, {"name", "Summit"}});
  CitySettings settings;
  settings.name = "Town";
  settings.districts.emplace_back().name = "Valley";
  // Builds the city anew at each call and sees the settings as they are then. Any number of
  // districts other than one gives 0, which the check on the second area catches.
  const auto area = [&] {
    const auto districts = City(place.Parse(), settings).MakeDistricts("town");
    return districts.areas.size() == 1 ? districts.areas[0]->sqrKm : 0;
  };
  const float whole = area();
  settings.leftOut.emplace_back().name = "Summit";
  EXPECT_GT(area(), 0);
  // Leaving out Summit takes away its half of the land, not just its name.
  EXPECT_NEAR(area() / whole, 0.5, 0.1);
}

TEST(City, HasSmallDistrictsWhereItsVillagesLieFarApart) {
  TestExtract place;
  const int64_t boundary = place.Boundary({place.Rectangle(0, 0, 6000, 18000, {{"boundary", "administrative"}})});
  std::vector<int64_t> road;
  for (int i = 0; i < 3; ++i) {
    // Streets() returns a node of its grid, by which the long road ties the three villages
    // together. Each grid spans 900 by 1300 m with its village in the middle.
    road.push_back(place.Streets(2500, 2000 + 6000 * i, 10, 14));
    place.Node(2950, 2650 + 6000 * i, {{"place", "village"}, {"name", "Village " + std::to_string(i)}});
  }
  place.Way(road, {{"highway", "secondary"}, {"name", "Long Road"}});
  // The boundary holds 108 square kilometres, so three districts that shared it all would have 36
  // each. The limit of 10 below holds only if the empty land between the villages is left out.
  const corvantis::DistrictsData town = City(place.Parse(6000, 18000), {.boundary = boundary}).MakeDistricts("town");
  EXPECT_EQ(town.areas.size(), 3u);
  for (const auto& district : town.areas) EXPECT_LT(district->sqrKm, 10);
}

TEST(City, CallsADistrictAfterItsSuburbRatherThanItsStation) {
  // The same node is a hamlet in the first round and a suburb in the second. The station lies 750
  // m from the middle of the streets and Harbour 2350 m, so only its rank as a suburb can win it
  // the name.
  for (const auto& [kind, name] : {std::pair("hamlet", "Central Station"), {"suburb", "Harbour"}}) {
    TestExtract place;
    const int64_t boundary = place.Boundary({place.Rectangle(0, 0, 4000, 4000, {{"boundary", "administrative"}})});
    place.Streets(1000, 100, 30, 25);
    place.Node(3200, 1300, {{"railway", "station"}, {"name", "Central Station"}});
    place.Node(100, 1300, {{"place", kind}, {"name", "Harbour"}});
    const corvantis::DistrictsData town = City(place.Parse(), {.boundary = boundary}).MakeDistricts("town");
    ASSERT_EQ(town.areas.size(), 1u);
    EXPECT_EQ(town.areas[0]->name, name);
  }
}

TEST(City, HasGroundBelowTheRoadsThatLeaveItsExtract) {
  TestExtract place;
  const int64_t corner = place.Streets(0, 0, 20, 20);
  // The road leaves the extract as far as x = -200 and the path as far as -250. The land must
  // reach along the road, to -199, but not along the path, to -249.
  place.Way({corner, place.Node(-200, 300)}, {{"highway", "primary"}});
  place.Way({corner, place.Node(-250, 300)}, {{"highway", "path"}});
  const Box land = City(place.Parse(), {.name = "Town"}).SettledLand();
  EXPECT_TRUE(land.Contains(TestExtract::ToPoint(-199, 300)));
  EXPECT_FALSE(land.Contains(TestExtract::ToPoint(-249, 300)));
}

TEST(City, SaysWhatTheExtractLacks) {
  TestExtract place;
  const int64_t boundary = place.Boundary({place.Rectangle(100, 100, 1800, 1800, {{"boundary", "administrative"}})});
  const Extract extract = place.Parse();
  CitySettings settings;
  settings.districts.emplace_back().name = "Nowhere";
  // Nothing in the extract is called Nowhere, so the city can't be built, whether or not a
  // boundary is given.
  EXPECT_THROW(City(extract, settings), std::runtime_error);
  settings.boundary = boundary;
  EXPECT_THROW(City(extract, settings), std::runtime_error);
}
