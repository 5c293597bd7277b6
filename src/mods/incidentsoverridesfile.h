#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "map/records/countryincidents.h"

namespace corvantis {

struct DistrictIncidents {
  static constexpr const char* typeName = "DistrictIncidents";
  static void Describe(engine::Members<DistrictIncidents>& members);

  int64_t id = 0;
  std::vector<IncidentPopularityOverride> incidents;
};

// What one file of a mod says about how often incidents happen.
struct IncidentsOverridesFile {
  static constexpr const char* typeName = "IncidentsOverridesFile";
  static void Describe(engine::Members<IncidentsOverridesFile>& members);

  // A row for each incident, a column for each country or district; cells that are no numbers say nothing:
  //   incident;PL;1234
  //   rep_theft;0.5;2
  // Throws std::invalid_argument for a row that is longer than the first.
  static IncidentsOverridesFile FromCsv(std::string_view text, std::string_view fileName);

  std::vector<CountryIncidents> countries;
  std::vector<DistrictIncidents> districts;
};

}  // namespace corvantis
