#include "citydata/land.h"

#include <algorithm>

namespace citydata {
namespace {

constexpr double STREET_REACH = 45;  // metres from a street within which houses stand
constexpr double SHOP_REACH = 30;
constexpr double ESTATE_SIZE = 40000;  // square metres from which commercial land is halls and yards, not shops

Land LandOf(const Area& area) {
  if (area.IsWater()) return Land::WATER;
  if (area.Is("landuse", {"forest"}) || area.Is("natural", {"wood", "scrub"})) return Land::FOREST;
  if (area.Is("landuse", {"commercial"})) return area.SquareMeters() > ESTATE_SIZE ? Land::INDUSTRIAL : Land::BUSINESS;
  if (area.Is("landuse", {"retail"}) || area.Is("shop", {"mall", "supermarket"})) return Land::BUSINESS;
  if (area.Is("landuse", {"industrial", "port", "quarry", "landfill", "railway"})) return Land::INDUSTRIAL;
  if (area.Is("landuse", {"residential", "garages"})) return Land::RESIDENTIAL;
  if (area.Is("landuse", {"grass", "meadow", "village_green", "cemetery", "allotments", "recreation_ground", "orchard",
                          "vineyard"}) ||
      area.Is("leisure", {"park", "garden", "pitch", "golf_course", "sports_centre", "stadium", "nature_reserve"}) ||
      area.Is("natural", {"wetland", "grassland", "heath", "beach"}))
    return Land::GREEN;
  return Land::OPEN;
}

}  // namespace

LandMap SurveyLand(const Extract& extract, const Grid& grid) {
  LandMap map{grid, std::vector<Land>(grid.Count()), std::vector<uint8_t>(grid.Count())};
  // What is told in detail lies on top of what is told at large.
  std::vector<const Area*> areas;
  for (const Area& area : extract.areas) {
    if (LandOf(area) != Land::OPEN) areas.push_back(&area);
    if (area.Has("building")) grid.VisitArea(area.rings, [&](int cell) { map.built[cell] = 1; });
  }
  std::stable_sort(areas.begin(), areas.end(),
                   [](const Area* a, const Area* b) { return a->SquareMeters() > b->SquareMeters(); });
  for (const Area* area : areas)
    grid.VisitArea(area->rings, [&, land = LandOf(*area)](int cell) { map.land[cell] = land; });

  // Many maps leave out what goes without saying: houses line streets, and shops make a place of business.
  const auto fill = [&map](Land land) {
    return [&map, land](int cell) {
      if (map.land[cell] == Land::OPEN) map.land[cell] = land;
    };
  };
  for (const Spot& spot : extract.spots)
    if (spot.Has("shop") || spot.Has("office") || spot.Is("amenity", {"bank", "restaurant", "cafe", "pub", "cinema"}))
      grid.VisitAround(spot.at, SHOP_REACH, [&](int cell) {
        if (map.land[cell] == Land::OPEN || map.land[cell] == Land::RESIDENTIAL) map.land[cell] = Land::BUSINESS;
      });
  for (const Way& way : extract.ways) {
    if (!way.Is("highway", {"residential", "living_street"})) continue;
    grid.VisitLine(way.line,
                   [&](int cell) { grid.VisitAround(grid.Center(cell), STREET_REACH, fill(Land::RESIDENTIAL)); });
  }
  return map;
}

}  // namespace citydata
