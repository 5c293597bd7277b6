#include "devtools/autoplay/repetition.h"

#include <algorithm>

#include "city/location.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "model/stats/incidentoutcome.h"

namespace corvantis {

void Repetition::AddDuty(std::vector<IncidentOutcome> incidents) {
  std::ranges::stable_sort(incidents, {}, [](const IncidentOutcome& one) { return one.instance->startedAt; });
  std::ranges::rotate(addresses_, addresses_.end() - 1);
  addresses_.front().clear();
  std::set<std::string> types;
  for (const IncidentOutcome& incident : incidents) {
    const bool isRandom = incident.instance->isRandom, isKnown = !types.insert(incident.typeId).second;
    count_ += isRandom;
    repeatedTypes_ += isRandom && isKnown;
    const auto location = incident.instance->scenes.empty() ? nullptr : incident.instance->scenes.front()->location;
    if (!location) continue;
    const auto hadIt = [&](const auto& duty) { return duty.contains(location->address); };
    repeatedAddresses_ += isRandom && std::ranges::any_of(addresses_, hadIt);
    addresses_.front().insert(location->address);
  }
}

}  // namespace corvantis
