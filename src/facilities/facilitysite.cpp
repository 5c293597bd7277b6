#include "facilities/facilitysite.h"

#include "city/cityarea.h"
#include "city/citytilemap.h"
#include "game/gamemanager.h"
#include "map/fire/bigfiregrid.h"

namespace corvantis::FacilitySite {

bool IsLand(engine::Vector3 place) {
  const engine::Vector2 size = GameManager::instance->cityTileMap->grid.WorldSize();
  const bool isOnMap = place.x >= 0 && place.x < size.x && -place.z >= 0 && -place.z < size.y;
  return isOnMap && !BigFireGrid::InCity(place).isWater;
}

std::shared_ptr<District> DistrictForStation(engine::Vector3 place) {
  if (!IsLand(place) || !BigFireGrid::InCity(place).hasRoad) return nullptr;
  const CityArea& city = *GameManager::instance->cityArea;
  return city.GetDistrictForRoad(city.GetClosestRoad(place).get());
}

}  // namespace corvantis::FacilitySite
