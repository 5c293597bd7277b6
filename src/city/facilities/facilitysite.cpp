/*
 * Tells whether a place is land, and which district a station there would belong to. A place on
 * land leads to the closest road, that road to its district, and the district's roads are then
 * searched for a node close by. Map and city are read through the game manager, which must have
 * both before a call.
 */
#include "city/facilities/facilitysite.h"

#include <algorithm>
#include <cmath>

#include "city/cityarea.h"
#include "city/district.h"
#include "duty/gamemanager.h"
#include "map/citytilemap.h"
#include "map/data/citydata.h"
#include "map/data/minigriddata.h"
#include "map/paths/citypointnode.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"

namespace corvantis::FacilitySite {
namespace {

constexpr float FARTHEST_FROM_ROAD = 0.4f;  // world units, from a junction or a bend

bool PassesBy(const NavConnection& road, engine::Vector3 place) {
  const auto isNear = [&](engine::Vector3 node) { return Distance(node, place) <= FARTHEST_FROM_ROAD; };
  // Distances go to nodes alone: beside the middle of a long straight stretch a place does not
  // pass.
  return isNear(road.GetPoint()) || std::ranges::any_of(road.interiorNodes, isNear, &CityPointNode::position);
}

}  // namespace

bool IsLand(engine::Vector3 place) {
  const CityTileMap& map = *GameManager::instance->cityTileMap;
  // The map runs towards negative z: where it is 100 deep, z = -25 gives 0.25, which is row 2 of
  // 8.
  const float east = place.x / map.grid.WorldSize().x, south = -place.z / map.grid.WorldSize().y;
  if (!(east >= 0 && east < 1 && south >= 0 && south < 1)) return false;
  const auto& cells = map.cityData->minigridData;
  // Without water data, every place within the map counts as land.
  if (!cells || cells->hasWater.empty()) return true;
  const auto& row = cells->hasWater[static_cast<size_t>(double(south) * cells->hasWater.size())];
  return row.empty() || !row[static_cast<size_t>(double(east) * row.size())];
}

std::shared_ptr<District> DistrictForStation(engine::Vector3 place) {
  const CityArea& city = *GameManager::instance->cityArea;
  const auto nearest = IsLand(place) ? city.GetClosestRoad(place) : nullptr;
  const auto district = nearest ? city.GetDistrictForRoad(nearest.get()) : nullptr;
  const auto passes = [&](const auto& road) { return PassesBy(*road, place); };
  // Any road of the district will do, not just the closest one.
  return district && std::ranges::any_of(district->NavConnections(), passes) ? district : nullptr;
}

}  // namespace corvantis::FacilitySite
