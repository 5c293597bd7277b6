/*
 * Collects the incident types whose tag holds an event's key into a weighted set, leaving out
 * those that the present duty forbids.
 */
#include "scenarios/events/incidentset.h"

#include <algorithm>
#include <cmath>

#include "config/config.h"
#include "config/eventconfig.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "game/gamemanager.h"

namespace corvantis {
namespace {

void LogTagged(const std::string& key) {
  engine::Log("New WeightedSet created, with id: " + key);
  for (const auto& type : GameManager::instance->incidentTypes->GetIncidentTypes())
    if (ParsedIncidentTags::ValueOf(key, type->tag)) engine::Log(type->id);
}

}  // namespace

IncidentSet IncidentsTagged(const std::string& key) {
  // ValueOf is dereferenced without a test, which holds because the loop below adds only types
  // that have a value for the key. The sign is ignored: -5 weighs as much as 5.
  IncidentSet set([key](const auto& type) { return std::abs(*ParsedIncidentTags::ValueOf(key, type->tag)); });
  const GameManager& game = *GameManager::instance;
  for (const auto& type : game.incidentTypes->GetIncidentTypes())
    if (ParsedIncidentTags::ValueOf(key, type->tag) &&
        !type->parsedTags.ForbidInRest(game.dutyConditions, game.currentWeatherTime))
      set.Add(type);
  if (Config::instance().devConfig.eventConfig->printIncidentsWhichEventWillSpawn) LogTagged(key);
  // The empty set is returned all the same, so a caller has to cope with it.
  if (set.Count() == 0) engine::LogWarning("No incident is assigned to event: " + key);
  return set;
}

}  // namespace corvantis
