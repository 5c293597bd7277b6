#pragma once
#include <memory>

#include "engine/base/members.h"

namespace corvantis {

class Location;

// What scripts may ask about the city:  location = Near($bank.location)
class CityDataFuncLibrary {
 public:
  static constexpr const char* typeName = "CityDataFuncLibrary";
  static void Describe(engine::Members<CityDataFuncLibrary>& members);

  // On a road some way off. The two locations remember each other, so that one can follow when the other moves.
  static std::shared_ptr<Location> Near(const std::shared_ptr<Location>& location);
  // The same without that link.
  static std::shared_ptr<Location> NearStatic(const Location& location);
  // Up to one world unit off, on a road or not.
  static std::shared_ptr<Location> NearInPerimeter(Location& location);
  // At the far end of a neighbouring road; where there is none, the same place.
  static std::shared_ptr<Location> NearByRoad(Location& location);
};

}  // namespace corvantis
