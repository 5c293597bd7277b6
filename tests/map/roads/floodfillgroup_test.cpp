/*
 * Groups districts by the road network their first road lies in, and splits off the longest
 * network of a set of routes. Both tests read one constant list of six routes and compare pointers
 * into it, so its order matters.
 */
#include "map/roads/floodfillgroup.h"

#include <gmock/gmock.h>

#include "map/roads/routesets.h"
#include "support/routes.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

// Three networks: routes 0, 2 and 4; 1 and 5; 3 alone, which is the longest.
const OsmRoutes routes =
    MakeRoutes({{1, 2}, {7, 8}, {3, 4}, {.source = 5, .target = 6, .lengthM = 451}, {3, 2}, {9, 8}});

TEST(FloodFillGroup, DistrictsLieInTheNetworkOfTheirFirstRoad) {
  // The index is the district's: 1 and 4 start on routes 5 and 1, which meet at node 8, and a null
  // road puts a district in no group.
  const std::vector<const OsmRoute*> firstRoads{nullptr, routes[5].get(), routes[2].get(), nullptr, routes[1].get()};
  const FloodFillGroup group(routes, firstRoads);
  ASSERT_EQ(group.FloodFills.size(), 2u);
  EXPECT_THAT(group.FloodFills[0].Districts, ElementsAre(1, 4));
  EXPECT_THAT(group.FloodFills[1].Districts, ElementsAre(2));
  EXPECT_THAT(group.FloodFills[1].MaxConnectedGraph, ElementsAre(routes[0], routes[2], routes[4]));
  EXPECT_THAT(group.GetAllRoads(), ElementsAre(routes[1], routes[5], routes[0], routes[2], routes[4]));
  EXPECT_TRUE(FloodFillGroup(routes, {}).GetAllRoads().empty());
}

TEST(RouteSets, TheLargestNetworkIsTheLongest) {
  const auto [connected, others] = Navigation::FindMaxConnectedSubgraph(routes);
  EXPECT_THAT(connected, ElementsAre(routes[3]));
  EXPECT_THAT(Navigation::FindMaxConnectedSubgraph(others).others, ElementsAre(routes[1], routes[5]));
  EXPECT_TRUE(Navigation::FindMaxConnectedSubgraph({}).connected.empty());
}

}  // namespace
}  // namespace corvantis
