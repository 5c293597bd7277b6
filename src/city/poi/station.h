#pragma once
#include <memory>
#include <string>

#include "city/poi/poitype.h"
#include "engine/base/math.h"

namespace corvantis {

class OsmPOI;

// A hospital, police or fire station, as the map marks it.
struct Station {
  enum class Origin { CITY, BOUGHT, DEPLOYED };

  std::shared_ptr<OsmPOI> poi;  // tells stations apart: the store and the save hold the same object
  PoiType type = PoiType::NONE;
  Origin origin = Origin::CITY;

  engine::Vector3 Position() const;
  // Its own name; that of its kind, in the player's language, where it has none.
  std::string Name() const;

  bool operator==(const Station&) const = default;
};

constexpr PoiType STATION_TYPES[] = {PoiType::POLICE_STATION, PoiType::HOSPITAL, PoiType::FIRE_STATION};
bool IsStation(PoiType type);
// What the map's data calls stations, schools and border roads.
std::string PoiTypeToName(PoiType type);
// One of those that no map tells of. Its id comes from its position.
std::shared_ptr<OsmPOI> NewPoi(PoiType type, engine::Vector3 position);

}  // namespace corvantis
