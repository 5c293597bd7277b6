#include "devtools/autoplay/repetition.h"

#include <algorithm>

#include "city/location.h"
#include "content/incidents/incidenttype.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "model/stats/incidentoutcome.h"

namespace corvantis {
namespace {

// Rushes draw from the same types.
bool ComesAtRandom(const IncidentType& type) { return type.stage > 0 && !type.dialog; }

}  // namespace

void Repetition::AddDuty(const std::vector<IncidentOutcome>& incidents) {
  std::ranges::rotate(addresses_, addresses_.end() - 1);
  addresses_.front().clear();
  std::set<std::string> types;
  for (const IncidentOutcome& incident : incidents) {
    if (!ComesAtRandom(*incident.instance->type)) continue;
    ++count_;
    repeatedTypes_ += !types.insert(incident.typeId).second;
    const auto location = incident.instance->scenes.empty() ? nullptr : incident.instance->scenes.front()->location;
    if (!location) continue;
    repeatedAddresses_ += std::ranges::any_of(addresses_, [&](auto& duty) { return duty.contains(location->address); });
    addresses_.front().insert(location->address);
  }
}

}  // namespace corvantis
