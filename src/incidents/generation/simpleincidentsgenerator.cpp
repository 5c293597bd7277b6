/*
 * Draws an incident type at random, weighted by its popularity, and builds an incident from it.
 * The random draw ends in the lookup by id, so both ways build alike.
 */
#include "incidents/generation/simpleincidentsgenerator.h"

#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "core/collections/weightedset.h"
#include "incidents/live/incidentinstance.h"

namespace corvantis {

std::shared_ptr<IncidentInstance> SimpleIncidentsGenerator::NewRandomIncident() {
  WeightedSet<std::shared_ptr<IncidentType>> types(&IncidentType::popularity);
  // Types with a popularity of 0 or less stay out, so a set left empty yields null instead of a
  // draw.
  for (const auto& type : incidentTypes_.GetIncidentTypes())
    if (type->popularity > 0) types.Add(type);
  return types.Count() > 0 ? NewIncidentByID(types.RandomElement()->id) : nullptr;
}

std::shared_ptr<IncidentInstance> SimpleIncidentsGenerator::NewIncidentByID(std::string_view typeId) {
  const auto type = incidentTypes_.GetIncidentTypeByID(typeId);
  return type ? IncidentInstance::Builder{type}.Build(false) : nullptr;
}

bool SimpleIncidentsGenerator::CanSpawnIncident(std::string_view typeId) const { return incidentTypes_.Has(typeId); }

}  // namespace corvantis
