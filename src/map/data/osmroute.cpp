#include "map/data/osmroute.h"

#include "core/geo/streetaddress.h"
#include "engine/base/chance.h"

namespace corvantis {

void OsmRoute::Describe(engine::Members<OsmRoute>& m) {
  m.Base<OsmLine>()("source", &OsmRoute::source)("target", &OsmRoute::target)("isOneWay", &OsmRoute::isOneWay);
  m("isBridge", &OsmRoute::isBridge)("roadClass", &OsmRoute::roadClass)("name", &OsmRoute::name);
}

std::string OsmRoute::GetNewAddress(const std::string& country) const {
  if (name.find_first_not_of("0123456789 ") == name.npos) return {};  // 130 alone tells nobody the way
  return StreetAddress(country, name, std::to_string(engine::RandomRange(1, 300)));
}

}  // namespace corvantis
