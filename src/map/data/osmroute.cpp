#include "map/data/osmroute.h"

#include <algorithm>

#include "core/geo/streetaddress.h"
#include "engine/base/chance.h"

namespace corvantis {
namespace {

// A4042 or B 96: there such roads have no houses of their own, unlike in North America.
bool IsRoadNumber(const std::string& name, const std::string& country) {
  const auto isCapital = [](char c) { return c > 0 && !(c >= 'a' && c <= 'z'); };
  return country != "US" && country != "CA" && name.find_first_of("0123456789") <= 3 &&
         std::ranges::all_of(name, isCapital);
}

}  // namespace

void OsmRoute::Describe(engine::Members<OsmRoute>& m) {
  m.Base<OsmLine>()("source", &OsmRoute::source)("target", &OsmRoute::target)("isOneWay", &OsmRoute::isOneWay);
  m("isBridge", &OsmRoute::isBridge)("roadClass", &OsmRoute::roadClass)("name", &OsmRoute::name);
}

std::string OsmRoute::GetNewAddress() const {
  if (name.find_first_not_of("0123456789 ") == name.npos) return {};  // 130 alone tells nobody the way
  const std::string number = std::to_string(engine::RandomRange(1, 300));
  return IsRoadNumber(name, country) || HasNoHouses(name) ? name : StreetAddress(country, name, number);
}

}  // namespace corvantis
