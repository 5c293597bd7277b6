/*
 * Offers scripts the fields shared by scenes and what is in them, and copies the id and both
 * actions from a template, leaving the other fields alone. The scene is held weakly, so scripts
 * get null once it is gone.
 */
#include "incidents/live/elements/incidentelementbase.h"

#include "content/incidents/templates.h"
#include "incidents/live/incidentscene.h"

namespace corvantis {

void IncidentElementBase::Describe(engine::Members<IncidentElementBase>& m) {
  using E = IncidentElementBase;
  m("id", &E::id)("isActive", &E::isActive)("showInHint", &E::showInHint);
  m("xPos", &E::xPos)("yPos", &E::yPos)("spawnArea", &E::spawnArea);
  m.Property("myScene", [](const E* element) { return element->myScene.lock(); });
}

void IncidentElementBase::TakeIdAndActions(const GenericIncidentElementTemplate& source) {
  id = source.id;
  actionOnEnd = source.actionOnEnd;
  actionOnIgnore = source.actionOnIgnore;
}

}  // namespace corvantis
