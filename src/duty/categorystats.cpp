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
#include "model/level/duty.h"
#include "model/stats/statistics.h"

namespace corvantis {
namespace {

// Per cent of all, by type.
std::map<std::string, float> SharesOfTypes(std::optional<int64_t> districtId) {
  std::map<std::string, float> shares;
  float total = 0;
  for (const DistrictProbabilities& entry : GameManager::instance->incidentsGenerator->districtIncidentData) {
    if (districtId && entry.district->Id() != districtId) continue;
    total += entry.PopularitiesSum();
    for (const IncidentPopularities& type : entry.probabilities)
      shares[type.incidentType->id] += type.recalculatedPopularity;
  }
  for (auto& [id, share] : shares) share = total > 0 ? 100 * share / total : 0;
  return shares;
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
  std::map<std::string, float> shares = SharesOfTypes(districtId);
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
    for (IncidentFigures& type : category.incidentsInCategory) type.popularity = std::floor(shares[type.id]);
    for (const auto& type : types.GetIncidentTypes())
      if (std::ranges::count(type->type, id)) category.popularity += shares[type->id];
    category.popularity = std::floor(category.popularity);
  }
  return categories;
}

}  // namespace corvantis
