// Checks what of an incident or a call shows only later, in a duty.
#pragma once
#include <gtest/gtest.h>

#include <set>

#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/gamecontent.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/templates.h"
#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "incidents/live/conversation.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"

namespace corvantis {

// The check of mods knows functions by their types alone.
inline void CheckTypesWithFunctions(const Scope& scope) {
  // Looks up each function of each object in scope by its name among the types that the incident
  // lists. A type with functions that is missing from that list fails here, unless another listed
  // type has a function of the same name.
  for (const engine::Value& object : scope)
    for (const engine::Function& function : object.GetType()->functions)
      EXPECT_TRUE(std::ranges::any_of(IncidentInstance::TypesWithFunctions(), [&](const auto* type) {
        return type->FindFunction(function.name);
      })) << function.name;
}

inline void Verify(IncidentInstance& incident, const std::vector<engine::Value>& invokers,
                   const ExprParsedOrRaw& script) {
  // The scope holds what the script may refer to, so the invokers have to match those that the
  // game passes when it runs the script.
  const Scope scope = incident.ScopeOf(invokers);
  CheckTypesWithFunctions(scope);
  try {
    // A script without a parsed form has nothing to verify and passes.
    if (script.parsed) script.parsed->Verify(scope);
  } catch (const std::exception& failure) {
    // Records the failure and goes on, so one run reports all the faulty scripts rather than the
    // first.
    ADD_FAILURE() << script.id << ": " << failure.what();
  }
}

// With the invokers that they will have in a duty.
inline void VerifyLaterScripts(IncidentInstance& incident, const std::shared_ptr<IncidentScene>& data) {
  // An empty scene that stands for the one on the map. The scopes hold its address, so it has to
  // outlive the calls below.
  Scene onMap;
  const engine::Value scene = engine::Value::Of(data);
  Verify(incident, {scene}, data->actionOnEnd);
  Verify(incident, {scene}, data->actionOnIgnore);
  // Scripts of timers see the scene on the map as well as the data; those of items see the item
  // when it ends, but only the scene when it is ignored.
  for (const auto& timer : data->timers) Verify(incident, {engine::Value::Of(&onMap), scene}, timer->actionOnEnd);
  for (const auto& item : data->onsiteItems) {
    Verify(incident, {engine::Value::Of(item), scene}, item->actionOnEnd);
    Verify(incident, {scene}, item->actionOnIgnore);
  }
}

// Verification knows no ids and no catalogue.
inline void CheckNames(const IncidentScene& scene) {
  // Each blocker must be the id of exactly one item of the same scene: a misspelt id counts 0 and
  // a repeated one 2, and both fail.
  for (const auto& item : scene.onsiteItems)
    for (const std::string& blocker : item->blockedBy)
      EXPECT_EQ(std::ranges::count(scene.onsiteItems, blocker, &IncidentOnsiteItem::id), 1)
          << scene.sceneTemplate.where;
  // Being unarmed is fine; any other weapon must be in the catalogue, which has to be loaded by
  // now.
  for (const auto& person : scene.ItemsOf<IncidentPerson>())
    EXPECT_TRUE(person->weapon.empty() || GameContent::instance().GetEquipmentTypeById(person->weapon));
}

// A mark of its own doesn't follow the needs, so it has the colour of every service that may be needed.
inline void CheckMark(IncidentScene& scene) {
  // Loaded at the first call and kept for the whole run, so the game's folders must already point
  // to the data then.
  static const auto tables =
      Serializer::LoadXml<AssetTables>(engine::GameFolders().data / "AssetTables/assetTables.xml");
  const SceneTypeIcons& icons = tables->sceneTypeIcons;
  const auto* mark = icons.GetOverride(scene.iconMap);
  if (!mark) return;
  // Hints are evaluated with all items active, to gather every service that could be needed at
  // some time. This changes the scene, which is why it comes after the other checks.
  for (const auto& item : scene.onsiteItems) item->isActive = true;
  scene.sceneHints->Evaluate();
  std::set<SceneType> services;
  // A road block adds no service of its own to the mark.
  for (const HintDetails& hint : scene.sceneHints->hints)
    if (hint.type != HintType::ROAD_BLOCK) services.insert(hint.sceneTypeCanBy);
  // A suspect who may turn violent can leave somebody hurt, so the mark needs the medical colour
  // even where no hint asks for it.
  for (const auto& suspect : scene.ItemsOf<IncidentSuspect>())
    if (suspect->aggressiveness > 0) services.insert(SceneType::MEDICAL);
  services.erase(SceneType::SEARCH);
  // Exactly one symbol for each service: a missing colour counts 0 and a doubled one 2, and both
  // fail.
  for (const SceneType service : services)
    EXPECT_EQ(std::ranges::count(mark->symbols, icons.GetDefaultSymbolIcons(service).at(0).color, &Symbol::color), 1)
        << scene.sceneTemplate.where << " lacks " << engine::NameOf(service);
}

inline void VerifyScripts(IncidentInstance& incident) {
  for (const auto& scene : incident.scenes) {
    VerifyLaterScripts(incident, scene);
    CheckNames(*scene);
    if (!incident.type->isScenario) CheckMark(*scene);
  }
  // An incident without a call has neither dialog timers nor lines to check.
  if (!incident.conversation) return;
  for (const auto& timer : incident.dialogTimers)
    Verify(incident, {engine::Value::Of(incident.conversation)}, timer->actionOnEnd);
  // The lines of a call run with the incident as their invoker, whereas its timers above run with
  // the conversation.
  for (const auto& [id, line] : incident.conversation->conversationElements)
    Verify(incident, {engine::Value::Of(&incident)}, line->actionOnEnd);
}

}  // namespace corvantis
