/*
 * Describes a country's incident overrides to the engine's type system, the list as a whole and
 * each entry by itself.
 */
#include "map/records/countryincidents.h"

namespace corvantis {

void IncidentPopularityOverride::Describe(engine::Members<IncidentPopularityOverride>& m) {
  m("id", &IncidentPopularityOverride::id)("popularity", &IncidentPopularityOverride::popularity);
}

void CountryIncidents::Describe(engine::Members<CountryIncidents>& m) {
  m("isoCode", &CountryIncidents::isoCode)("incidents", &CountryIncidents::incidents);
}

}  // namespace corvantis
