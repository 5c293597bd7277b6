// The incidents that the game ships with.
#include <gmock/gmock.h>

#include "city/construction/districttypelistdata.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "content/incidents/incidenttypes.h"
#include "core/text/lxmanager.h"
#include "incidents/live/incidentscene.h"
#include "support/complaints.h"
#include "support/runninglevel.h"
#include "support/verifyscripts.h"
#include "support/writtenincident.h"

namespace corvantis {
namespace {

// A complaint in the log fails a test here even when its own expectations hold, so shipped content
// has to load and build quietly as well as correctly.
struct IncidentContent : testing::Test {
  // Gathers the text keys that one incident needs. The title key doubles the id, as in
  // incident.rep_noise.rep_noise; scene titles and onsite items follow the description.
  static std::vector<std::string> KeysOf(const IncidentInstance& incident) {
    const std::string prefix = "incident." + incident.type->id + ".";
    std::vector<std::string> keys = {prefix + incident.type->id, prefix + "description"};
    for (const auto& scene : incident.scenes) {
      // A lone scene needs no title of its own; from two scenes on, a key is expected for each.
      if (incident.scenes.size() > 1) keys.push_back(prefix + scene->id + "." + scene->id);
      for (const auto& item : scene->onsiteItems) keys.push_back(scene->GetLocKeyPart() + "." + item->id);
    }
    return keys;
  }

  RunningLevel game;
  // Members are built in the order written. The listener has to stand before the types, or
  // complaints logged while they load would go unheard.
  const engine::LogListener complaints = engine::ListenToLog(
      [](const engine::LogMessage& message) { EXPECT_FALSE(IsComplaint(message)) << message.text; });
  const IncidentTypes types;
};

TEST_F(IncidentContent, EveryScriptIsSound) {
  for (const auto& type : types.GetIncidentTypes())
    for (int draw = 0; draw < 5; ++draw) {
      // Each type is built five times and each build is verified by itself, so a script that
      // differs between builds has five chances to show a fault.
      const auto incident = BuildWithoutCity(type);
      VerifyScripts(*incident);
    }
}

TEST_F(IncidentContent, EverythingHasItsTextsAndCategories) {
  for (const char* language : {"en-US", "de-DE"}) {
    const GameTexts texts(language);
    for (const auto& type : types.GetIncidentTypes()) {
      // The incident is gone once its keys are gathered, so KeysOf must return copies rather than
      // references into it.
      for (const std::string& key : KeysOf(*BuildWithoutCity(type)))
        EXPECT_TRUE(LXManager::LocDict().contains(key)) << language << " lacks " << key;
      // A type without any category passes, as the empty set is a subset of every other.
      EXPECT_THAT(type->type, testing::IsSubsetOf(Config::instance().devConfig.incidents->categories)) << type->where;
    }
  }
}

TEST_F(IncidentContent, EveryFurtherWordingBelongsToAText) {
  for (const char* language : {"en-US", "de-DE"}) {
    const GameTexts texts(language);
    const auto has = [](const std::string& key) { return LXManager::LocDict().contains(key); };
    for (const auto& [key, text] : LXManager::LocDict()) {
      // For incident.rep_noise.description.2 the base is incident.rep_noise.description, the
      // number 2 and, below, the type incident.rep_noise.
      const size_t end = key.rfind('.');
      const std::string base = key.substr(0, end), number = key.substr(end + 1);
      if (!key.starts_with("incident.rep_") || !std::isdigit(number.front())) continue;
      const std::string type = key.substr(0, key.find('.', key.find('.') + 1));
      EXPECT_TRUE(has(base)) << language << " " << key;
      // A numbered title needs a description with the same number, or its wording could not come
      // up.
      EXPECT_TRUE(has(type + ".description." + number)) << language << " never shows " << key;
      // A description with any further wording must have both .2 and .3, which makes at least
      // three with the unnumbered one.
      EXPECT_TRUE(!base.ends_with(".description") || (has(base + ".2") && has(base + ".3"))) << language << " " << key;
    }
  }
}

TEST_F(IncidentContent, AnIncidentKeepsToOneOfItsWordings) {
  const GameTexts texts("en-US");
  for (const auto& [id, wordings] : {std::pair<std::string, int>{"rep_noise", 3}, {"rep_fan_fainted", 5}}) {
    std::set<std::string> seen;
    // The level's own duty number is the loop counter. Three duties of rep_noise must give three
    // different pairs of title and description, so a repeated wording leaves the set too small.
    for (game.Level().dutyNumber = 0; game.Level().dutyNumber < wordings; ++game.Level().dutyNumber) {
      const auto incident = BuildWithoutCity(types.GetIncidentTypeByID(id));
      EXPECT_EQ(incident->scenes[0]->name, incident->Title());
      seen.insert(incident->Title() + ": " + incident->TextOf("incident." + id + ".description"));
    }
    EXPECT_EQ(seen.size(), wordings);
  }
}

TEST_F(IncidentContent, WhatTheRulesNameIsThere) {
  const DevConfig& config = Config::instance().devConfig;
  const auto& special = config.game->specialIncidents;
  EXPECT_TRUE(types.Has(special.incidentOccuringWhenUnitBurredInSnow));
  // The run-away rules name scenes, not incident types, so they are looked up inside the generic
  // incident.
  const auto shared = BuildWithoutCity(types.GetIncidentTypeByID(config.incidents->genericScenesIncidentId));
  EXPECT_TRUE(shared->FindScene(special.incidentOccuringWhenSuspectRunAway));
  EXPECT_TRUE(shared->FindScene(special.incidentOccuringWhenSuspectRunAwayFromFinalChase));
}

TEST_F(IncidentContent, TheDistrictTypesNameOnlyTypesThatExist) {
  // The check runs from the table to the types; a type that the table leaves out passes.
  for (const auto& entry : DistrictTypeListData::Load().IncidentsWithDistrictTypesMultiplier)
    EXPECT_TRUE(types.Has(entry.incidentId)) << entry.incidentId;
}

}  // namespace
}  // namespace corvantis
