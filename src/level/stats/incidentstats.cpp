/*
 * Tells the engine which fields an incident entry has and under what name each one goes, the
 * counters as well as the nested info and the type's popularity.
 */
#include "level/stats/incidentstats.h"

#include "engine/base/type.h"

namespace corvantis {

void IncidentStats::Describe(engine::Members<IncidentStats>& m) {
  using S = IncidentStats;
  m("incidentId", &S::incidentId)("incidentTypeId", &S::incidentTypeId);
  m("incidentTypeCategories", &S::incidentTypeCategories)("occurrences", &S::occurrences)("resolved", &S::resolved);
  m("failed", &S::failed)("timedOut", &S::timedOut)("opinion", &S::opinion)("info", &S::info);
  m("districtId", &S::districtId)("popularity", &S::popularity);
}

}  // namespace corvantis
