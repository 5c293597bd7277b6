#pragma once
#include <vector>

#include "city/poi/poitype.h"
#include "core/collections/pseudorandom.h"
#include "engine/base/chance.h"

namespace corvantis {

class DistrictFactory;
class SpawnedPois;
struct CityGeometryConfig;

// Adds stations and a school where the map has too few, for the districts of one road network.
class AdditionalPOISpawner {
 public:
  // The districts have roads and their stores. The first one's id decides the places.
  AdditionalPOISpawner(std::vector<DistrictFactory*> districts, SpawnedPois& spawnedPois,
                       const CityGeometryConfig& config);

  void SpawnIfNeeded();

 private:
  void MinOnePerFloodFill(PoiType type);
  void MinOnePerBigDistrict(PoiType type);
  void SpawnForCareerPoints(PoiType type);
  void SpawnPoi(DistrictFactory& district, PoiType type);
  int Count(PoiType type) const;

  std::vector<DistrictFactory*> districts_;
  SpawnedPois& spawnedPois_;
  const CityGeometryConfig& config_;
  PseudoRandom roadRandom_;
  engine::SeededRandom districtRandom_;
};

}  // namespace corvantis
