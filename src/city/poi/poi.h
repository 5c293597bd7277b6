#pragma once
#include <array>
#include <initializer_list>
#include <optional>
#include <string_view>

#include "city/poi/poiinfo.h"
#include "city/poi/poilist.h"
#include "city/poi/station.h"
#include "engine/base/chance.h"
#include "engine/base/event.h"
#include "engine/base/routine.h"

namespace corvantis {

struct CityGeometryConfig;
struct MapOccupants;
struct MapShare;

enum class SearchType { BY_ROADS_AND_DISTANCE, ONLY_BY_ROADS, ONLY_BY_DISTANCE };

// The places of one part of the city, by kind. A worker may fill it; questions are for the main thread.
class POI {
 public:
  bool HasPoiOfType(PoiType type) const { return !GetPoisOfType(type).empty(); }
  const MapObjects& GetPoisOfType(PoiType type) const { return List(type).Objects(); }

  // Random places.
  PoiInfo GetPoiOfType(PoiType type);
  PoiInfo GetPoiOfTypeWithDistanceFromPosition(PoiType type, engine::Vector3 from, float distance);
  PoiInfo GetPoiAwayFromUnitsAndIncydents(PoiType type, const MapOccupants& occupants, float minDistance) const;

  // Leaves the result as it is where nothing is found. It moves a little off any of the scenes that stands there.
  engine::Routine GetClosestPoiOfType(PoiType type, engine::Vector3 point, FoundPosition result, SearchType searchType,
                                      std::vector<engine::Vector3> scenes = {}) const;
  PoiInfo GetFarthestPoiOfType(PoiType type, engine::Vector3 point) const;
  std::shared_ptr<NavConnection> GetClosestRoad(engine::Vector3 point) const;
  // That of a building; of a road where no building has one.
  std::string GetNearestAddress(engine::Vector3 point) const;
  static inline int64_t countGetNearestAddress = 0;  // for the log of each duty

  // With `thin` the new place replaces others of its kind close by.
  void AddPoi(MapObject object, PoiType type, bool thin);
  // Takes out the nearest one.
  MapObject DeletePoi(engine::Vector3 position, PoiType type);
  // For developers: a road stands in for every kind that is missing.
  void FillAllPoisForTest();

  // The stations to mark on the map. One that a newer one has pushed out of the store keeps its mark.
  const std::vector<Station>& Stations() const { return stations_; }
  engine::Event<const Station&> StationAdded, StationRemoved;
  // Those in the store are the city's own.
  void MarkStations();
  void AddStation(Station station);
  void RemoveStation(Station station);
  // A unit has set itself up as a station.
  Station AddDeployedStation(engine::Vector3 position, PoiType type);

 protected:
  explicit POI(const CityGeometryConfig& config);
  ~POI() = default;

  const PoiList& List(PoiType type) const { return lists_.at(static_cast<size_t>(type)); }
  void Set(PoiType type, MapObjects objects);
  void ProcessPoi(const MapShare& share, PoiType type, std::initializer_list<std::string_view> typeNames);

 private:
  MapObjects DeleteClosePois(MapObjects objects) const;
  bool AreClose(const IObjectOnMap& a, const IObjectOnMap& b) const;
  void IndexAddresses();

  float spacing_;  // the least between two of a kind
  std::array<PoiList, static_cast<size_t>(PoiType::AIRPORT) + 1> lists_;
  PoiList addresses_;  // the buildings that have one, else the roads
  std::vector<Station> stations_;
  std::optional<engine::SeededRandom> rng_;  // seeded when first needed, on the main thread
};

}  // namespace corvantis
