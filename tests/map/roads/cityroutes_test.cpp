// Routes through the cities that the game ships with, checked against their map data.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "city/cityarea.h"
#include "engine/base/chance.h"
#include "map/data/citydata.h"
#include "map/data/osmroute.h"
#include "map/paths/path.h"
#include "map/paths/pathfinder.h"
#include "map/roads/roadgraph.h"
#include "support/loadedcity.h"

namespace corvantis {
namespace {

using engine::Vector3;
using Point = std::pair<long, long>;  // in thousandths, as nodes have their places

// A car may enter every tag except open ground.
constexpr PathRules CAR{.traversableTags = ~(1u << RoadGraph::OFFROAD)};

Point PointAt(Vector3 p) { return {std::lrint(p.x * 1000), std::lrint(p.z * 1000)}; }

// Where the map data lets a car drive from each point of a street, without the road graph's help.
class Streets {
 public:
  explicit Streets(const CityData& data) {
    for (const auto& route : data.highways) {
      // Streets of class 35 and above count only if they belong to a district, and those with a
      // negative class never do.
      const bool isLinked = route->districtId || route->roadClass < 35;
      for (size_t i = 1; i < route->worldCoordinates.size() && isLinked && route->roadClass >= 0; ++i) {
        const Point a = PointAt(route->worldCoordinates[i - 1]), b = PointAt(route->worldCoordinates[i]);
        next_[a].insert(b);
        // A one-way street is entered only in the order of its points; the others lead both ways.
        if (!route->isOneWay) next_[b].insert(a);
      }
    }
  }

  // Staying in place is allowed, since a route may name the same position twice in a row. Looking
  // up an unknown point adds an empty entry, which is why this is not const.
  bool Lead(Vector3 from, Vector3 to) { return from == to || next_[PointAt(from)].contains(PointAt(to)); }
  std::set<Point> ReachedFrom(Vector3 start) {
    std::set<Point> reached{PointAt(start)};
    for (std::vector open{PointAt(start)}; !open.empty();) {
      const Point at = open.back();
      open.pop_back();
      // Only points not reached before are opened, so the walk ends even where streets form
      // circles.
      for (Point next : next_[at])
        if (reached.insert(next).second) open.push_back(next);
    }
    return reached;
  }

 private:
  std::map<Point, std::set<Point>> next_;
};

class CityRoutes : public testing::TestWithParam<const char*> {
 protected:
  // True where a lawful way leads there; then the car has to take one.
  bool ExpectLawful(const CityPointNode& start, const std::set<Point>& reached, const CityPointNode& target) {
    // Where the map data knows no lawful way nothing is asked of the finder, and the pair does not
    // count.
    if (!reached.contains(PointAt(target.position))) return false;
    const auto path = PathFinder::Current().StartPath(start.position, target.position, CAR);
    // The path is answered by the running game, not by a direct Update as in tests of the finder
    // alone.
    game.RunUntil([&] { return path->isDone; });
    SCOPED_TRACE(testing::Message() << "from node " << graph.IndexOf(start) << " to " << graph.IndexOf(target));
    EXPECT_TRUE(path->reachesTarget);
    const auto astray =
        std::ranges::adjacent_find(path->vectorPath, [&](auto a, auto b) { return !streets.Lead(a, b); });
    EXPECT_TRUE(astray == path->vectorPath.end());
    return true;
  }

  // The order matters: the city is loaded into the game, and the graph and the streets are taken
  // from the loaded city.
  HeadlessGame game;
  LoadedCity city{game, GetParam()};
  RoadGraph& graph = *city.map->roadGraph;
  Streets streets{*city.map->cityData};
};
INSTANTIATE_TEST_SUITE_P(Builtin, CityRoutes, testing::Values("neubrandenburg", "liechtenstein", "oswego"),
                         [](const auto& city) { return std::string(city.param); });

TEST_P(CityRoutes, FollowStreetsAndRespectOneWayRoads) {
  // The ends of the city in all four directions, among the streets of its districts.
  std::vector<const CityPointNode*> nodes, oneWays;
  for (const NavConnection& road : graph.GetNavConnections()) {
    if (!road.districtId || road.roadClass < 0) continue;
    nodes.push_back(road.to->graphNode);
    // Picks a node inside the one-way road where there is one, so that routes also begin and end
    // in the middle of it.
    if (road.isOneWay) oneWays.push_back(road.interiorNodes.empty() ? road.to->graphNode : &road.interiorNodes[0]);
  }
  const auto [west, east] = std::ranges::minmax(nodes, {}, [](auto* node) { return node->position.x; });
  const auto [south, north] = std::ranges::minmax(nodes, {}, [](auto* node) { return node->position.z; });
  // Four ends plus 12 draws from each of the two lists make 28 places, with repeats possible.
  std::vector places{west, east, south, north};
  engine::SeededRandom random(3);
  for (int i = 0; i < 12; ++i)
    for (const auto* from : {&nodes, &oneWays})
      places.push_back(from->at(random.Below(static_cast<int>(from->size()))));

  size_t lawful = 0;
  for (const CityPointNode* start : places) {
    const std::set<Point> reached = streets.ReachedFrom(start->position);
    for (const CityPointNode* target : places) lawful += ExpectLawful(*start, reached, *target);
  }
  // Of 28 * 28 = 784 pairs more than 705 must have a lawful way. Otherwise the test could pass
  // with hardly a route checked.
  EXPECT_GT(lawful, places.size() * places.size() * 9 / 10);
}

TEST_P(CityRoutes, LeadToEveryStationAndTowardsEveryPath) {
  const std::vector<Station> stations = city.map->cityArea->Stations();
  // Every route starts at the first station, so the city must have at least one.
  const auto routeTo = [&](Vector3 target, const PathRules& rules) {
    const auto path = PathFinder::Current().StartPath(stations[0].Position(), target, rules);
    game.RunUntil([&] { return path->isDone; });
    return path;
  };
  for (const Station& station : stations)
    for (const PathRules& rules : {PathRules(), CAR})
      EXPECT_TRUE(routeTo(station.Position(), rules)->reachesTarget) << station.Name();
  // A car cannot enter an offroad junction, so only an answer without error is asked for, not that
  // the target is reached. Other junctions pass without a request.
  for (const NavNode& junction : graph.GetNavNodes())
    EXPECT_EQ(junction.offroad ? routeTo(junction.position, CAR)->errorLog : "", "") << junction.id;
}

}  // namespace
}  // namespace corvantis
