#pragma once
#include "city/poi/poi.h"

namespace corvantis {

// Where those come from who aren't the player's: stations outside the districts, and roads that leave the map.
class SpawnPoints : public POI {
 public:
  SpawnPoints(const MapShare& remaining, const CityGeometryConfig& config);
};

}  // namespace corvantis
