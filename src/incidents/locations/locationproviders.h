// Who tells an incident where its scenes are.
#pragma once
#include <memory>

#include "city/poi/poitype.h"
#include "engine/base/math.h"

namespace corvantis {

class CityArea;
class District;
class Location;
class NavConnection;

class ILocationProvider {
 public:
  virtual ~ILocationProvider() = default;

  // Null or `unknown` where there is no such place.
  virtual std::shared_ptr<Location> GetPOI(PoiType type) const = 0;
  virtual std::shared_ptr<NavConnection> GetRoadAtPosition(engine::Vector3 position) const = 0;
};

// Away from the units: in the district, or without one anywhere in the city.
class CityLocationProvider : public ILocationProvider {
 public:
  CityLocationProvider(std::weak_ptr<CityArea> cityArea, std::weak_ptr<District> district);

  std::shared_ptr<Location> GetPOI(PoiType type) const override;
  std::shared_ptr<NavConnection> GetRoadAtPosition(engine::Vector3 position) const override;

 private:
  virtual float MinDistance() const;

  std::weak_ptr<CityArea> cityArea_;
  std::weak_ptr<District> district_;
};

// Anywhere in the city, and farther from the units.
class CallLocationProvider final : public CityLocationProvider {
 public:
  explicit CallLocationProvider(std::weak_ptr<CityArea> cityArea) : CityLocationProvider(std::move(cityArea), {}) {}

 private:
  float MinDistance() const override;
};

// Everything at the world's origin, for incidents that are built without a city.
class ZeroLocationProvider final : public ILocationProvider {
 public:
  std::shared_ptr<Location> GetPOI(PoiType type) const override;
  std::shared_ptr<NavConnection> GetRoadAtPosition(engine::Vector3) const override { return nullptr; }
};

}  // namespace corvantis
