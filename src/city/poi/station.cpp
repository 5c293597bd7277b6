/*
 * Names stations for the player and for the map's data, and makes the map objects of added ones.
 */
#include "city/poi/station.h"

#include <algorithm>

#include "core/text/lxmanager.h"
#include "map/data/osmpoi.h"

namespace corvantis {

engine::Vector3 Station::Position() const { return poi->GetPoint(); }

std::string Station::Name() const {
  if (!poi->name.empty()) return poi->name;
  if (type == PoiType::HOSPITAL) return LXManager::Get("text.names.hospital");
  if (type == PoiType::FIRE_STATION) return LXManager::Get("text.names.fire_station");
  // Whatever is neither a hospital nor a fire station gets the police name.
  return LXManager::Get("text.names.police_station");
}

bool IsStation(PoiType type) { return std::ranges::count(STATION_TYPES, type) > 0; }

std::string PoiTypeToName(PoiType type) {
  switch (type) {
    case PoiType::FIRE_STATION:
      return "fire_station";
    case PoiType::HOSPITAL:
      return "hospital";
    case PoiType::SCHOOL:
      return "school";
    case PoiType::BORDER_ROAD:
      return "border_road";
    default:
      // All kinds not listed above end up here, even NONE and PARK.
      return "police";
  }
}

std::shared_ptr<OsmPOI> NewPoi(PoiType type, engine::Vector3 position) {
  auto poi = std::make_shared<OsmPOI>();
  // The same position gives the same id: x = 250 and z = 3 make 250 - 3,000,000 = -2,999,750. The
  // cast cuts off what is left of a fraction.
  poi->id = static_cast<int64_t>(position.x - 1'000'000.0 * position.z);
  poi->type = PoiTypeToName(type);
  poi->worldCoordinates = {position};
  return poi;
}

}  // namespace corvantis
