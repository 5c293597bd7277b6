/*
 * Counts repeats among incidents. Look compares those open now with those of the look before,
 * while AddDuty goes through a duty's outcomes in the order in which they started. Both add to
 * counters that are never reset, and the shares are computed from these.
 */
#include "devtools/autoplay/repetition.h"

#include <algorithm>

#include "city/location.h"
#include "content/incidents/incidenttype.h"
#include "engine/base/log.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "level/stats/incidentoutcome.h"

namespace corvantis {

void Repetition::Look(const std::vector<engine::Ref<Incident>>& open) {
  std::set<std::string> types;
  for (const Incident* incident : open) {
    const std::string& type = incident->incidentInstance->type->id;
    // The insertion must come first, so that every incident's type is noted. One known from the
    // last look isn't counted again.
    if (types.insert(type).second || std::ranges::count(seen_, incident, &engine::Ref<Incident>::Get)) continue;
    ++twins_;
    engine::Log("Open twice: " + type);
  }
  seen_ = open;
}

void Repetition::AddDuty(std::vector<IncidentOutcome> incidents) {
  std::ranges::stable_sort(incidents, {}, [](const IncidentOutcome& one) { return one.instance->startedAt; });
  // The oldest set moves to the front and is emptied for this duty: a, b, c become c, a, b.
  std::ranges::rotate(addresses_, addresses_.end() - 1);
  addresses_.front().clear();
  std::set<std::string> types;
  for (const IncidentOutcome& incident : incidents) {
    const bool isRandom = incident.instance->isRandom, isKnown = !types.insert(incident.typeId).second;
    if (isKnown) engine::Log("Twice in a duty: " + incident.typeId);
    count_ += isRandom;
    repeatedTypes_ += isRandom && isKnown;
    const auto location = incident.instance->scenes.empty() ? nullptr : incident.instance->scenes.front()->location;
    if (!location) continue;
    const auto hadIt = [&](const auto& duty) { return duty.contains(location->address); };
    // Asked before the address is added, or each incident would match itself.
    repeatedAddresses_ += isRandom && std::ranges::any_of(addresses_, hadIt);
    addresses_.front().insert(location->address);
  }
}

}  // namespace corvantis
