/*
 * Builds the road graph from the ways of an extract and gives names to its roads. MakeRoads picks
 * ways by class, puts the bigger first and has Splitter cut them at shared nodes; the source and
 * target set there are what NetworksOf and NameAccessRoads connect roads by. NameAfterPlaces must
 * run after NameAccessRoads: it names all that is left except off-road ways, so the other would
 * find nothing to do.
 */
#include "citydata/roads.h"

#include <algorithm>
#include <queue>
#include <set>
#include <unordered_map>

#include "citydata/lines.h"
#include "core/collections/unionfindnode.h"

namespace citydata {
namespace {

constexpr int64_t MOST_PARTS = 2000;  // a way has no more nodes
// 500 metres at about 7 cm a unit, some 7143 units.
constexpr double LONGEST_ACCESS = 500 / 0.07;
// The game keeps off-road ways whose middle is this close to the middle of a park.
constexpr double PARK_REACH = 0.7 * TILE_SIZE / 4;

const std::map<std::string, RoadClass, std::less<>> CLASSES = {
    {"motorway", MOTORWAY},
    {"motorway_link", MOTORWAY_LINK},
    {"trunk", TRUNK},
    {"trunk_link", TRUNK_LINK},
    {"primary", PRIMARY},
    {"primary_link", PRIMARY_LINK},
    {"secondary", SECONDARY},
    {"secondary_link", SECONDARY_LINK},
    {"tertiary", TERTIARY},
    {"tertiary_link", TERTIARY_LINK},
    {"residential", RESIDENTIAL},
    {"road", UNCLASSIFIED},
    {"unclassified", UNCLASSIFIED},
    {"living_street", LIVING_STREET},
    {"service", SERVICE},
    {"track", OFFROAD},
    {"path", OFFROAD},
    {"footway", OFFROAD},
    {"pedestrian", OFFROAD},
    {"cycleway", OFFROAD},
    {"bridleway", OFFROAD},
};

Road FromWay(const Way& way, RoadClass roadClass) {
  Road road;
  // Leaves a span of ids for the parts: way 7 starts at 14000, way 8 at 16000.
  road.id = way.id * MOST_PARTS;
  road.roadClass = roadClass;
  road.nodes = way.nodes;
  road.line = way.line;
  road.isNumbered = way["name"].empty();
  road.name = way[road.isNumbered ? "ref" : "name"];
  road.isBridge = way.IsBridge();
  const bool backwards = way.Is("oneway", {"-1", "reverse"});
  // An explicit no outweighs what a roundabout or a motorway implies. Motorway links need the tag.
  road.isOneWay = backwards || way.Is("oneway", {"yes", "true", "1"}) ||
                  (!way.Is("oneway", {"no", "false", "0"}) &&
                   (way.Is("junction", {"roundabout", "circular"}) || roadClass == MOTORWAY));
  // Both lists turn together, because Part cuts them with the same indices. Afterwards a one-way
  // road runs from source to target.
  if (backwards) {
    std::reverse(road.nodes.begin(), road.nodes.end());
    std::reverse(road.line.begin(), road.line.end());
  }
  return road;
}

// Both ends are included, so parts that follow each other share the node of the cut. The id
// counter is the caller's and runs on from part to part.
Road Part(const Road& road, size_t from, size_t to, int64_t& nextId) {
  Road part = road;
  part.id = nextId++;
  part.nodes.assign(road.nodes.begin() + from, road.nodes.begin() + to + 1);
  part.line.assign(road.line.begin() + from, road.line.begin() + to + 1);
  part.source = part.nodes.front();
  part.target = part.nodes.back();
  return part;
}

// Counts the uses of nodes over all ways first, so it must be given every way before the first
// Split. The order of the Split calls decides which road keeps a link that several want.
class Splitter {
 public:
  explicit Splitter(const std::vector<Road>& ways) {
    for (const Road& way : ways) {
      for (const int64_t node : way.nodes) ++uses_[node];
      // Ends count 3 and are always cut at, which also closes the last part. An inner node reaches
      // the needed 2 when another way, or the same one again, passes through it.
      uses_[way.nodes.front()] += 2, uses_[way.nodes.back()] += 2;
    }
  }

  void Split(const Road& way) {
    nextId_ = way.id;
    for (size_t from = 0, i = 1; i < way.nodes.size(); ++i) {
      if (uses_[way.nodes[i]] < 2) continue;
      Add(Part(way, from, i, nextId_));
      from = i;
    }
  }

  std::vector<Road> roads;

 private:
  // Cuts roads in the middle until each joins two junctions that no other joins.
  void Add(Road road) {
    const bool loop = road.source == road.target;
    // The smaller id goes first, so a road in the opposite direction counts as the same link. The
    // first road keeps it; later ones are cut.
    if (!loop && joined_.insert(std::minmax(road.source, road.target)).second) {
      roads.push_back(std::move(road));
    } else if (road.nodes.size() > 2) {
      // Nodes 0 to 4 become 0 to 2 and 2 to 4, and the middle turns into a junction. Each half is
      // shorter, so this ends; a loop or double of two nodes is dropped.
      const size_t middle = road.nodes.size() / 2;
      Add(Part(road, 0, middle, nextId_));
      Add(Part(road, middle, road.nodes.size() - 1, nextId_));
    }
  }

  std::unordered_map<int64_t, int> uses_;
  std::set<std::pair<int64_t, int64_t>> joined_;
  int64_t nextId_ = 0;
};

}  // namespace

std::vector<Road> MakeRoads(const Extract& extract, const std::vector<Point>& parks) {
  const auto closeToPark = [&](Point p) {
    return std::any_of(parks.begin(), parks.end(), [&](Point park) { return Distance(park, p) < PARK_REACH; });
  };
  std::vector<Road> ways;
  for (const Way& way : extract.ways) {
    const auto roadClass = CLASSES.find(way["highway"]);
    if (roadClass == CLASSES.end() || way["area"] == "yes") continue;
    // Only the points of the line are tested, not the stretches between them.
    if (roadClass->second < 0 && std::none_of(way.line.begin(), way.line.end(), closeToPark)) continue;
    ways.push_back(FromWay(way, roadClass->second));
  }
  // Bigger roads first: they keep their shape, and they name the junctions that they share with paths.
  std::stable_sort(ways.begin(), ways.end(), [](const Road& a, const Road& b) {
    // Off-road is negative and would otherwise sort before motorways.
    const auto rank = [](const Road& road) { return road.roadClass < 0 ? 100 : road.roadClass; };
    return rank(a) < rank(b);
  });
  Splitter splitter(ways);
  for (const Road& way : ways) splitter.Split(way);
  return std::move(splitter.roads);
}

std::vector<Network> NetworksOf(const std::vector<Road>& roads) {
  std::unordered_map<int64_t, corvantis::UnionFindNode> junctions;
  // References into an unordered_map stay valid as it grows. Both calls in one Union rely on that,
  // and so do the addresses that serve as keys below.
  const auto at = [&](int64_t id) -> auto& { return junctions.try_emplace(id, 1.0f).first->second; };
  for (const Road& road : roads)
    if (road.roadClass > 0) at(road.source).Union(at(road.target));
  std::unordered_map<const corvantis::UnionFindNode*, Network> found;
  for (const Road& road : roads)
    if (road.roadClass > 0) found[&at(road.source).Find()].push_back(road);
  std::vector<Network> networks;
  for (auto& [junction, network] : found) networks.push_back(std::move(network));
  // Equal sizes are settled by the first road's id, as the order of a hash map means nothing.
  std::ranges::sort(networks, std::greater(),
                    [](const Network& network) { return std::pair(network.size(), network.front().id); });
  return networks;
}

Path StartsOf(const std::vector<Road>& roads) {
  Path starts;
  for (const Road& road : roads) starts.push_back(road.line.front());
  return starts;
}

void NameAccessRoads(std::vector<Road>& roads) {
  std::unordered_map<int64_t, std::vector<size_t>> atNode;
  for (size_t i = 0; i < roads.size(); ++i)
    for (const int64_t node : {roads[i].source, roads[i].target}) atNode[node].push_back(i);
  using Step = std::pair<double, size_t>;
  // Spreads from all named roads at once, shortest way first. Named off-road ways pass their names
  // on too, but get none.
  std::priority_queue<Step, std::vector<Step>, std::greater<>> front;
  for (size_t i = 0; i < roads.size(); ++i)
    if (!roads[i].name.empty()) front.push({0, i});
  while (!front.empty()) {
    const auto [length, at] = front.top();
    front.pop();
    for (const int64_t node : {roads[at].source, roads[at].target})
      for (const size_t next : atNode[node]) {
        if (!roads[next].name.empty() || roads[next].roadClass < 0) continue;
        const double reached = length + Length(roads[next].line);
        // Lengths add up along the chain: with three nameless roads of 3000 units in a row, the
        // third would reach 9000 and stays nameless.
        if (reached > LONGEST_ACCESS) continue;
        // Named at first touch: the road's own length is the same for all that reach it, so the
        // first to come is the nearest.
        roads[next].name = roads[at].name, roads[next].isNumbered = roads[at].isNumbered;
        front.push({reached, next});
      }
  }
}

void NameAfterPlaces(const Extract& extract, std::vector<Road>& roads) {
  std::vector<const Spot*> places;
  for (const Spot& spot : extract.spots)
    if (spot.Is("place", {"city", "town", "village", "hamlet", "suburb", "quarter", "neighbourhood"}) &&
        spot.Has("name"))
      places.push_back(&spot);
  // The minimum below needs at least one place.
  if (places.empty()) return;
  for (Road& road : roads) {
    if (road.roadClass < 0 || !road.name.empty()) continue;
    const Point middle = Middle(road.line);
    // Only distance counts, not the kind of place: a hamlet 100 units away beats a city at 200.
    road.name = (*std::ranges::min(places, {}, [&](const Spot* place) { return Distance(place->at, middle); }))["name"];
  }
}

}  // namespace citydata
