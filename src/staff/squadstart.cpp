/*
 * Finds where a squad starts: a station of its service, else a road, else the middle of a
 * district. StationOrRoad is a template so that the same search runs on a whole city or on one
 * district.
 */
#include "staff/squadstart.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "core/collections/random.h"
#include "staff/squad.h"

namespace corvantis {
namespace {

template <class Area>
std::shared_ptr<Location> StationOrRoad(const Squad& squad, Area& area) {
  // Army squads and those without a vehicle have no kind of station and go on to the road. Only
  // one station is tried: if it is unknown, the road is next.
  if (const PoiType kind = StationOf(squad.Type()); kind != PoiType::NONE)
    if (auto station = area.GetNextStation(kind); station && !station->unknown) return station;
  auto road = area.GetPoiOfType(PoiType::ROAD);
  return road && !road->unknown ? road : nullptr;
}

std::shared_ptr<Location> MiddleOf(const std::shared_ptr<District>& district) {
  return std::make_shared<Location>(district, district->shape.CenterPoint(), nullptr);
}

}  // namespace

PoiType StationOf(ObjectType service) {
  switch (service) {
    case ObjectType::POLICE:
      return PoiType::POLICE_STATION;
    case ObjectType::MEDICAL:
      return PoiType::HOSPITAL;
    case ObjectType::FIRE:
      return PoiType::FIRE_STATION;
    default:
      return PoiType::NONE;
  }
}

std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, const CityArea& city) {
  const auto place = StationOrRoad(squad, city);
  // The city needs at least one district for this.
  return place ? place : MiddleOf(RandomElement(city.districts));
}

std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, District& district) {
  const auto place = StationOrRoad(squad, district);
  // Works only for a district owned by a shared_ptr; otherwise shared_from_this throws.
  return place ? place : MiddleOf(district.shared_from_this());
}

}  // namespace corvantis
