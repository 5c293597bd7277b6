#pragma once
#include <map>

#include "city/poi/poi.h"

namespace corvantis {

// The places of one district.
class AreaPOI : public POI {
 public:
  AreaPOI(const MapShare& share, const CityGeometryConfig& config);

  // Those that can be driven along become the district's ROAD places.
  void AddNavConnections(const std::vector<std::shared_ptr<NavConnection>>& navConnections);
  size_t RoadCount() const { return GetPoisOfType(PoiType::ROAD).size(); }
  // Those that end within the range.
  std::vector<std::shared_ptr<NavConnection>> GetNavConnectionsInRange(engine::Vector3 position, float range) const;

  // Police stations, hospitals, fire stations.
  MapObjects GetUnitsStations() const;
  void OrderStationsByDistance();
  // Each in its turn, from a random one on.
  PoiInfo GetNextStation(PoiType type);

 private:
  std::map<PoiType, int> lastStation_;
};

}  // namespace corvantis
