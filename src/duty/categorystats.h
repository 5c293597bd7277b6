// How often each kind of incident has happened, and how likely it is now.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace corvantis {

struct IncidentFigures {
  std::string id;  // of a category or a type
  int occurrences = 0, resolved = 0;
  float popularity = 0;  // a whole percentage
};

struct IncidentsTypeCategory : IncidentFigures {
  std::vector<IncidentFigures> incidentsInCategory = {};  // the types that have happened
};

// Over the running game, in one district or in all. A type counts in each of its categories.
std::vector<IncidentsTypeCategory> GetIncidentsListByCategory(std::optional<int64_t> districtId);

}  // namespace corvantis
