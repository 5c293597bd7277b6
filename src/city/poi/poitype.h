#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// The kinds of places. Saves hold their numbers.
enum class PoiType {
  NONE,
  BANK,
  BRIDGE,
  BORDER_ROAD,
  BUILDING,
  COASTLINE,
  CONSTRUCTION,
  FIRE_STATION,
  HOSPITAL,
  PARK,
  POLICE_STATION,
  RAIL_CROSSING,
  RESTAURANT,
  ROAD,
  SCHOOL,
  DAUGHTER_SCHOOL,
  TALL_BUILDING,
  AIRPORT
};
ENUMERATORS(PoiType, NONE, BANK, BRIDGE, BORDER_ROAD, BUILDING, COASTLINE, CONSTRUCTION, FIRE_STATION, HOSPITAL, PARK,
            POLICE_STATION, RAIL_CROSSING, RESTAURANT, ROAD, SCHOOL, DAUGHTER_SCHOOL, TALL_BUILDING, AIRPORT)

// The others go by the nearest address.
constexpr bool ShowsItsName(PoiType type) {
  using enum PoiType;
  return type != NONE && type != BANK && type != RESTAURANT && type != DAUGHTER_SCHOOL;
}

}  // namespace corvantis
