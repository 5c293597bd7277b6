#include "duty/categorystats.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "calls/scenarioconversations.h"
#include "city/district.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "level/duty.h"
#include "level/stats/statistics.h"

namespace corvantis {
namespace {

struct Weights {
  std::map<std::string, float> ofTypes;
  float total = 0;

  float Percent(float weight) const { return total > 0 ? std::floor(100 * weight / total) : 0; }
};

Weights WeightsIn(std::optional<int64_t> districtId) {
  Weights weights;
  for (const DistrictProbabilities& entry : GameManager::instance->incidentsGenerator->districtIncidentData) {
    if (districtId && entry.district->Id() != districtId) continue;
    weights.total += entry.PopularitiesSum();
    for (const IncidentPopularities& type : entry.probabilities)
      weights.ofTypes[type.incidentType->id] += type.recalculatedPopularity;
  }
  return weights;
}

void Count(IncidentFigures& figures, const IncidentStats& entry) {
  figures.occurrences += entry.occurrences;
  figures.resolved += entry.resolved;
}

IncidentFigures& RowOfType(IncidentsTypeCategory& category, const std::string& id) {
  auto& rows = category.incidentsInCategory;
  const auto known = std::ranges::find(rows, id, &IncidentFigures::id);
  return known == rows.end() ? rows.emplace_back(IncidentFigures{id}) : *known;
}

}  // namespace

std::vector<IncidentsTypeCategory> GetIncidentsListByCategory(std::optional<int64_t> districtId) {
  const Statistics all = LevelDataHelper::GetGlobalStats();
  const IncidentTypes& types = *GameManager::instance->incidentTypes;
  const ScenarioConversations& calls = *GameManager::instance->conversations;
  Weights weights = WeightsIn(districtId);
  std::vector<IncidentsTypeCategory> categories;
  for (const std::string& id : Config::instance().devConfig.incidents->categories) {
    IncidentsTypeCategory& category = categories.emplace_back(IncidentsTypeCategory{{id}});
    for (const IncidentStats& entry : all.incidentsStats) {
      if (!std::ranges::count(entry.incidentTypeCategories, id) || (districtId && entry.districtId != districtId))
        continue;
      Count(RowOfType(category, entry.incidentTypeId), entry);
      const bool isKnown = types.Has(entry.incidentTypeId) || calls.Has(entry.incidentTypeId);
      if (isKnown) Count(category, entry);
    }
    for (IncidentFigures& type : category.incidentsInCategory)
      type.popularity = weights.Percent(weights.ofTypes[type.id]);
    float weight = 0;
    for (const auto& type : types.GetIncidentTypes())
      if (std::ranges::count(type->type, id)) weight += weights.ofTypes[type->id];
    category.popularity = weights.Percent(weight);
  }
  return categories;
}

}  // namespace corvantis
