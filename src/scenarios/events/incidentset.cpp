#include "scenarios/events/incidentset.h"

#include <cmath>

#include "duty/gamemanager.h"
#include "incidents/types/incidenttype.h"
#include "incidents/types/incidenttypes.h"

namespace corvantis {
namespace {

const std::string* TagContaining(const std::string& key, const IncidentType& type) {
  const auto found = std::ranges::find_if(type.tag, [&](const std::string& tag) { return tag.find(key) != tag.npos; });
  return found == type.tag.end() ? nullptr : &*found;
}

}  // namespace

IncidentSet IncidentsTagged(const std::string& key) {
  IncidentSet set(
      [key](const auto& type) { return std::abs(ParsedIncidentTags::GetValueOutOfTag(*TagContaining(key, *type))); });
  for (const auto& type : GameManager::instance->incidentTypes->GetIncidentTypes())
    if (TagContaining(key, *type)) set.Add(type);
  if (set.Count() == 0) engine::LogWarning("No incident is assigned to event: " + key);
  return set;
}

}  // namespace corvantis
