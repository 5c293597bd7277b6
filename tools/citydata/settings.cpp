/*
 * Pairs the keys of the settings with the fields that hold them, one list per struct, for whatever
 * goes through the Members.
 */
#include "citydata/settings.h"

namespace citydata {

void DistrictSettings::Describe(engine::Members<DistrictSettings>& m) {
  using D = DistrictSettings;
  m("name", &D::name)("suburbs", &D::suburbs)("stage", &D::stage)("id", &D::id);
  m("longitude", &D::longitude)("latitude", &D::latitude);
}

void CitySettings::Describe(engine::Members<CitySettings>& m) {
  using C = CitySettings;
  m("name", &C::name)("isoCode", &C::isoCode)("country", &C::country)("region", &C::region);
  m("boundary", &C::boundary)("population", &C::population)("districts", &C::districts)("leftOut", &C::leftOut);
  // The four fields that follow climate in the struct aren't listed, so nothing that goes by this
  // list sees them.
  m("races", &C::races)("countryIncidents", &C::countryIncidents)("climate", &C::climate);
}

}  // namespace citydata
