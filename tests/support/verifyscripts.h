// Checks the scripts of an incident or a call that run only later, in a duty.
#pragma once
#include <gtest/gtest.h>

#include "calls/conversation.h"
#include "content/incidents/templates.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "model/catalogue/gamecontent.h"

namespace corvantis {

inline void Verify(IncidentInstance& incident, const std::vector<engine::Value>& invokers,
                   const ExprParsedOrRaw& script) {
  try {
    if (script.parsed) script.parsed->Verify(incident.ScopeOf(invokers));
  } catch (const std::exception& failure) {
    ADD_FAILURE() << script.id << ": " << failure.what();
  }
}

// With the invokers that they will have in a duty.
inline void VerifyLaterScripts(IncidentInstance& incident, const std::shared_ptr<IncidentScene>& data) {
  Scene onMap;
  const engine::Value scene = engine::Value::Of(data);
  Verify(incident, {scene}, data->actionOnEnd);
  Verify(incident, {scene}, data->actionOnIgnore);
  for (const auto& timer : data->timers) Verify(incident, {engine::Value::Of(&onMap), scene}, timer->actionOnEnd);
  for (const auto& item : data->onsiteItems) {
    Verify(incident, {engine::Value::Of(item), scene}, item->actionOnEnd);
    Verify(incident, {scene}, item->actionOnIgnore);
  }
}

// Verification knows no ids and no catalogue.
inline void CheckNames(const IncidentScene& scene) {
  for (const auto& item : scene.onsiteItems)
    for (const std::string& blocker : item->blockedBy)
      EXPECT_EQ(std::ranges::count(scene.onsiteItems, blocker, &IncidentOnsiteItem::id), 1)
          << scene.sceneTemplate.where;
  for (const auto& person : scene.ItemsOf<IncidentPerson>())
    EXPECT_TRUE(person->weapon.empty() || GameContent::instance().GetEquipmentTypeById(person->weapon));
}

inline void VerifyScripts(IncidentInstance& incident) {
  for (const auto& scene : incident.scenes) VerifyLaterScripts(incident, scene), CheckNames(*scene);
  if (!incident.conversation) return;
  for (const auto& timer : incident.dialogTimers)
    Verify(incident, {engine::Value::Of(incident.conversation)}, timer->actionOnEnd);
  for (const auto& [id, line] : incident.conversation->conversationElements)
    Verify(incident, {engine::Value::Of(&incident)}, line->actionOnEnd);
}

}  // namespace corvantis
