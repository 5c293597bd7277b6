#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "content/incidents/incidentpopularities.h"
#include "level/dutyconditions.h"

namespace corvantis {

class District;

// What may happen in one district during this duty, and how often.
struct DistrictProbabilities {
  std::shared_ptr<District> district;
  std::vector<IncidentPopularities> probabilities;  // in the order of the types
  float shareOfRoads = 0;                           // of the city's

  float PopularitiesSum() const;
  float DistrictWeight() const { return PopularitiesSum() * shareOfRoads; }

  // Null for a type that can't happen here.
  IncidentPopularities* Find(std::string_view typeId);
  void RemoveIncident(std::string_view typeId);
  void ApplyDutyConditions(const DutyConditions::Modifiers& modifiers);
};

}  // namespace corvantis
