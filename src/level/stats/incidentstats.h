#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/members.h"
#include "level/stats/statisticinfo.h"

namespace corvantis {

// How the incidents of one type went in one district.
struct IncidentStats {
  static constexpr const char* typeName = "IncidentStats";
  static void Describe(engine::Members<IncidentStats>& members);

  std::string incidentId;  // of the first of them
  std::string incidentTypeId;
  std::vector<std::string> incidentTypeCategories;
  int64_t districtId = 0;
  int occurrences = 0, resolved = 0, failed = 0, timedOut = 0;
  int opinion = 0;
  StatisticInfo info;
  float popularity = 0;  // of the type, as last recorded

  float OccurrenceEfficiency() const { return occurrences ? static_cast<float>(resolved) / occurrences : 0; }
};

}  // namespace corvantis
