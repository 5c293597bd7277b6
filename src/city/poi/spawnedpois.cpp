/*
 * Adds, drops and saves the places that the city gained beyond its map. A flag on AddPoi picks the
 * list that an entry joins, while RemovePoi looks only among the bought stations.
 */
#include "city/poi/spawnedpois.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/type.h"
#include "map/data/osmpoi.h"

namespace corvantis {

void PoiToSpawn::Describe(engine::Members<PoiToSpawn>& m) {
  m("districtId", &PoiToSpawn::districtId)("poi", &PoiToSpawn::poi)("poiType", &PoiToSpawn::poiType);
}

void SpawnedPois::Describe(engine::Members<SpawnedPois>& m) {
  m("pois", &SpawnedPois::pois)("facilitiesPois", &SpawnedPois::facilitiesPois);
  m("dontSpawnAt", &SpawnedPois::dontSpawnAt);
}

void SpawnedPois::AddPoi(int64_t districtId, std::shared_ptr<OsmPOI> poi, PoiType poiType, bool facilitiesPoi) {
  (facilitiesPoi ? facilitiesPois : pois).push_back({districtId, std::move(poi), poiType});
}

void SpawnedPois::RemovePoi(const IObjectOnMap& station) {
  // Compares addresses, so an equal copy of the station doesn't match. Erasing nothing is logged
  // and leaves the list as it was.
  if (!std::erase_if(facilitiesPois, [&](const PoiToSpawn& entry) { return entry.poi.get() == &station; }))
    engine::LogError("Function RemovePoi didn't found suitable poi to remove");
}

}  // namespace corvantis
