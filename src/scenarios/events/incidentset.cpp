#include "scenarios/events/incidentset.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "config/config.h"
#include "config/eventconfig.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "game/gamemanager.h"
#include "level/weather.h"
#include "level/weatherforecast.h"

namespace corvantis {
namespace {

const std::string* TagContaining(const std::string& key, const IncidentType& type) {
  const auto found = std::ranges::find_if(type.tag, [&](const std::string& tag) { return tag.find(key) != tag.npos; });
  return found == type.tag.end() ? nullptr : &*found;
}

// What is drawn now may come hours later.
auto ConditionsOfRestOfDuty() {
  std::vector<std::map<IncidentTagType, float>> conditions;
  for (int slot = GameManager::instance->currentWeatherTime; slot < FORECAST_DIV; ++slot)
    conditions.push_back(LevelDataHelper::GetCurrentWeatherConditions(slot));
  return conditions;
}

void LogTagged(const std::string& key) {
  engine::Log("New WeightedSet created, with id: " + key);
  for (const auto& type : GameManager::instance->incidentTypes->GetIncidentTypes())
    if (TagContaining(key, *type)) engine::Log(type->id);
}

}  // namespace

IncidentSet IncidentsTagged(const std::string& key) {
  IncidentSet set(
      [key](const auto& type) { return std::abs(ParsedIncidentTags::GetValueOutOfTag(*TagContaining(key, *type))); });
  const auto conditions = ConditionsOfRestOfDuty();
  for (const auto& type : GameManager::instance->incidentTypes->GetIncidentTypes()) {
    const auto isForbidden = [&](const auto& hour) { return type->parsedTags.Forbid(hour); };
    if (TagContaining(key, *type) && std::ranges::none_of(conditions, isForbidden)) set.Add(type);
  }
  if (Config::instance().devConfig.eventConfig->printIncidentsWhichEventWillSpawn) LogTagged(key);
  if (set.Count() == 0) engine::LogWarning("No incident is assigned to event: " + key);
  return set;
}

}  // namespace corvantis
