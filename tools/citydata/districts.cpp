#include "citydata/districts.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <map>
#include <numeric>
#include <utility>

#include "citydata/lines.h"
#include "citydata/outline.h"
#include "citydata/regions.h"

namespace citydata {
namespace {

constexpr int CELLS_PER_TILE = 128;
// Square kilometres. Crews of a wide district often come too late, and only a compact one keeps its open land then.
constexpr double WIDE = 30, COMPACT = 10;
constexpr double GAP_IN_THE_COUNTRY = 600;  // metres between streets that still lie inside
constexpr int ROADS_IN_THE_COUNTRY = 100;   // that such a district has at least
constexpr double LAKE_SIZE = 500000;        // square metres from which water belongs to no district

// Detours on open ground, in metres, that are as dear as crossing the barrier.
double BarrierOf(const Way& way) {
  if (way.Is("highway", {"motorway", "trunk", "primary"})) return 600;
  if (way.Is("railway", {"rail"}) && !way.Has("service")) return 800;
  if (way.Is("highway", {"secondary"}) || way.Is("waterway", {"river"})) return 500;
  return way.Is("highway", {"tertiary"}) ? 200 : 0;
}

bool IsStreet(const Way& way) { return way.Is("highway", {"residential", "unclassified", "living_street"}); }

bool IsLake(const Area& area) {
  return area.Is("natural", {"water"}) && !area.Is("water", {"river"}) && area.SquareMeters() > LAKE_SIZE;
}

std::vector<uint16_t> CostsOf(const Extract& extract, const Grid& grid, const Paths& outline) {
  std::vector<uint16_t> costs(grid.Count(), 0);
  const double cell = GroundMeters(grid.Center(grid.Count() / 2)) * grid.cellSize;
  const auto raise = [&](double meters) {
    return [&costs, least = static_cast<uint16_t>(std::max(1.0, meters / cell))](int index) {
      if (costs[index]) costs[index] = std::max(costs[index], least);
    };
  };
  grid.VisitArea(outline, [&](int index) { costs[index] = 1; });
  for (const Area& area : extract.areas)
    if (area.IsWater()) grid.VisitArea(area.rings, raise(170));
  for (const Way& way : extract.ways)
    if (const double barrier = BarrierOf(way)) grid.VisitLine(way.line, raise(barrier));
  return costs;
}

// Lakes belong to no district, but over bridges districts grow onto islands.
std::vector<bool> LakesOf(const Extract& extract, const Grid& grid) {
  std::vector<bool> isLake(grid.Count());
  for (const Area& area : extract.areas)
    if (IsLake(area)) grid.VisitArea(area.rings, [&](int index) { isLake[index] = true; });
  return isLake;
}

std::vector<Path> GuidesOf(const Extract& extract, const Paths& outline) {
  std::vector<Path> guides;
  for (const Path& ring : outline) guides.push_back(Closed(ring));
  for (const Way& way : extract.ways)
    if (BarrierOf(way) || IsStreet(way)) guides.push_back(way.line);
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

// Neighbours with few roads of their own need them more.
int BestNeighbour(int region, const Links& links) {
  int found = NO_REGION;
  double best = 0;
  for (const auto& [pair, number] : links.between) {
    const double bond = number / std::sqrt(links.roads[pair.second] + 50.0);
    if (pair.first == region && bond > best) found = pair.second, best = bond;
  }
  return found;
}

// Of the open regions the smallest joins a neighbour, until all have more roads than `enough`. Returns those left.
std::vector<int> JoinRegions(const std::vector<Road>& roads, Districts& districts, std::vector<int> open, int all,
                             int enough) {
  while (!open.empty()) {
    const Links links = CountLinks(roads, districts.grid, districts.cells, all);
    const auto smallest = std::ranges::min_element(open, {}, [&](int region) { return links.roads[region]; });
    if (links.roads[*smallest] > enough) break;
    districts.mostRoads = std::max(districts.mostRoads, links.roads[*smallest]);
    std::ranges::replace(districts.cells, *smallest, BestNeighbour(*smallest, links));
    open.erase(smallest);
  }
  return open;
}

// Those that can be reached from the largest: the others could never be taken on.
std::vector<int> Reachable(const std::vector<int>& regions, const Links& links) {
  if (regions.empty()) return {};
  std::set<int> reached{std::ranges::max(regions, {}, [&](int region) { return links.roads[region]; })};
  for (size_t known = 0; std::exchange(known, reached.size()) != reached.size();)
    for (const auto& [pair, number] : links.between)
      if (reached.contains(pair.first)) reached.insert(pair.second);
  return {reached.begin(), reached.end()};
}

// Each cell gets the position of its region in the list.
void Renumber(std::vector<int>& cells, const std::vector<int>& kept, int all) {
  std::vector<int> position(all, NO_REGION);
  for (size_t i = 0; i < kept.size(); ++i) position[kept[i]] = static_cast<int>(i);
  for (int& region : cells)
    if (region != NO_REGION) region = position[region];
}

// Returns the region of each suburb: its district, or one of its own after the `named` ones.
std::vector<int> Grow(const Extract& extract, const std::vector<Road>& roads, const Paths& outline,
                      const std::vector<Suburb>& suburbs, int named, Districts& districts) {
  std::vector<uint16_t> costs = CostsOf(extract, districts.grid, outline);
  const std::vector<bool> isLake = LakesOf(extract, districts.grid);
  std::vector<bool> isBridge(isLake.size());
  for (const Road& road : roads)
    if (road.isBridge) districts.grid.VisitLine(road.line, [&](int cell) { isBridge[cell] = true; });
  for (size_t cell = 0; cell < costs.size(); ++cell)
    if (isLake[cell] && !isBridge[cell]) costs[cell] = 0;
  std::vector<int> seeds, regionOf;
  for (const Suburb& suburb : suburbs) {
    seeds.push_back(districts.grid.IndexAt(suburb.center));
    costs.at(seeds.back()) = 1;
    regionOf.push_back(suburb.district < 0 ? named++ : suburb.district);
  }
  districts.cells = GrowRegions(districts.grid, costs, seeds);
  for (size_t cell = 0; cell < costs.size(); ++cell)
    if (int& region = districts.cells[cell]; region != NO_REGION) region = isLake[cell] ? NO_REGION : regionOf[region];
  return regionOf;
}

std::vector<int> Numbers(int first, int end) {
  std::vector<int> numbers(end - first);
  std::iota(numbers.begin(), numbers.end(), first);
  return numbers;
}

double SquareKilometers(const Districts& districts, int region) {
  const double side = districts.grid.cellSize * GroundMeters(districts.grid.origin) / 1000;
  return std::ranges::count(districts.cells, region) * side * side;
}

// Only the land around its heart on which streets lie close together stays.
void CutToStreets(const Extract& extract, Point heart, int region, Districts& districts) {
  std::vector<bool> isNear(districts.cells.size());
  for (const Paths& land : BuiltUpLand(extract, {extract.box.Outline()}, GAP_IN_THE_COUNTRY))
    if (IsInside(heart, land)) districts.grid.VisitArea(land, [&](int cell) { isNear[cell] = true; });
  for (size_t cell = 0; cell < isNear.size(); ++cell)
    if (districts.cells[cell] == region && !isNear[cell]) districts.cells[cell] = NO_REGION;
}

// Where villages lie so far apart that a district would be too wide, there are more and smaller ones, which end where
// their streets do.
std::vector<int> JoinSuburbs(const Extract& extract, const std::vector<Road>& roads, const std::vector<Suburb>& suburbs,
                             Districts& districts) {
  const int all = static_cast<int>(suburbs.size());
  const std::vector<int> grown = districts.cells;
  std::vector<int> joined = JoinRegions(roads, districts, Numbers(0, all), all, ROADS_TO_START_ON);
  const bool isWide =
      std::ranges::any_of(joined, [&](int region) { return SquareKilometers(districts, region) > WIDE; });
  if (isWide) {
    districts.cells = grown;
    joined = JoinRegions(roads, districts, Numbers(0, all), all, ROADS_IN_THE_COUNTRY);
  }
  joined = Reachable(joined, CountLinks(roads, districts.grid, districts.cells, all));
  if (!isWide) return joined;
  for (const int region : joined)
    if (SquareKilometers(districts, region) > COMPACT) CutToStreets(extract, suburbs[region].center, region, districts);
  const Links links = CountLinks(roads, districts.grid, districts.cells, all);
  std::erase_if(joined, [&](int region) { return links.roads[region] < ROADS_IN_THE_COUNTRY; });
  return joined;
}

}  // namespace

Districts GrowDistricts(const Extract& extract, const std::vector<Road>& roads, const Paths& outline,
                        const std::vector<Suburb>& suburbs) {
  Box box;
  box.Add(outline);
  Districts districts;
  const Grid& grid = districts.grid = Grid::OverTiles(box, CELLS_PER_TILE);
  const int named = std::ranges::max(suburbs, {}, &Suburb::district).district + 1;
  const std::vector<int> regionOf = Grow(extract, roads, outline, suburbs, named, districts);
  const int all = std::ranges::max(regionOf) + 1;
  if (named) JoinRegions(roads, districts, Numbers(named, all), all, INT_MAX);
  std::vector<int> kept = named ? Numbers(0, named) : JoinSuburbs(extract, roads, suburbs, districts);
  for (const Suburb& suburb : suburbs)
    if (suburb.isLeftOut) std::erase(kept, suburb.district);
  Renumber(districts.cells, kept, all);

  std::vector<const Suburb*> hearts;
  std::vector<int> seeds;
  for (const int region : kept) {
    hearts.push_back(&suburbs[std::ranges::find(regionOf, region) - regionOf.begin()]);
    seeds.push_back(grid.IndexAt(hearts.back()->center));
  }
  const std::vector<Path> guides = GuidesOf(extract, outline);
  KeepBlocksWhole(grid, guides, seeds, districts.cells);
  std::vector<Border> borders = TraceBorders(grid, districts.cells);
  SmoothBorders(borders, grid, guides);
  const Links links = CountLinks(roads, grid, districts.cells, kept.size());
  for (int i = 0; i < std::ssize(kept); ++i)
    districts.list.push_back({*hearts[i], RingsOf(i, borders), links.roads[i]});
  for (const auto& [pair, number] : links.between) districts.list[pair.first].neighbours.insert(pair.second);
  return districts;
}

std::vector<int> StagesOutward(const std::vector<District>& districts, Point center) {
  constexpr double SHARE_BEFORE_STAGE[] = {0.1, 0.33, 0.64};
  // With more, a duty would bring more incidents than a player can follow, and more money than there is to buy.
  constexpr ptrdiff_t MOST_IN_A_CAREER = 12;
  const int count = std::min(std::ssize(districts), MOST_IN_A_CAREER);
  std::vector<int> stages(districts.size(), NO_STAGE), open = Numbers(0, districts.size());
  std::set<int> adjoining;
  for (int placed = 0, stage = 0; placed < count; ++placed) {
    const auto next = std::ranges::min_element(open, {}, [&](int i) {
      return std::pair(!adjoining.contains(i), Distance(districts[i].heart.center, center));
    });
    if (stage < 3 && placed >= std::max(count > 4 ? 2.0 : 1.0, SHARE_BEFORE_STAGE[stage] * count)) ++stage;
    stages[*next] = stage;
    adjoining.insert(districts[*next].neighbours.begin(), districts[*next].neighbours.end());
    open.erase(next);
  }
  return stages;
}

}  // namespace citydata
