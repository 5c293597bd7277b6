/*
 * Picks the type of a district's next incident: one chooser draws by weight, the other wraps a
 * chooser and redraws repeats.
 */
#include "incidents/generation/typechoosers.h"

#include "config/config.h"
#include "config/incidentsconfig.h"
#include "incidents/generation/districtprobabilities.h"

namespace corvantis {

std::shared_ptr<const IncidentType> WeightedIncidentGenerator::GetNewIncidentType(
    const DistrictProbabilities& district) {
  // With popularities 2, 3 and 5 and a sum of 10, a draw of 0.4 leaves 4, then 2, then -1: the
  // second type. An entry of 0 can't take it below zero.
  double left = rng_.NextDouble() * district.PopularitiesSum();
  for (const IncidentPopularities& entry : district.probabilities)
    if (left -= entry.recalculatedPopularity; left < 0) return entry.incidentType;
  return nullptr;
}

std::shared_ptr<const IncidentType> DistinctIncidentGenerator::GetNewIncidentType(
    const DistrictProbabilities& district) {
  // The tenth draw stands even if it repeats, so a district with a single type still gets its
  // incident.
  constexpr int MAX_DRAWS = 10;
  auto type = base_->GetNewIncidentType(district);
  for (int draws = 1; draws < MAX_DRAWS && type == last_; ++draws) type = base_->GetNewIncidentType(district);
  return last_ = type;
}

engine::SeededRandom NewIncidentRandom() {
  const int seed = Config::instance().devConfig.incidents->seed;
  return engine::SeededRandom(seed != 0 ? static_cast<uint32_t>(seed) : engine::Chance().Next());
}

}  // namespace corvantis
