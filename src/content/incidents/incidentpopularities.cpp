#include "content/incidents/incidentpopularities.h"

#include <algorithm>

#include "content/incidents/incidenttype.h"
#include "level/duty.h"

namespace corvantis {

IncidentPopularities::IncidentPopularities(std::shared_ptr<const IncidentType> type) : incidentType(std::move(type)) {
  SetBasePopularity(incidentType->popularity);
}

void IncidentPopularities::SetBasePopularity(float popularity) {
  basePopularity = std::max(0.f, popularity);
  SetRecalculatedPopularity(basePopularity);
}

void IncidentPopularities::SetRecalculatedPopularity(float popularity) {
  const bool hasCome = incidentType->stage != 0 && incidentType->stage <= LevelDataHelper::GetStage();
  recalculatedPopularity = hasCome ? std::max(0.f, popularity) : 0;
}

}  // namespace corvantis
