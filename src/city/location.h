#pragma once
#include <memory>
#include <string>

#include "city/poi/poiinfo.h"
#include "city/poi/poitype.h"
#include "engine/base/type.h"

namespace corvantis {

class District;

// A place in the city, with the address that the player is told.
class Location {
 public:
  static constexpr const char* typeName = "Location";
  static void Describe(engine::Members<Location>& members);

  Location(const std::shared_ptr<District>& district, const PoiInfo& poi, PoiType poiType);
  Location(const std::shared_ptr<District>& district, engine::Vector3 position, std::shared_ptr<NavConnection> road);

  PoiType poiType = PoiType::NONE;  // what was asked for
  std::weak_ptr<District> district;
  engine::Vector3 position;
  std::shared_ptr<NavConnection> road;
  std::string address;
  bool unknown = false;  // nothing was found: the position means nothing
  // Of one that a script placed near another: that other one, and there the way back.
  std::shared_ptr<Location> cityDataFuncLibraryNearLocation;
  std::weak_ptr<Location> cityDataFuncLibraryNearLocationSecondWay;

  // The nearest address in the district; its id where it has none; empty without a district.
  std::string GetAddress(engine::Vector3 at) const;
  std::string ToString() const;
};

}  // namespace corvantis
