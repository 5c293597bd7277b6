/*
 * Sorts a district's share of the map into lists by kind, and serves its roads and stations from
 * them. The constructor fills everything but the roads; AddNavConnections comes later, since it
 * takes house numbers from the buildings already stored. Changes go through Set, which replaces a
 * whole list. Stations are handed out in turn, with one remembered index for each kind.
 */
#include "city/poi/areapoi.h"

#include <unordered_map>

#include "city/poi/mapshare.h"
#include "config/cityconfig.h"
#include "core/collections/lists.h"
#include "core/collections/shufflebydistance.h"
#include "core/geo/metricunits.h"
#include "core/geo/streetaddress.h"
#include "engine/base/log.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmroute.h"
#include "map/roads/navconnection.h"
#include "map/roads/navigation.h"
#include "map/roads/navnode.h"

namespace corvantis {
namespace {

// Keeps the order of the input, and shares the objects rather than copying them.
template <class T, class Test>
MapObjects Those(const std::vector<std::shared_ptr<T>>& all, Test test) {
  MapObjects objects;
  for (const auto& object : all)
    if (test(*object)) objects.push_back(object);
  return objects;
}

// Of the nearest house of their street, so that the numbers rise along it. Without one they keep their own.
void TakeHouseNumbers(const std::vector<std::shared_ptr<NavConnection>>& roads, const MapObjects& houses) {
  const float reach = MetricUnits::M(500);
  std::unordered_map<std::string, MapObjects> housesOf;
  for (const MapObject& house : houses) housesOf[StreetOf(house->GetAddress())].push_back(house);
  std::unordered_map<std::string, PoiList> streets;
  // A PoiList indexes its objects when it is built, so each street's houses are gathered first.
  for (auto& [street, list] : housesOf) streets.emplace(street, std::move(list));
  for (const auto& road : roads) {
    const auto street = road->name.empty() ? streets.end() : streets.find(StreetOf(road->name));
    if (street == streets.end()) continue;
    const MapObject nearest = street->second.Nearest(road->GetPoint());
    // The nearest house counts only within 500 metres; beyond that the road keeps its name.
    if (Distance(nearest->GetPoint(), road->GetPoint()) < reach) road->name = nearest->GetAddress();
  }
}

}  // namespace

AreaPOI::AreaPOI(const MapShare& share, const CityGeometryConfig& config) : POI(config) {
  using enum PoiType;
  // The threshold itself is tall: with 30, a building of 30 goes to TALL_BUILDING whatever its
  // amenity. A lower one with an amenity goes into neither list.
  const auto isTall = [&](const OsmBuilding& building) { return building.height >= config.tallBuildingHeight; };
  Set(TALL_BUILDING, Those(share.buildings, isTall));
  Set(BUILDING, Those(share.buildings, [&](const OsmBuilding& b) { return !isTall(b) && b.amenity.empty(); }));
  Set(BRIDGE, Those(share.highways, [](const OsmRoute& route) { return route.isBridge; }));
  Set(CONSTRUCTION, {share.constructionAreas.begin(), share.constructionAreas.end()});
  // From here on the places come from the share's points and are thinned by ProcessPoi, unlike the
  // lists above, which keep all that match.
  ProcessPoi(share, BANK, {"bank"});
  ProcessPoi(share, COASTLINE, {"coastline", "seashore"});  // older towns tell the sea apart
  ProcessPoi(share, RAIL_CROSSING, {"rail_crossing"});
  ProcessPoi(share, PARK, {"park"});
  ProcessPoi(share, RESTAURANT, {"restaurant", "bar", "pub", "cafe"});
  ProcessPoi(share, AIRPORT, {"airport"});
  for (const PoiType type : {SCHOOL, FIRE_STATION, HOSPITAL, POLICE_STATION})
    ProcessPoi(share, type, {PoiTypeToName(type)});
}

void AreaPOI::AddNavConnections(const std::vector<std::shared_ptr<NavConnection>>& navConnections) {
  const auto isDriven = [](const NavConnection& road) {
    return !Navigation::IsOneWay(road) && !road.IsWrongWay() && !road.from->offroad && !road.to->offroad;
  };
  // Names are settled before the roads are stored, because Set may read the roads' addresses into
  // the index. All roads given are renamed, even those that isDriven then leaves out; tall
  // buildings lend no numbers.
  TakeHouseNumbers(navConnections, GetPoisOfType(PoiType::BUILDING));
  Set(PoiType::ROAD, Those(navConnections, isDriven));
}

std::vector<std::shared_ptr<NavConnection>> AreaPOI::GetNavConnectionsInRange(engine::Vector3 position,
                                                                              float range) const {
  const PoiList& list = List(PoiType::ROAD);
  std::vector<std::shared_ptr<NavConnection>> roads;
  // InRange gives indices into Objects(), so both must come from the same list. Whatever is not a
  // NavConnection is skipped.
  for (const int i : list.InRange(position, range))
    if (auto road = std::dynamic_pointer_cast<NavConnection>(list.Objects()[i])) roads.push_back(std::move(road));
  return roads;
}

MapObjects AreaPOI::GetUnitsStations() const {
  MapObjects stations;
  for (const PoiType type : STATION_TYPES)
    stations.insert(stations.end(), GetPoisOfType(type).begin(), GetPoisOfType(type).end());
  return stations;
}

void AreaPOI::OrderStationsByDistance() {
  for (const PoiType type : STATION_TYPES) {
    // A copy, since Set replaces the list that GetPoisOfType refers to.
    MapObjects stations = GetPoisOfType(type);
    ShuffleByDistance(stations);
    Set(type, std::move(stations));
  }
}

PoiInfo AreaPOI::GetNextStation(PoiType type) {
  const MapObjects& stations = GetPoisOfType(type);
  // Comes before the check of the kind, so a wrong kind without places gives UNKNOWN and no error
  // in the log.
  if (stations.empty()) return PoiInfo::UNKNOWN;
  if (!IsStation(type)) {
    engine::LogError("Requested incorrect unit stations: " + engine::NameOf(type));
    return PoiInfo::UNKNOWN;
  }
  // The start is drawn once for each kind; later requests go on from the stored index. The list is
  // not empty here, so the bound is at least 1.
  if (!lastStation_.contains(type)) lastStation_[type] = engine::Chance().Below(static_cast<int>(stations.size()));
  return {.position = NextElement(stations, lastStation_[type])->GetPoint()};
}

}  // namespace corvantis
