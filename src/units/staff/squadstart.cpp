#include "units/staff/squadstart.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "core/collections/random.h"
#include "engine/base/log.h"
#include "units/staff/squad.h"
#include "units/staff/teammember.h"

namespace corvantis {
namespace {

template <class Area>
std::shared_ptr<Location> StationOrRoadIn(const Squad& squad, Area& area) {
  if (const PoiType kind = StationOf(squad.Type()); kind != PoiType::NONE)
    if (auto station = area.GetNextStation(kind); station && !station->unknown) return station;
  auto road = area.GetPoiOfType(PoiType::ROAD);
  return road && !road->unknown ? road : nullptr;
}

std::shared_ptr<Location> Origin(const std::shared_ptr<District>& district) {
  return std::make_shared<Location>(district, engine::Vector3{}, nullptr);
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

std::shared_ptr<Location> StationOrRoad(const Squad& squad, const CityArea& city) {
  return StationOrRoadIn(squad, city);
}

std::shared_ptr<Location> StationOrRoad(const Squad& squad, District& district) {
  return StationOrRoadIn(squad, district);
}

std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, const CityArea& city) {
  const auto place = StationOrRoad(squad, city);
  return place ? place : Origin(RandomElementOrDefault(city.districts));
}

std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, District& district) {
  const auto place = StationOrRoad(squad, district);
  return place ? place : Origin(district.shared_from_this());
}

float DriverSkill(const Squad& squad) {
  if (squad.members.empty()) {
    engine::LogWarning("No driver for unit - using default");
    return 0.5f;
  }
  const auto driver = squad.GetDriver();
  return std::max(driver ? driver->drivingSkill : 0, 0.05f);
}

}  // namespace corvantis
