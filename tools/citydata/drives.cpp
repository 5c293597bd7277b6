/*
 * Finds how long the usual emergency drive is in each district. Roads become a directed graph of
 * junctions, and one shortest-path search per service starts at all its stations at once. A
 * reached road then hands the distance of its source junction to the district around its middle. A
 * district keeps the largest median of the three services, or 0 where none reached it.
 */
#include "citydata/drives.h"

#include <algorithm>
#include <queue>
#include <unordered_map>

#include "citydata/lines.h"

namespace citydata {
namespace {

struct Lane {
  int64_t to;
  double length;
};
using Lanes = std::unordered_map<int64_t, std::vector<Lane>>;
using Ways = std::unordered_map<int64_t, double>;  // to each junction, in kilometres

Lanes LanesOf(const std::vector<Road>& roads) {
  Lanes lanes;
  for (const Road& road : roads) {
    // The scale at the road's first point serves for its whole length, so a line must not be
    // empty.
    const double length = Length(road.line) * GroundMeters(road.line.front()) / 1000;
    lanes[road.source].push_back({road.target, length});
    if (!road.isOneWay) lanes[road.target].push_back({road.source, length});
  }
  return lanes;
}

Ways WaysFrom(const std::vector<int64_t>& junctions, const Lanes& lanes) {
  using Step = std::pair<double, int64_t>;
  std::priority_queue<Step, std::vector<Step>, std::greater<>> front;
  for (const int64_t junction : junctions) front.push({0, junction});
  Ways ways;
  while (!front.empty()) {
    const auto [way, junction] = front.top();
    front.pop();
    const auto leaving = lanes.find(junction);
    // The queue yields the shortest way first, so a later entry for the same junction fails to
    // emplace and is dropped. Emplacing comes before the test for lanes, so that dead ends get
    // their distance too.
    if (!ways.emplace(junction, way).second || leaving == lanes.end()) continue;
    for (const Lane& lane : leaving->second) front.push({way + lane.length, lane.to});
  }
  return ways;
}

}  // namespace

std::vector<double> LongestDrives(const std::vector<Road>& roads, const std::vector<Place>& places, size_t districts,
                                  const std::function<int(Point)>& districtAt) {
  std::vector<double> longest(districts);
  const Lanes lanes = LanesOf(roads);
  for (const char* service : {"police", "hospital", "fire_station"}) {
    std::vector<int64_t> stations;
    for (const Place& place : places) {
      const Point at = Middle(place.outline);
      // Without roads min_element would return the end, which must not be dereferenced.
      if (place.type != service || districtAt(at) < 0 || roads.empty()) continue;
      const auto gap = [&](const Road& road) { return Distance(road.line.front(), at); };
      stations.push_back(std::ranges::min_element(roads, {}, gap)->source);
    }
    if (stations.empty()) continue;
    const Ways ways = WaysFrom(stations, lanes);
    std::vector<std::vector<double>> drives(districts);
    for (const Road& road : roads)
      if (const int district = districtAt(Middle(road.line)); district >= 0)
        if (const auto way = ways.find(road.source); way != ways.end()) drives[district].push_back(way->second);
    for (size_t i = 0; i < districts; ++i) {
      if (drives[i].empty()) continue;
      // The upper median: of 4 drives it is the third shortest.
      const auto usual = drives[i].begin() + drives[i].size() / 2;
      std::ranges::nth_element(drives[i], usual);
      longest[i] = std::max(longest[i], *usual);
    }
  }
  return longest;
}

}  // namespace citydata
