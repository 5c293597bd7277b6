#pragma once
#include <memory>

namespace corvantis {

class IncidentType;

// How often one type happens in one place. Neither figure is ever negative.
struct IncidentPopularities {
  explicit IncidentPopularities(std::shared_ptr<const IncidentType> type);

  std::shared_ptr<const IncidentType> incidentType;
  float basePopularity = 0;
  float recalculatedPopularity = 0;  // in this weather; 0 before the type's stage

  void SetBasePopularity(float popularity);
  void MultiplyBasePopularity(float factor) { SetBasePopularity(basePopularity * factor); }
  void SetRecalculatedPopularity(float popularity);
};

}  // namespace corvantis
