#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "city/poi/poitype.h"
#include "engine/base/members.h"

namespace corvantis {

class IObjectOnMap;
class OsmPOI;

struct PoiToSpawn {
  static constexpr const char* typeName = "PoiToSpawn";
  static void Describe(engine::Members<PoiToSpawn>& members);

  int64_t districtId = 0;
  std::shared_ptr<OsmPOI> poi;  // the very object that stands in the district's store
  PoiType poiType = PoiType::NONE;
};

// The places that no map tells of. They are saved with the level, so that the city has them again when it is loaded.
class SpawnedPois {
 public:
  static constexpr const char* typeName = "SpawnedPois";
  static void Describe(engine::Members<SpawnedPois>& members);

  std::vector<PoiToSpawn> pois;            // added where the city had too few
  std::vector<PoiToSpawn> facilitiesPois;  // stations that the player bought
  std::vector<int64_t> dontSpawnAt;        // districts that were given their stations

  void AddPoi(int64_t districtId, std::shared_ptr<OsmPOI> poi, PoiType poiType, bool facilitiesPoi);
  // Forgets a station that the player bought.
  void RemovePoi(const IObjectOnMap& station);
};

}  // namespace corvantis
