#pragma once
#include <memory>
#include <string>

#include "core/collections/weightedset.h"

namespace corvantis {

class IncidentType;

using IncidentSet = WeightedSet<std::shared_ptr<IncidentType>>;

// The game's types with a tag that contains the key, weighted by its value:  tag += event_blackout_1{5}
// Those that the hour or the weather of this duty forbids stay out.
IncidentSet IncidentsTagged(const std::string& key);

}  // namespace corvantis
