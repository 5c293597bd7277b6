#include "citydata/districts.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>

#include "citydata/lines.h"
#include "citydata/regions.h"

namespace citydata {
namespace {

constexpr int CELLS_PER_TILE = 128;
constexpr double LAKE_SIZE = 500000;  // square metres from which water belongs to no district

// Detours on open ground, in metres, that are as dear as crossing the barrier.
double BarrierOf(const Way& way) {
  if (way.Is("highway", {"motorway", "trunk", "primary"})) return 600;
  if (way.Is("railway", {"rail"}) && !way.Has("service")) return 800;
  if (way.Is("highway", {"secondary"}) || way.Is("waterway", {"river"})) return 500;
  return way.Is("highway", {"tertiary"}) ? 200 : 0;
}

bool IsLake(const Area& area) {
  return area.Is("natural", {"water"}) && !area.Is("water", {"river"}) && area.SquareMeters() > LAKE_SIZE;
}

std::vector<uint16_t> CostsOf(const Extract& extract, const Grid& grid, const Path& outline) {
  std::vector<uint16_t> costs(grid.Count(), 0);
  const double cell = GroundMeters(grid.Center(grid.Count() / 2)) * grid.cellSize;
  const auto raise = [&](double meters) {
    return [&costs, least = static_cast<uint16_t>(std::max(1.0, meters / cell))](int index) {
      if (costs[index]) costs[index] = std::max(costs[index], least);
    };
  };
  grid.VisitArea({outline}, [&](int index) { costs[index] = 1; });
  for (const Area& area : extract.areas)
    if (area.IsWater()) grid.VisitArea(area.rings, raise(170));
  for (const Way& way : extract.ways)
    if (const double barrier = BarrierOf(way)) grid.VisitLine(way.line, raise(barrier));
  for (const Area& area : extract.areas)
    if (IsLake(area)) grid.VisitArea(area.rings, [&](int index) { costs[index] = 0; });
  return costs;
}

std::vector<Path> GuidesOf(const Extract& extract, const Path& outline) {
  std::vector<Path> guides{Closed(outline)};
  for (const Way& way : extract.ways)
    if (BarrierOf(way)) guides.push_back(way.line);
  for (const Area& area : extract.areas) {
    if (!IsLake(area)) continue;
    for (const Path& ring : area.rings) guides.push_back(Closed(ring));
  }
  return guides;
}

// How many roads each region has, and how many lead from one to another.
struct Links {
  std::vector<int> roads;
  std::map<std::pair<int, int>, int> between;
};

Links CountLinks(const std::vector<Road>& roads, const Grid& grid, const std::vector<int>& regions, size_t count) {
  Links links{std::vector<int>(count), {}};
  const auto at = [&](Point p) {
    const int cell = grid.IndexAt(p);
    return cell < 0 ? NO_REGION : regions[cell];
  };
  for (const Road& road : roads) {
    if (road.roadClass < 0) continue;
    if (const int middle = at(Middle(road.line)); middle != NO_REGION) ++links.roads[middle];
    const int from = at(road.line.front()), to = at(road.line.back());
    if (from == to || from == NO_REGION || to == NO_REGION) continue;
    ++links.between[{from, to}];
    ++links.between[{to, from}];
  }
  return links;
}

// Regions from `count` on belong to no district; the smallest joins a neighbour first.
void JoinRegions(const std::vector<Road>& roads, const Grid& grid, std::vector<int>& regions, int count, int all) {
  std::vector<int> open(all - count);
  std::iota(open.begin(), open.end(), count);
  while (!open.empty()) {
    const Links links = CountLinks(roads, grid, regions, all);
    const auto smallest =
        std::min_element(open.begin(), open.end(), [&](int a, int b) { return links.roads[a] < links.roads[b]; });
    const int region = *smallest;
    open.erase(smallest);
    int joined = NO_REGION;
    double best = 0;
    for (const auto& [pair, number] : links.between) {
      // Neighbours with few roads of their own need them more.
      const double bond = number / std::sqrt(links.roads[pair.second] + 50.0);
      if (pair.first == region && bond > best) joined = pair.second, best = bond;
    }
    std::replace(regions.begin(), regions.end(), region, joined);
  }
}

}  // namespace

Districts GrowDistricts(const Extract& extract, const std::vector<Road>& roads, const Path& outline,
                        const std::vector<Suburb>& suburbs) {
  Box box;
  box.Add(outline);
  Districts districts;
  districts.grid = Grid::OverTiles(box, CELLS_PER_TILE);
  const Grid& grid = districts.grid;
  std::vector<uint16_t> costs = CostsOf(extract, grid, outline);
  std::vector<int> seeds, regionOf;
  int count = 0;
  for (const Suburb& suburb : suburbs) count = std::max(count, suburb.district + 1);
  int all = count;
  for (const Suburb& suburb : suburbs) {
    seeds.push_back(grid.IndexAt(suburb.center));
    costs.at(seeds.back()) = 1;
    regionOf.push_back(suburb.district < 0 ? all++ : suburb.district);
  }
  districts.cells = GrowRegions(grid, costs, seeds);
  for (int& region : districts.cells)
    if (region != NO_REGION) region = regionOf[region];
  JoinRegions(roads, grid, districts.cells, count, all);

  std::vector<Border> borders = TraceBorders(grid, districts.cells);
  SmoothBorders(borders, grid, GuidesOf(extract, outline));
  const Links links = CountLinks(roads, grid, districts.cells, count);
  for (int i = 0; i < count; ++i) districts.list.push_back({RingsOf(i, borders), links.roads[i]});
  return districts;
}

}  // namespace citydata
