/*
 * Gathers stations and border roads from the remaining map, by the names of PoiTypeToName, and
 * then marks the stations.
 */
#include "city/spawnpoints.h"

namespace corvantis {

SpawnPoints::SpawnPoints(const MapShare& remaining, const CityGeometryConfig& config) : POI(config) {
  using enum PoiType;
  for (const PoiType type : {FIRE_STATION, HOSPITAL, POLICE_STATION, BORDER_ROAD})
    ProcessPoi(remaining, type, {PoiTypeToName(type)});
  MarkStations();
}

}  // namespace corvantis
