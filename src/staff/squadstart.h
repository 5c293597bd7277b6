// Where a squad's unit starts on the map.
#pragma once
#include <memory>

#include "catalogue/objecttype.h"
#include "city/poi/poitype.h"

namespace corvantis {

class CityArea;
class District;
class Location;
class Squad;

// NONE for a service that has no stations, such as the army.
PoiType StationOf(ObjectType service);

// The next station of its service in turn; failing that a road; failing that the middle of a district.
std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, const CityArea& city);
std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, District& district);

}  // namespace corvantis
