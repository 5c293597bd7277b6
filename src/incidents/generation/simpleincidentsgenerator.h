#pragma once
#include "incidents/generation/iincidentgenerator.h"

namespace corvantis {

class IncidentTypes;

// Draws from all types by their plain popularity, whatever the stage, the district and the weather.
class SimpleIncidentsGenerator final : public IIncidentGenerator {
 public:
  explicit SimpleIncidentsGenerator(const IncidentTypes& incidentTypes) : incidentTypes_(incidentTypes) {}

  std::shared_ptr<IncidentInstance> NewRandomIncident() override;
  std::shared_ptr<IncidentInstance> NewIncidentByID(std::string_view typeId) override;
  void UpdatePopularity() override {}  // it keeps no figures
  bool CanSpawnIncident(std::string_view typeId) const override;

 private:
  const IncidentTypes& incidentTypes_;
};

}  // namespace corvantis
