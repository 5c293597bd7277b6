/*
 * Builds a location from a found place or from a bare position, and settles its address once, on
 * construction. The district is held weakly, so whatever needs it locks it first and copes with
 * its absence.
 */
#include "city/location.h"

#include "city/district.h"
#include "city/poi/areapoi.h"
#include "engine/text/format.h"
#include "map/roads/navconnection.h"

namespace corvantis {

// For scripts.
void Location::Describe(engine::Members<Location>& m) {
  using L = Location;
  m.NotSaved("poiType", &L::poiType).NotSaved("district", &L::district).NotSaved("position", &L::position);
  m.NotSaved("road", &L::road).NotSaved("address", &L::address).NotSaved("unknown", &L::unknown);
}

Location::Location(const std::shared_ptr<District>& district, const PoiInfo& poi, PoiType poiType)
    : poiType(poiType), district(district), position(poi.position), road(poi.road), unknown(poi.unknown) {
  // GetAddress reads the district member, so it has to be set by now. A place whose kind does not
  // show its name gets the nearest address even if it has one of its own.
  address = ShowsItsName(poiType) && !poi.address.empty() ? poi.address : GetAddress(position);
}

// The PoiInfo made here has no address, so the nearest one is always looked up.
Location::Location(const std::shared_ptr<District>& district, engine::Vector3 position,
                   std::shared_ptr<NavConnection> road)
    : Location(district, PoiInfo{position, std::move(road)}, PoiType::NONE) {}

std::string Location::GetAddress(engine::Vector3 at) const {
  const auto here = district.lock();
  if (!here) return {};
  const std::string nearest = here->poi->GetNearestAddress(at);
  return nearest.empty() ? std::to_string(here->Id()) : nearest;
}

std::string Location::ToString() const {
  const auto here = district.lock();
  return engine::Format("Address {0} Position ({1:0.0}, {2:0.0}, {3:0.0}) District {4}", address, position.x,
                        position.y, position.z, here ? std::to_string(here->Id()) : "");
}

}  // namespace corvantis
