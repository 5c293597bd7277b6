#include "citydata/homes.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "citydata/grid.h"
#include "citydata/lines.h"
#include "core/geo/streetaddress.h"

namespace citydata {
namespace {

// All in metres.
constexpr double PLOT = 25;      // from one house to the next
constexpr double YARD = 16;      // from the middle of a street to that of a house
constexpr double MAIN_ROAD = 4;  // more, since that road is wider
constexpr double AROUND = 150;   // a neighbourhood
constexpr double HOUSE = 110;    // square metres
constexpr double LARGEST = 500;  // square metres of a building that count as houses

constexpr double MAPPED = 0.6;   // with this share of its houses drawn, the rest of a neighbourhood is really empty
constexpr int TOWN = 30;         // plots in a neighbourhood; a lone road through the country has fewer
constexpr int LONG_STREET = 40;  // plots: one that is no mere lane
constexpr uint32_t FARM = 4;     // plots from one farm to the next

struct Plot {
  const Way* street;
  Point at;
  double alongX, alongY;  // the street's direction, as long as a metre
  uint32_t luck;          // the same in each run
  bool isOnLongStreet;
};

bool IsHome(const Way& way) { return way.Is("highway", {"residential", "living_street"}); }

bool MayHaveHouses(const Way& way) {
  return (IsHome(way) || way.Is("highway", {"unclassified", "tertiary", "secondary", "primary"})) && !way.IsBridge() &&
         !way.Has("tunnel") && !way.Has("junction") && way["area"] != "yes" && !corvantis::HasNoHouses(way["name"]);
}

uint32_t Mix(uint64_t number) {
  number = (number ^ number >> 31) * 0x9E3779B97F4A7C15;
  return static_cast<uint32_t>(number >> 32);
}

// Which land has no room for a house.
class Ground {
 public:
  Ground(const Extract& extract, const Box& box) : grid_(Grid::OverTiles(box, 512)), isTaken_(grid_.Count()) {
    std::vector<const Area*> areas;
    for (const Area& area : extract.areas)
      if (IsToldApart(area)) areas.push_back(&area);
    std::ranges::stable_sort(areas, std::greater(), &Area::SquareMeters);
    for (const Area* area : areas) Take(area->rings, !area->Is("landuse", {"residential"}));
    for (const Area& area : extract.areas)
      if (area.Has("building")) TakeAll(area.rings);
    for (const Way& way : extract.ways)
      if (const auto reach = ReachOf(way)) Take(way.line, *reach);
  }

  bool IsFree(const Path& house) const {
    bool isFree = std::ranges::all_of(house, [&](Point corner) { return grid_.IndexAt(corner) >= 0; });
    const auto look = [&](int cell) { isFree = isFree && !isTaken_[cell]; };
    grid_.VisitLine(Closed(house), look);
    grid_.VisitArea({house}, look);
    return isFree;
  }

  void TakeAll(const Paths& rings) {
    Take(rings, true);
    for (const Path& ring : rings) Take(Closed(ring), 0);
  }

 private:
  static bool IsToldApart(const Area& area) {
    return area.Has("landuse") || area.Has("leisure") || area.Has("natural") || area.Has("amenity") ||
           area.Has("aeroway") || area.Has("military") || area.Has("man_made") || area.Has("power") ||
           area.Has("tourism") || area.Has("highway") || area.IsWater();
  }

  // How many metres a road needs to each side of its line, which is some metres wide itself.
  static std::optional<double> ReachOf(const Way& way) {
    if (way.Has("tunnel") || !(way.Has("highway") || way.Has("railway") || way.Has("waterway"))) return {};
    if (way.Is("highway", {"motorway", "trunk"}) || way.Is("railway", {"rail", "light_rail"})) return 15;
    if (way.Is("highway", {"primary", "secondary"}) || way.Is("waterway", {"river", "canal"})) return 9;
    return way.Is("highway", {"tertiary", "unclassified", "residential", "living_street", "service"}) ? 5 : 0;
  }

  void Take(const Paths& rings, bool isTaken) {
    grid_.VisitArea(rings, [&](int cell) { isTaken_[cell] = isTaken; });
  }
  void Take(const Path& line, double reach) {
    grid_.VisitLine(line, [&](int cell) {
      isTaken_[cell] = true;
      if (reach > 0) grid_.VisitAround(grid_.Center(cell), reach, [&](int near) { isTaken_[near] = true; });
    });
  }

  Grid grid_;
  std::vector<bool> isTaken_;
};

// How many houses there should be around a place, and how many the map has.
class Neighbourhoods {
 public:
  explicit Neighbourhoods(const Box& box) : grid_(Grid::OverTiles(box, 32)), plots_(grid_.Count()), built_(plots_) {}

  void AddPlot(Point at) { Add(plots_, at, 1); }
  void AddBuilding(const Building& building) {
    const double unit = GroundMeters(building.rings.front().front());
    Add(built_, Middle(building.rings.front()), std::min(AreaOf(building.rings) * unit * unit, LARGEST) / HOUSE);
  }
  bool IsTown(Point at) const { return Around(plots_, at) >= TOWN; }
  bool IsMapped(Point at) const { return Around(built_, at) > MAPPED * Around(plots_, at); }

 private:
  void Add(std::vector<float>& sums, Point at, double number) {
    if (const int cell = grid_.IndexAt(at); cell >= 0) sums[cell] += static_cast<float>(number);
  }
  double Around(const std::vector<float>& sums, Point at) const {
    double sum = 0;
    grid_.VisitAround(at, AROUND, [&](int cell) { sum += sums[cell]; });
    return sum;
  }

  Grid grid_;
  std::vector<float> plots_, built_;
};

std::vector<Plot> PlotsAlong(const Way& way) {
  const double meter = 1 / GroundMeters(way.line.front());
  const int count = static_cast<int>(std::lround(Length(way.line) / meter / PLOT));
  const double step = Length(way.line) / std::max(count, 1);
  std::vector<Plot> plots;
  double next = step / 2;
  for (size_t i = 1; i < way.line.size(); ++i) {
    const Point a = way.line[i - 1], b = way.line[i];
    const double length = std::max(Distance(a, b), 1.0), x = (b.X - a.X) / length, y = (b.Y - a.Y) / length;
    for (; next < length && std::ssize(plots) < 2 * count; next += step)
      for (const int side : {-1, 1}) {
        const uint32_t luck = Mix(way.id * 4096 + plots.size());
        const double yard = side * meter * (YARD + (IsHome(way) ? 0 : MAIN_ROAD) + luck % 4);
        const Point at{std::llround(a.X + next * x - yard * y), std::llround(a.Y + next * y + yard * x)};
        plots.push_back({&way, at, x * meter, y * meter, luck, 2 * count > LONG_STREET});
      }
    next -= length;
  }
  return plots;
}

// Its front lies along the street.
Path HouseOn(const Plot& plot) {
  const double width = 5 + plot.luck / 8 % 3, depth = 4 + plot.luck / 64 % 2;
  Path house;
  for (const auto& [x, y] : {std::pair(-width, -depth), {width, -depth}, {width, depth}, {-width, depth}})
    house.emplace_back(std::llround(plot.at.X + x * plot.alongX - y * plot.alongY),
                       std::llround(plot.at.Y + x * plot.alongY + y * plot.alongX));
  return house;
}

}  // namespace

void MakeUpHouses(const Extract& extract, const Box& box, std::vector<Building>& houses) {
  Neighbourhoods around(box);
  for (const Building& building : houses) around.AddBuilding(building);
  std::vector<Plot> plots;
  for (const Way& way : extract.ways) {
    if (!MayHaveHouses(way)) continue;
    for (const Plot& plot : PlotsAlong(way)) {
      if (!box.Contains(plot.at)) continue;
      if (IsHome(way)) around.AddPlot(plot.at);
      plots.push_back(plot);
    }
  }
  std::erase_if(plots, [&](const Plot& plot) {
    const bool isFarm = plot.luck % FARM == 0;
    const bool isHome = IsHome(*plot.street) && (isFarm || !plot.isOnLongStreet);
    return around.IsMapped(plot.at) || !(isHome || around.IsTown(plot.at));
  });
  if (plots.empty()) return;
  Ground ground(extract, box);
  for (const Plot& plot : plots) {
    const Path house = HouseOn(plot);
    if (!ground.IsFree(house)) continue;
    ground.TakeAll({house});
    Building& building = houses.emplace_back();
    building.id = -2 * static_cast<int64_t>(houses.size()) - 1;
    building.rings = {house};
    building.height = 8;
    building.address.street = (*plot.street)["name"];
    building.isMadeUp = true;
  }
}

}  // namespace citydata
