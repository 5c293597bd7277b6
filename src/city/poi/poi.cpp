/*
 * Keeps the places of one part of the city in a list for each kind, and answers random, nearest
 * and farthest queries on them. Every change builds a new list and hands it to Set, which also
 * renews the address index when buildings change, or roads that supply the addresses. Beside the
 * lists runs a record of stations to mark: thinning may drop a station from its list while its
 * mark stays, and RemoveStation uses the marks to bring such stations back.
 */
#include "city/poi/poi.h"

#include <algorithm>
#include <limits>
#include <span>

#include "city/poi/mapoccupants.h"
#include "city/poi/mapshare.h"
#include "config/cityconfig.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "config/technicalconfig.h"
#include "core/collections/lists.h"
#include "core/collections/queries.h"
#include "core/collections/random.h"
#include "core/math/vectors.h"
#include "engine/base/log.h"
#include "map/data/osmpoi.h"
#include "map/paths/closestpoint.h"
#include "map/paths/path.h"
#include "map/roads/navconnection.h"

namespace corvantis {
namespace {

using engine::Vector3;
using Points = std::span<const Vector3>;

constexpr size_t MOST_TO_ROUTE = 10;                  // of more, the nearest as the crow flies is taken
constexpr size_t MOST_TO_TRY = 20, SAMPLE_SIZE = 10;  // of more, a sample is tried
// Being squared, it stands for a distance of about 0.03.
constexpr float SAME_PLACE = 0.001f;                  // squared distance

PoiInfo InfoOf(const MapObject& object) {
  return {object->GetPoint(), std::dynamic_pointer_cast<NavConnection>(object), object->GetAddress()};
}

// Without points it returns the largest float, so every place counts as far enough away.
float SquaredDistanceToNearest(const MapObject& object, Points points) {
  float least = std::numeric_limits<float>::max();
  for (Vector3 point : points) least = std::min(least, (object->GetPoint() - point).SquaredLength());
  return least;
}

// Takes the place whose nearest point is farthest off: with points at 0 and 10 on a line, a place
// at 5 scores 25 and beats one at 12, which scores 4. The result is dereferenced, so the list must
// not be empty.
MapObject GetFarthestPoiFromArray(const MapObjects& objects, Points points) {
  return *AnyMaxBy(objects, [&](const auto& o) { return SquaredDistanceToNearest(o, points); });
}

// The copy is shuffled so that the first place that passes is a random one. Where none passes, the
// farthest is taken, so the caller gets a place even nearer than minRange.
MapObject GetPoiInMinRange(const MapObjects& objects, Points points, float minRange) {
  MapObjects candidates = objects;
  Shuffle(candidates);
  for (const MapObject& candidate : candidates)
    if (SquaredDistanceToNearest(candidate, points) >= minRange * minRange) return candidate;
  return GetFarthestPoiFromArray(objects, points);
}

// Draws with repeats, so there may be fewer than ten different places in it. The list must not be
// empty.
MapObjects Sample(const MapObjects& objects) {
  MapObjects sample;
  while (sample.size() < SAMPLE_SIZE) sample.push_back(RandomElement(objects));
  return sample;
}

Vector3 ChangePositionIfThereIsIncidentAlready(Vector3 position, Points scenes, float rangeMin, float rangeMax) {
  const auto standsThere = [&](Vector3 scene) { return (scene - position).SquaredLength() < SAME_PLACE; };
  return std::ranges::any_of(scenes, standsThere) ? OffsetInRandomRangeXZ(position, rangeMin, rangeMax) : position;
}

// Leaves the result as it is where no road leads to any of them.
engine::Routine FindClosestByRoads(Vector3 point, std::vector<Vector3> targets, FoundPosition result) {
  ClosestPoint search(point, std::move(targets));
  search.SearchClosest();
  while (!search.IsDone()) co_await engine::NextFrame();
  // The path is read only once the search is done; its last point is the answer.
  const auto path = search.BestPath();
  if (path && !path->vectorPath.empty())
    result.responseObject = path->vectorPath.back();
  else
    engine::LogWarning("No points found!");
}

}  // namespace

POI::POI(const CityGeometryConfig& config)
    : spacing_(static_cast<float>(config.quadSize) * config.poiMinDistanceScale) {}

PoiInfo POI::GetPoiOfType(PoiType type) {
  const MapObjects& objects = GetPoisOfType(type);
  if (objects.empty()) return PoiInfo::UNKNOWN;
  // A seed other than 0 in the config makes the picks repeatable, given the same lists and the
  // same order of requests. With 0 the seed itself is drawn at random.
  if (!rng_) {
    const auto seed = static_cast<uint32_t>(Config::instance().devConfig.incidents->seed);
    rng_.emplace(seed != 0 ? seed : engine::Chance().Next());
  }
  return InfoOf(objects[rng_->Below(static_cast<int>(objects.size()))]);
}

PoiInfo POI::GetPoiOfTypeWithDistanceFromPosition(PoiType type, Vector3 from, float distance) {
  if (!HasPoiOfType(type)) return PoiInfo::UNKNOWN;
  const float offset = Config::instance().devConfig.cityGeometry->offsetInSearchingPoiWithDistanceFromAnotherPoi;
  // Copied before shuffling, because Set replaces the list. The new order stays in the store, and
  // for buildings Set renews the address index too.
  MapObjects shuffled = GetPoisOfType(type);
  Shuffle(shuffled);
  Set(type, std::move(shuffled));
  for (const MapObject& object : GetPoisOfType(type)) {
    const float actual = Distance(object->GetPoint(), from);
    // Both ends are excluded: distance 10 with offset 2 accepts 9 but neither 8 nor 12.
    if (distance - offset < actual && actual < distance + offset) return InfoOf(object);
  }
  engine::LogWarning("None poi met requirements");
  return PoiInfo::UNKNOWN;
}

PoiInfo POI::GetPoiAwayFromUnitsAndIncydents(PoiType type, const MapOccupants& occupants, float minDistance) const {
  const MapObjects& objects = GetPoisOfType(type);
  if (objects.empty()) return PoiInfo::UNKNOWN;
  std::vector<Vector3> units;
  // Units whose vehicle has any other visibility do not keep places away.
  for (const auto& unit : occupants.units)
    if (unit.visibility == 1) units.push_back(unit.attachedToNode);
  // With 20 places all are tried. With 21 ten are drawn, and the fallback to the farthest then
  // sees only those.
  const MapObjects candidates = objects.size() > MOST_TO_TRY ? Sample(objects) : objects;
  PoiInfo info = InfoOf(GetPoiInMinRange(candidates, units, minDistance));
  // Only the position moves; road and address remain those of the chosen place.
  info.position = ChangePositionIfThereIsIncidentAlready(info.position, occupants.scenes, 0.02f, 0.08f);
  return info;
}

engine::Routine POI::GetClosestPoiOfType(PoiType type, Vector3 point, FoundPosition result, SearchType searchType,
                                         std::vector<Vector3> scenes) const {
  const auto& options = *Config::instance().devConfig.optimizationConfig;
  if (options.GetClosestPoiOfTypeTurnOff) {
    engine::LogError("GetClosestPoiOfType");
    co_return;
  }
  const PoiList& list = List(type);
  const size_t count = list.Objects().size();
  std::optional<Vector3>& found = result.responseObject;
  // A single place needs no search. It is returned as it stands, even if a scene is there.
  if (count == 1) found = list.Objects().front()->GetPoint();
  if (count <= 1) co_return;

  // With BY_ROADS_AND_DISTANCE, 10 places are still routed to and 11 go by straight distance.
  // ONLY_BY_ROADS has no such limit.
  const bool byRoads = searchType == SearchType::ONLY_BY_ROADS ||
                       (searchType == SearchType::BY_ROADS_AND_DISTANCE && count <= MOST_TO_ROUTE);
  if (byRoads && !options.useGetPoiFast2) {
    co_await FindClosestByRoads(point, list.Points(), result);
  } else if (byRoads && (type == PoiType::ROAD || type == PoiType::BUILDING)) {
    // The quick way replaces routing by straight distance, but for roads and buildings passes over
    // those without an address. If none has one, the asked point itself is the answer.
    const MapObject nearest = list.NearestWithAddress(point);
    found = nearest ? nearest->GetPoint() : point;
  } else if (const MapObject nearest = list.Nearest(point)) {
    found = nearest->GetPoint();
  }
  if (found) found = ChangePositionIfThereIsIncidentAlready(*found, scenes, 0.05f, 0.1f);
}

PoiInfo POI::GetFarthestPoiOfType(PoiType type, Vector3 point) const {
  return HasPoiOfType(type) ? InfoOf(GetFarthestPoiFromArray(GetPoisOfType(type), {&point, 1})) : PoiInfo::UNKNOWN;
}

// Null where the nearest ROAD place is not a NavConnection.
std::shared_ptr<NavConnection> POI::GetClosestRoad(Vector3 point) const {
  return std::dynamic_pointer_cast<NavConnection>(List(PoiType::ROAD).Nearest(point));
}

std::string POI::GetNearestAddress(Vector3 point) const {
  ++countGetNearestAddress;
  const MapObject nearest = addresses_.Nearest(point);
  return nearest ? nearest->GetAddress() : std::string();
}

void POI::AddPoi(MapObject object, PoiType type, bool thin) {
  MapObjects objects = GetPoisOfType(type);
  // The new place must go last, as thinning keeps the later of two close ones. Thinning covers the
  // whole list, not just the surroundings of the new place.
  objects.push_back(std::move(object));
  Set(type, thin ? DeleteClosePois(std::move(objects)) : std::move(objects));
}

// The nearest one goes however far away it is. Station marks are not touched and no event is
// raised.
MapObject POI::DeletePoi(Vector3 position, PoiType type) {
  MapObject nearest = List(type).Nearest(position);
  MapObjects objects = GetPoisOfType(type);
  SafeRemove(objects, nearest);
  Set(type, std::move(objects));
  return nearest;
}

void POI::FillAllPoisForTest() {
  if (!HasPoiOfType(PoiType::ROAD)) return;
  for (size_t i = 0; i < lists_.size(); ++i)
    if (lists_[i].Objects().empty()) Set(static_cast<PoiType>(i), {GetPoisOfType(PoiType::ROAD).front()});
}

// Appends without looking for marks already there, so it is meant to run once, after the lists are
// filled.
void POI::MarkStations() {
  for (const PoiType type : STATION_TYPES)
    for (const MapObject& object : GetPoisOfType(type))
      if (auto poi = std::dynamic_pointer_cast<OsmPOI>(object)) stations_.push_back({std::move(poi), type});
}

void POI::AddStation(Station station) {
  AddPoi(station.poi, station.type, true);
  stations_.push_back(station);
  // Raised last, so that listeners find both the list and the marks up to date.
  StationAdded(station);
}

void POI::RemoveStation(Station station) {
  // A station without a mark changes nothing and raises no event.
  if (!std::erase(stations_, station)) return;
  MapObjects objects = GetPoisOfType(station.type), marked;
  SafeRemove(objects, MapObject(station.poi));
  // Those that it had pushed out come back, as they would after loading.
  for (const Station& other : stations_)
    if (other.type == station.type) marked.push_back(other.poi);
  // Thinning the remaining marks shows who would be in the store without the removed station; only
  // those close to it are put back. With spacing 100 and stations added at 0, 80 and 160, only the
  // last is stored; removing it brings back the one at 80, which still keeps out the one at 0.
  for (const MapObject& other : DeleteClosePois(std::move(marked)))
    if (AreClose(*other, *station.poi)) AddDistinct(objects, other);
  Set(station.type, std::move(objects));
  StationRemoved(station);
}

Station POI::AddDeployedStation(Vector3 position, PoiType type) {
  static int64_t lastId = 0;  // those of the map count upwards
  const Station station{NewPoi(type, position), type, Station::Origin::DEPLOYED};
  // Set before AddStation, whose listeners receive the station. The counter is shared by all parts
  // of the city and gives -1, -2 and so on.
  station.poi->id = --lastId;
  AddStation(station);
  return station;
}

void POI::Set(PoiType type, MapObjects objects) {
  // Replaces the list and its index together. References got earlier from List or GetPoisOfType
  // then see the new content, so callers copy before they change anything.
  lists_.at(static_cast<size_t>(type)) = PoiList(std::move(objects));
  // Roads give the addresses only where no building has one.
  const auto hasAddress = [](const MapObject& object) { return !object->GetAddress().empty(); };
  if (type == PoiType::BUILDING ||
      (type == PoiType::ROAD && std::ranges::none_of(GetPoisOfType(PoiType::BUILDING), hasAddress)))
    IndexAddresses();
}

void POI::ProcessPoi(const MapShare& share, PoiType type, std::initializer_list<std::string_view> typeNames) {
  MapObjects objects;
  for (const auto& poi : share.poi)
    if (std::ranges::count(typeNames, poi->type)) objects.push_back(poi);
  // The order of the share decides which of several close places survives.
  Set(type, DeleteClosePois(std::move(objects)));
}

// Of those that lie close together the last one stays.
MapObjects POI::DeleteClosePois(MapObjects objects) const {
  const PoiList list(std::move(objects));
  const MapObjects& all = list.Objects();
  MapObjects kept;
  for (int i = 0; i < std::ssize(all); ++i) {
    // A place yields to a later one even if that one yields in turn: at 0, 80 and 160 with spacing
    // 100, only the last stays. Comparing indices keeps one of two places at the same point.
    const auto replacesIt = [&](int other) { return other > i && AreClose(*all[i], *all[other]); };
    if (std::ranges::none_of(list.InRange(all[i]->GetPoint(), spacing_), replacesIt)) kept.push_back(all[i]);
  }
  return kept;
}

bool POI::AreClose(const IObjectOnMap& a, const IObjectOnMap& b) const {
  // Exactly the spacing apart is not close, so both stay.
  return Distance(a.GetPoint(), b.GetPoint()) < spacing_;
}

void POI::IndexAddresses() {
  MapObjects addressed;
  for (const PoiType type : {PoiType::BUILDING, PoiType::ROAD}) {
    for (const MapObject& object : GetPoisOfType(type))
      if (!object->GetAddress().empty()) addressed.push_back(object);
    // Addresses of buildings and roads are never mixed: one building with an address is enough to
    // leave out all roads.
    if (!addressed.empty()) break;
  }
  addresses_ = PoiList(std::move(addressed));
}

}  // namespace corvantis
