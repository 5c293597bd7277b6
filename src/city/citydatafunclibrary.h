#pragma once
#include <functional>
#include <memory>

#include "engine/base/math.h"
#include "engine/base/members.h"

namespace corvantis {

class Location;

// What scripts may ask about the city:  location = Near($bank.location)
class CityDataFuncLibrary {
 public:
  static constexpr const char* typeName = "CityDataFuncLibrary";
  static void Describe(engine::Members<CityDataFuncLibrary>& members);

  using PlaceTest = std::function<bool(engine::Vector3)>;
  // `isTaken` tells of places where something else has happened.
  explicit CityDataFuncLibrary(PlaceTest isTaken = {}) : isTaken_(std::move(isTaken)) {}

  // On a road some way off. The two locations remember each other, so that one can follow when the other moves.
  std::shared_ptr<Location> Near(const std::shared_ptr<Location>& location) const;
  // The same without that link.
  static std::shared_ptr<Location> NearStatic(const Location& location, const PlaceTest& isTaken = {});
  // Up to one world unit off, on a road or not.
  static std::shared_ptr<Location> NearInPerimeter(Location& location);
  // At the far end of a neighbouring road; where there is none, the same place.
  static std::shared_ptr<Location> NearByRoad(Location& location);

 private:
  PlaceTest isTaken_;
};

}  // namespace corvantis
