#pragma once
#include <limits>
#include <string>
#include <vector>

#include "engine/base/type.h"

namespace corvantis {

struct IncidentPopularityOverride {
  static constexpr const char* typeName = "IncidentPopularityOverride";
  static void Describe(engine::Members<IncidentPopularityOverride>& members);

  std::string id;                                              // of the incident type
  float popularity = std::numeric_limits<float>::quiet_NaN();  // then it counts for nothing
};

// How often incidents happen in one country, where that differs from the rest of the world.
struct CountryIncidents {
  static constexpr const char* typeName = "CountryIncidents";
  static void Describe(engine::Members<CountryIncidents>& members);

  std::string isoCode;
  std::vector<IncidentPopularityOverride> incidents;
};

}  // namespace corvantis
