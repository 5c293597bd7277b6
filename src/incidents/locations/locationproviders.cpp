/*
 * Supplies incidents with places and roads. The city provider gathers the current occupants and
 * asks its district, or else the whole city, for a place far enough from them. Calls use the same
 * search and replace only the distance, through the virtual MinDistance. The provider for
 * incidents without a city needs neither map nor game.
 */
#include "incidents/locations/locationproviders.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "incidents/locations/incidentlocation.h"

namespace corvantis {

CityLocationProvider::CityLocationProvider(std::weak_ptr<CityArea> cityArea, std::weak_ptr<District> district)
    : cityArea_(std::move(cityArea)), district_(std::move(district)) {}

std::shared_ptr<Location> CityLocationProvider::GetPOI(PoiType type) const {
  const MapOccupants occupants = IncidentLocation::Occupants();
  // A district that was never given and one that no longer exists look the same here: both widen
  // the search to the city. If that is gone too, the result is null.
  if (const auto district = district_.lock())
    return district->GetPoiOfTypeAwayFromUnitsAndIncydents(type, occupants, MinDistance());
  const auto city = cityArea_.lock();
  return city ? city->GetPoiOfTypeAwayFromUnits(type, occupants, MinDistance()) : nullptr;
}

std::shared_ptr<NavConnection> CityLocationProvider::GetRoadAtPosition(engine::Vector3 position) const {
  if (const auto district = district_.lock()) return district->poi->GetClosestRoad(position);
  const auto city = cityArea_.lock();
  return city ? city->GetClosestRoad(position) : nullptr;
}

float CityLocationProvider::MinDistance() const {
  return Config::instance().devConfig.incidents->minIncidentDistanceFromUnits;
}

float CallLocationProvider::MinDistance() const {
  return Config::instance().devConfig.incidents->minCallDistanceFromUnits;
}

std::shared_ptr<Location> ZeroLocationProvider::GetPOI(PoiType type) const {
  // The location has no district, so code that uses it must not rely on one.
  return std::make_shared<Location>(nullptr, PoiInfo(), type);
}

}  // namespace corvantis
