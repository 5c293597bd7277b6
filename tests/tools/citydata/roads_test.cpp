/*
 * Checks how the ways of an extract become a net of roads and how these get their names. MakeRoads
 * cuts ways at shared nodes, gives each road a source and a target, and takes paths only close to
 * the parks in its second argument. Names are cleaned earlier, when the extract is parsed, while
 * NameAccessRoads and NameAfterPlaces fill in missing ones afterwards, in that order.
 */
#include "citydata/roads.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "tools/citydata/testextract.h"

using namespace citydata;

TEST(CityRoads, AreCutAtJunctions) {
  TestExtract place;
  // The crossing belongs to two of the roads and cuts both. The bend belongs to one alone and
  // stays a point of its line.
  const int64_t west = place.Node(0, 100), crossing = place.Node(100, 100), bend = place.Node(150, 90);
  const int64_t east = place.Node(200, 100), north = place.Node(100, 0), south = place.Node(100, 200);
  place.Way({west, crossing, bend, east}, {{"highway", "primary"}, {"name", "Long Road"}, {"bridge", "yes"}});
  place.Way({south, crossing, north}, {{"highway", "residential"}, {"oneway", "-1"}});
  place.Way({south, east}, {{"highway", "construction"}});
  place.Way({west, south}, {{"highway", "footway"}});

  const std::vector<Road> roads = MakeRoads(place.Parse(), {});

  // Keyed by source and target, so the lookups below also check the direction. The pointers hold
  // because the roads don't change any more.
  std::map<std::pair<int64_t, int64_t>, const Road*> ends;
  for (const Road& road : roads) ends[{road.source, road.target}] = &road;
  // Two ways cut once each make four roads; the construction site and the footway add none. Both
  // sizes are compared because roads with the same ends would fall together in the map.
  ASSERT_EQ(ends.size(), 4u);
  ASSERT_EQ(roads.size(), 4u);
  const Road& curved = *ends.at({crossing, east});
  EXPECT_EQ(curved.line.size(), 3u);
  EXPECT_EQ(curved.name, "Long Road");
  EXPECT_EQ(curved.roadClass, PRIMARY);
  EXPECT_TRUE(curved.isBridge);
  EXPECT_FALSE(curved.isOneWay);
  // Drawn against its direction: it runs from north to south.
  EXPECT_TRUE(ends.at({north, crossing})->isOneWay);
  EXPECT_TRUE(ends.count({crossing, south}));
}

TEST(CityRoads, JoinTwoJunctionsOnlyOnce) {
  TestExtract place;
  const int64_t a = place.Node(0, 0), b = place.Node(300, 0);
  place.Way({a, b}, {{"highway", "residential"}});
  // A second way between the same two junctions, followed by one that starts and ends at the same
  // junction. Both have to be split at points in between, as no two roads may have the same ends.
  place.Way({a, place.Node(100, 50), place.Node(200, 50), b}, {{"highway", "residential"}});
  place.Way({b, place.Node(400, 0), place.Node(400, 100), place.Node(300, 100), b}, {{"highway", "residential"}});

  const std::vector<Road> roads = MakeRoads(place.Parse(), {});

  std::set<std::pair<int64_t, int64_t>> joined;
  std::set<int64_t> ids;
  double length = 0;
  for (const Road& road : roads) {
    EXPECT_NE(road.source, road.target);
    // The smaller id comes first, so a road back from b to a counts as the same pair as one from a
    // to b.
    EXPECT_TRUE(joined.insert(std::minmax(road.source, road.target)).second);
    EXPECT_TRUE(ids.insert(road.id).second);
    length += Length(road.line) * GroundMeters(road.line.front());
  }
  // The straight road, the detour and the loop add up to 300 + 323.6 + 400 m, so splitting may
  // neither lose nor double a piece.
  EXPECT_NEAR(length, 300 + 2 * std::hypot(100, 50) + 100 + 400, 1);
}

TEST(CityRoads, PathsCountOnlyCloseToParks) {
  TestExtract place;
  place.Way({place.Node(0, 0), place.Node(50, 0)}, {{"highway", "footway"}});
  place.Way({place.Node(3000, 0), place.Node(3050, 0)}, {{"highway", "path"}});

  // The only park is 50 m from the end of the footway and almost 3 km from the path.
  const std::vector<Road> roads = MakeRoads(place.Parse(), {TestExtract::ToPoint(100, 0)});

  ASSERT_EQ(roads.size(), 1u);
  EXPECT_EQ(roads[0].roadClass, OFFROAD);
  EXPECT_LT(roads[0].line[0].X, TestExtract::ToPoint(1000, 0).X);
}

TEST(CityRoads, SignsAndDescriptionsAreNoNames) {
  // Standish Road and Stand 16 begin alike, so the rule can't go by the first letters alone.
  const std::map<std::string, std::string> names = {{"Back Lane", "Back Lane"},
                                                    {"15", ""},
                                                    {"to monthly parking", ""},
                                                    {"Ferry to Sicily", ""},
                                                    {"Standish Road", "Standish Road"},
                                                    {"Stand 16", ""},
                                                    {"Hill School (historical)", "Hill School"}};
  for (const auto& [written, name] : names) {
    TestExtract place;
    place.Way({place.Node(0, 0), place.Node(100, 0)}, {{"highway", "service"}, {"name", written}});
    EXPECT_EQ(place.Parse().ways.at(0)["name"], name);
  }
}

TEST(CityRoads, AccessRoadsTakeTheNameOfTheirStreet) {
  TestExtract place;
  const int64_t a = place.Node(0, 0), b = place.Node(100, 0), c = place.Node(200, 0), d = place.Node(100, 50);
  place.Way({a, b, c}, {{"highway", "residential"}, {"name", "Elm Street"}});
  const int64_t yard = place.Node(100, 100);
  place.Way({b, d}, {{"highway", "service"}});
  place.Way({d, yard}, {{"highway", "service"}});
  // This last piece is 1900 m long, while the two before it are 50 m each.
  place.Way({yard, place.Node(100, 2000)}, {{"highway", "service"}});

  std::vector<Road> roads = MakeRoads(place.Parse(), {});
  NameAccessRoads(roads);

  const auto named = [](const Road& road) { return road.name == "Elm Street"; };
  // The two halves of Elm Street and the two short pieces. The second of these doesn't touch the
  // street and gets the name through the first.
  EXPECT_EQ(std::count_if(roads.begin(), roads.end(), named), 4) << "all but the one that leads far away";
  place.Node(100, 1500, {{"place", "hamlet"}, {"name", "Hill End"}});
  place.Node(100, 0, {{"place", "suburb"}, {"name", "Middle"}});
  // The extract is parsed anew to include the two places. Hill End lies on the road that is still
  // without a name, while Middle is 100 m from its start.
  NameAfterPlaces(place.Parse(), roads);
  EXPECT_EQ(std::ranges::count(roads, "Hill End", &Road::name), 1);
}
