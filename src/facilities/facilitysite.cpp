#include "facilities/facilitysite.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "duty/gamemanager.h"
#include "map/citytilemap.h"
#include "map/paths/citypointnode.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"
#include "simulation/fire/cityfire.h"

namespace corvantis::FacilitySite {
namespace {

constexpr float FARTHEST_FROM_ROAD = 0.4f;  // world units, from a junction or a bend

bool PassesBy(const NavConnection& road, engine::Vector3 place) {
  const auto isNear = [&](engine::Vector3 node) { return Distance(node, place) <= FARTHEST_FROM_ROAD; };
  return isNear(road.GetPoint()) || std::ranges::any_of(road.interiorNodes, isNear, &CityPointNode::position);
}

}  // namespace

bool IsLand(engine::Vector3 place) {
  const engine::Vector2 size = GameManager::instance->cityTileMap->grid.WorldSize();
  const bool isOnMap = place.x >= 0 && place.x < size.x && -place.z >= 0 && -place.z < size.y;
  return isOnMap && !CityFire::CellAt(place).isWater;
}

std::shared_ptr<District> DistrictForStation(engine::Vector3 place) {
  const CityArea& city = *GameManager::instance->cityArea;
  const auto nearest = IsLand(place) ? city.GetClosestRoad(place) : nullptr;
  const auto district = nearest ? city.GetDistrictForRoad(nearest.get()) : nullptr;
  const auto passes = [&](const auto& road) { return PassesBy(*road, place); };
  return district && std::ranges::any_of(district->NavConnections(), passes) ? district : nullptr;
}

}  // namespace corvantis::FacilitySite
