/*
 * Describes a district's record and derives two values from it when they are first asked for, its
 * price in career points and its type of land. Both are then kept in mutable members that Describe
 * leaves out.
 */
#include "map/records/districtbounds.h"

#include "config/cityconfig.h"
#include "config/config.h"
#include "core/geo/careerpoints.h"
#include "core/text/lxmanager.h"
#include "map/data/osmpolygon.h"

namespace corvantis {
namespace {

// The first threshold met wins, not the largest share: with thresholds of 30 for business and 50
// for residential, a district with 35 and 60 is "buisness".
const char* TypeOfLand(const DistrictBounds& district, const DistrictTypes& thresholds) {
  if (district.percBuisness >= thresholds.buisnessThreshold) return "buisness";
  if (district.percIndustrial >= thresholds.industrialThreshold) return "industrial";
  if (district.percPark >= thresholds.parkThreshold) return "park";
  if (district.percResidential >= thresholds.residentialThreshold) return "residential";
  return "mixed";
}

}  // namespace

void DistrictBounds::Describe(engine::Members<DistrictBounds>& m) {
  using D = DistrictBounds;
  m("id", &D::id)("name", &D::name)("isoCode", &D::isoCode)("country", &D::country)("region", &D::region)("city",
                                                                                                          &D::city);
  m("lon", &D::lon)("lat", &D::lat)("population", &D::population)("intName", &D::intName)("bounds", &D::bounds);
  m("bbox", &D::bbox)("sqrKm", &D::sqrKm)("roads", &D::roads)("percBuisness", &D::percBuisness);
  m("percIndustrial", &D::percIndustrial)("percPark", &D::percPark)("percResidential", &D::percResidential);
  m("popularities", &D::popularities)("races", &D::races);
}

// Later changes to `sqrKm` or `roads` don't alter a value that was already computed or set.
int DistrictBounds::CareerPoints() const {
  if (!careerPoints_) careerPoints_ = corvantis::CareerPoints::CalculateCost(sqrKm, static_cast<float>(roads));
  return *careerPoints_;
}

// An empty string means not found yet, which works because TypeOfLand never returns one.
const std::string& DistrictBounds::DistrictTypeID() const {
  if (districtTypeID_.empty())
    districtTypeID_ = TypeOfLand(*this, Config::instance().devConfig.cityGeometry->districtTypes);
  return districtTypeID_;
}

std::string DistrictBounds::DistrictType() const {
  std::string type = DistrictTypeID();
  // Relies on an ID that starts with a lower-case letter: "park" becomes "Park", and the key ends
  // in "districtTypePark".
  type.front() = static_cast<char>(type.front() - 'a' + 'A');
  return LXManager::Get("text.descriptions.districtType" + type);
}

}  // namespace corvantis
