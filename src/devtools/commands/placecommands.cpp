#include <ranges>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "city/spawnpoints.h"
#include "core/collections/random.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/views/debugmarks.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "map/iobjectonmap.h"

namespace corvantis {
namespace {

constexpr int MOST_SHOWN_PLACES = 100;

const CityArea& CommandedCity() { return *CommandedGame().cityArea; }

std::string CountOfPlaces(PoiType type, const MapObjects& places) {
  return engine::Format("poiType={0} count={1}", engine::NameOf(type), places.size());
}

std::string PointAsText(engine::Vector3 point) { return engine::Format("({0:0.000}, {1:0.000})", point.x, point.z); }

template <class From>
std::string TimeAddressLookups(int rounds, From from) {
  RequireBetween(rounds, 1, 100'000);
  const engine::SystemClock stopwatch;
  for (int round = 0; round < rounds; ++round)
    for (const auto& district : CommandedCity().districts) district->poi->GetNearestAddress(from(*district));
  const double milliseconds = stopwatch.Precise() * 1000;
  return engine::Format("count={0} time TotalMilliseconds={1:0.00}", rounds * CommandedCity().districts.size(),
                        milliseconds);
}

engine::Vector3 RandomRoadOf(District& district) {
  const MapObjects& roads = district.poi->GetPoisOfType(PoiType::ROAD);
  return roads.empty() ? engine::Vector3() : RandomElement(roads)->GetPoint();
}

void LogNearestAddresses(float x, float z) {
  RequireBetween(x, -1e4, 1e4), RequireBetween(z, -1e4, 1e4);
  for (const auto& district : CommandedCity().districts)
    engine::Log(district->DistrictName() + ": " + district->poi->GetNearestAddress({x, 0, z}));
}

std::vector<std::pair<PoiType, engine::Vector3>> PlacesAt(const std::string& address) {
  std::vector<std::pair<PoiType, engine::Vector3>> places;
  for (const PoiType type : {PoiType::ROAD, PoiType::BUILDING})
    for (const MapObject& place : CommandedCity().GetPoisOfType(type))
      if (place->GetAddress() == address) places.emplace_back(type, place->GetPoint());
  Require(!places.empty(), "nothing has the address " + address);
  return places;
}

void LogPlacesAt(std::string address) {
  for (const auto& [type, point] : PlacesAt(address)) engine::Log(engine::NameOf(type) + " " + PointAsText(point));
}

std::string DistanceOfAddresses(std::string first, std::string second) {
  const engine::Vector3 p1 = PlacesAt(first).back().second, p2 = PlacesAt(second).back().second;
  return engine::Format("Distance={0:0.000} p1={1} p2={2}", Distance(p1, p2), PointAsText(p1), PointAsText(p2));
}

std::string MarkPlaces(PoiType type, const MapObjects& places) {
  for (const MapObject& place : std::views::take(places, MOST_SHOWN_PLACES))
    DebugMarks::Get().Mark(place->GetPoint(), place->GetName());
  return CountOfPlaces(type, places);
}

}  // namespace

GameCommands PlaceCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"ODPoiTypeCountCityArea poiType", DEV, GAME, "Counts the places around the districts.",
       [](PoiType type) { return CountOfPlaces(type, CommandedCity().spawnPoints->GetPoisOfType(type)); }},
      {"ODPoiTypeCountDistrict poiType", DEV, GAME, "Counts those in the districts.",
       [](PoiType type) { return CountOfPlaces(type, CommandedCity().GetPoisOfType(type)); }},
      {"ODShowPOI poiType", DEV, GAME, "Marks up to 100 places around the districts.",
       [](PoiType type) { return MarkPlaces(type, CommandedCity().spawnPoints->GetPoisOfType(type)); }},
      {"ODShowDistrictPOI poiType", DEV, GAME, "Marks up to 100 in the districts.",
       [](PoiType type) { return MarkPlaces(type, CommandedCity().GetPoisOfType(type)); }},
      {"ODPoiTypeTest rounds", DEV, GAME, "Times looking up the address of the map's corner in each district.",
       [](int rounds) { return TimeAddressLookups(rounds, [](District&) { return engine::Vector3(); }); }},
      {"ODPoiTypeFastTest rounds", DEV, GAME, "The same from random roads.",
       [](int rounds) { return TimeAddressLookups(rounds, RandomRoadOf); }},
      {"ODPoiType x z", DEV, GAME, "Each district's address nearest to a point.", LogNearestAddresses},
      {"ODGetPOIFromAddres address", DEV, GAME, "The roads and buildings that have it.", LogPlacesAt},
      {"ODGetPOIDistanceFromAddres first second", DEV, GAME, "How far apart two addresses are.", DistanceOfAddresses},
  };
}

}  // namespace corvantis
