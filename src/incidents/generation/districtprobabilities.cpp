/*
 * Sums, finds, drops and reweights the incident types of one district; since DistrictWeight builds
 * on the sum, a dropped type makes its district lighter.
 */
#include "incidents/generation/districtprobabilities.h"

#include "content/incidents/incidenttype.h"

namespace corvantis {

float DistrictProbabilities::PopularitiesSum() const {
  float sum = 0;
  for (const IncidentPopularities& entry : probabilities) sum += entry.recalculatedPopularity;
  return sum;
}

// The pointer leads into `probabilities`, so it holds only until an entry is added or removed.
IncidentPopularities* DistrictProbabilities::Find(std::string_view typeId) {
  for (IncidentPopularities& entry : probabilities)
    if (entry.incidentType->id == typeId) return &entry;
  return nullptr;
}

void DistrictProbabilities::RemoveIncident(std::string_view typeId) {
  std::erase_if(probabilities, [&](const IncidentPopularities& entry) { return entry.incidentType->id == typeId; });
}

void DistrictProbabilities::ApplyDutyConditions(const DutyConditions::Modifiers& modifiers) {
  for (IncidentPopularities& entry : probabilities)
    entry.incidentType->parsedTags.RecalculatePopularity(modifiers, entry);
}

}  // namespace corvantis
