// What is told, shown and scheduled of the shipped incidents, calls and stories must fit together.
#include <gmock/gmock.h>

#include <functional>
#include <regex>

#include "calls/scenarioconversations.h"
#include "city/location.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "content/calls/callids.h"
#include "content/incidents/incidenttypes.h"
#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "flow/scriptcheck.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/map/scenehints.h"
#include "onsite/stage/stagecatalogue.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/callgame.h"
#include "support/complaints.h"
#include "support/gametexts.h"
#include "support/writtenincident.h"

namespace corvantis {
namespace {

struct Coherence : testing::Test, CallGame {
  Coherence() : CallGame("neubrandenburg") {}

  // Incident types come first, then the type of each call. Calls are loaded anew each time, so a
  // test that needs them twice should keep the list.
  static std::vector<std::shared_ptr<const IncidentType>> AllTypes() {
    std::vector<std::shared_ptr<const IncidentType>> types;
    for (const auto& type : Game().incidentTypes->GetIncidentTypes()) types.push_back(type);
    for (const std::string& id : GetAllCallsIds(true)) types.push_back(CallWithTexts(id));
    return types;
  }
  // Only the type is handed on; the conversation around it is dropped when this returns.
  static std::shared_ptr<const IncidentType> CallWithTexts(const std::string& id) {
    return Game().conversations->LoadConversationByID(id, false, std::make_shared<ZeroLocationProvider>())->type;
  }
  // Gives the surname only where the whole text is a title and one word: "Mrs. Miller" gives
  // "Miller", while "The neighbor" or "Mrs. Miller from upstairs" gives an empty string, which
  // callers take as no name told. The match points into the local text, so the surname is copied
  // out before that text goes.
  static std::string NameTold(const IncidentScene& scene, const std::string& item) {
    static const std::regex name(R"((Mr\.|Mrs\.|Ms\.) (\S+))");
    std::smatch found;
    const std::string text = LXManager::Get(scene.GetLocKeyPart() + "." + item);
    return std::regex_match(text, found, name) ? found.str(2) : "";
  }
};

// The text shown for a person and the surname in the person's details come from different places,
// so a patient listed as "Mr. Smith" could otherwise turn out to be somebody else.
TEST_F(Coherence, WhoIsCalledByANameBearsIt) {
  const GameTexts texts;
  int named = 0;
  for (const auto& type : AllTypes()) {
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes)
      for (const auto& person : scene->ItemsOf<IncidentPerson>())
        if (const std::string name = NameTold(*scene, person->id); !name.empty()) {
          EXPECT_EQ(person->personDetails->surname, name) << type->where;
          ++named;
        }
  }
  // Without this the test would pass if no text held a name any more, for instance after a change
  // to the keys or to the pattern. The other counters below serve the same end.
  EXPECT_GT(named, 0);
}

TEST_F(Coherence, WhoComesAgainInAStoryLooksTheSame) {
  std::map<std::string, std::string> faces;
  int met = 0;
  // The incident is held by the loop itself, since the list of scenes belongs to it and must live
  // as long as the loop runs.
  for (const auto& type : AllTypes())
    for (const auto incident = BuildWithoutCity(type); const auto& scene : incident->scenes)
      for (const auto& person : scene->ItemsOf<IncidentInjured>())
        if (const std::string face = person->personDetails->Photo(); person->survives) {
          EXPECT_NE(face, "default") << type->where;
          // The first meeting stores the face under the full name. A later one leaves the stored
          // face in place and gets it back, so each face is compared with the first.
          EXPECT_EQ(faces.try_emplace(person->personDetails->fullName, face).first->second, face) << type->where;
          ++met;
        }
  // More meetings than names means that at least one person was met twice; otherwise nothing but a
  // face with itself would have been compared.
  EXPECT_GT(met, faces.size());
}

// A scene may leave its background empty; any other id must be in the catalogue, letter for
// letter.
TEST_F(Coherence, EveryStageThatASceneNamesIsThere) {
  const auto& stages = StageCatalogue::Get().backgrounds;
  for (const auto& type : AllTypes()) {
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes)
      EXPECT_TRUE(scene->onsiteBackgroundId.empty() ||
                  std::ranges::count(stages, scene->onsiteBackgroundId, &OnsiteBackground::id))
          << type->where << " " << scene->onsiteBackgroundId;
  }
}

TEST_F(Coherence, ScriptsNameOnlyWhatIsThere) {
  const GameTexts texts;
  const auto types = AllTypes();
  // The check reports by logging, so the listener turns each complaint into a failure. It starts
  // after texts and types are loaded, so that only messages from the scripts count, and it must
  // stay alive until the loop is done.
  const engine::LogListener complaints = engine::ListenToLog(
      [](const engine::LogMessage& message) { EXPECT_FALSE(IsComplaint(message)) << message.text; });
  for (const auto& type : types) CheckScripts(*type, *Game().incidentTypes, {});
}

// Else a bridge may lose its roof.
TEST_F(Coherence, WhatHappensAtAHouseHasItsAddress) {
  const std::set<std::string> houses = {"Apartment", "Cellar", "Home", "Office", "Rubble", "Shop", "Warehouse", "Yard"};
  int compared = 0;
  for (const auto& type : Game().incidentTypes->GetIncidentTypes())
    if (houses.contains(BuildWithoutCity(type)->scenes.at(0)->onsiteBackgroundId)) {
      // At least one required kind of place must be something other than a road. A type that
      // requires no place at all fails too, as there is nothing in the list to match.
      EXPECT_THAT(type->GetPOIRequired(), testing::Contains(testing::Ne(PoiType::ROAD))) << type->where;
      ++compared;
    }
  EXPECT_GT(compared, 0);
}

// A list shows the one until a second scene appears, and the summary the other.
TEST_F(Coherence, AnIncidentIsCalledAsItsFirstSceneIs) {
  int compared = 0;
  for (const char* language : {"en-US", "de-DE"}) {
    // Made anew for each language, so that both lookups below read the same one.
    const GameTexts texts(language);
    for (const auto& type : Game().incidentTypes->GetIncidentTypes())
      for (int wording = 1; type->scenes.size() > 1 && wording <= 3; ++wording, ++compared)
        if (std::string title, key = "incident." + type->id + "."; LXManager::TryGet(key + type->id, title)) {
          // For a type x whose first scene is s, the keys compared are incident.x.s.s and
          // incident.x.x, each in the same wording. The id is copied, since the incident built
          // here is gone after this line.
          const std::string scene = BuildWithoutCity(type)->scenes.front()->id;
          EXPECT_EQ(IncidentInstance::TextIn(wording, key + scene + "." + scene),
                    IncidentInstance::TextIn(wording, key + type->id));
        }
  }
  EXPECT_GT(compared, 0);
}

// By the end of a title, in any of its wordings.
TEST_F(Coherence, ASceneIsShownInTheRoomThatItsTitleNames) {
  const GameTexts texts;
  // Each pattern is tied to the end of the title, where the place stands: "Fire in the kitchen"
  // must be on one of the stages Home, Apartment and Yard, while "Kitchen fire" is not judged. A
  // title that fits several rows must satisfy each of them.
  const struct {
    std::regex title;
    std::vector<std::string> stages;
  } rooms[] = {{std::regex("(cellar|basement|cellar stairs)$"), {"Cellar", "Rubble"}},
               {std::regex("bathroom( floor)?$"), {"Home", "Apartment"}},
               {std::regex("(apartment|bedroom|kitchen|living room)$"), {"Home", "Apartment", "Yard"}},
               {std::regex("pool$"), {"Pool", "Warehouse"}},
               {std::regex("(supermarket|drugstore|(hardware|dark) (store|shop))$"), {"Shop"}},
               {std::regex("stairwell$"), {"Apartment"}},
               {std::regex("in .*(classroom|school)$"), {"School"}},
               {std::regex("in (a|the) (park|woods|playground)$"), {"Park"}},
               {std::regex("on a bridge$"), {"Bridge", "Footbridge"}},
               {std::regex("(in|on) (a|the) (parked )?bus$"), {"Bus", "StoppedBus"}},
               {std::regex("parked car$"), {"ParkedCars"}},
               {std::regex("in a (hot )?car$"), {"Car", "ParkedCars", "Wreck"}}};
  // Rows are told apart by their address, which holds as long as the array does.
  std::set<const void*> met;
  for (const auto& type : AllTypes()) {
    // Keeps its own pointer to the scene, because the incident that lists it ends with this
    // statement.
    const auto scene = BuildWithoutCity(type)->scenes.at(0);
    const std::string& stage = StageCatalogue::Get().Background(scene->onsiteBackgroundId).id;
    // The first wording has no suffix, so the keys end in the id, the id with .2 and the id with
    // .3. A missing wording is passed over.
    for (const char* wording : {"", ".2", ".3"})
      for (const auto& room : rooms)
        if (std::string title; LXManager::TryGet("incident." + type->id + "." + type->id + wording, title) &&
                               std::regex_search(title, room.title)) {
          EXPECT_THAT(room.stages, testing::Contains(stage)) << type->where << " " << title;
          met.insert(&room);
        }
  }
  // Each row must have met a title, so a pattern that fits nothing any more shows up here instead
  // of passing unnoticed.
  EXPECT_EQ(met.size(), std::size(rooms));
}

TEST_F(Coherence, AWordingThatCountsCarsCountsThoseOnTheStage) {
  const GameTexts texts;
  // Two and three are meant exactly. From four to seven told cars the stage must show four, so
  // "six cars" is compared with 4.
  const std::pair<std::regex, int> counts[] = {{std::regex("\\b([Tt]wo|[Bb]oth) cars\\b"), 2},
                                               {std::regex("\\b[Tt]hree cars\\b"), 3},
                                               {std::regex("\\b([Ff]our|[Ff]ive|[Ss]ix|[Ss]even) cars\\b"), 4}};
  int counted = 0;
  for (const auto& type : Game().incidentTypes->GetIncidentTypes()) {
    const auto scene = BuildWithoutCity(type)->scenes.at(0);
    // A prop counts if its picture has a model and it is visible. A switch of the scene outweighs
    // the prop's own setting: one shown by default but switched off is left out, and one hidden by
    // default but switched on is counted.
    const auto isShown = [&](const StageProp& prop) {
      const auto& switches = scene->background.Switches();
      return StageCatalogue::Get().FindModel(prop.picture) &&
             (switches.contains(prop.name) ? switches.at(prop.name) : prop.shown);
    };
    for (const char* wording : {"", ".2", ".3"})
      for (const auto& [told, cars] : counts)
        if (std::string text; LXManager::TryGet("incident." + type->id + ".description" + wording, text) &&
                              std::regex_search(text, told)) {
          const auto& stage = StageCatalogue::Get().Background(scene->onsiteBackgroundId);
          // The number must match exactly, so a further prop with a model on such a stage makes
          // this fail just as a missing car does.
          EXPECT_EQ(std::ranges::count_if(stage.props, isShown), cars) << type->id << ": " << text;
          ++counted;
        }
  }
  EXPECT_GT(counted, 0);
}

// A shore may be that of a lake or of the sea.
TEST_F(Coherence, CallsThatRingAtRandomNameNoDayNoMonthAndNoKindOfWater) {
  const GameTexts texts;
  const std::regex day(R"(\b(Mon|Tues|Wednes|Thurs|Fri|Satur|Sun)day\b)");
  // A month counts only after one of these words, since "May" and "March" are also ordinary words:
  // "in May" is caught, "May I" is not.
  const std::regex month(
      "(in|for|since|until|last|next) (January|February|March|April|May|June|July|August|September|October|November|"
      "December)\\b");
  // Whole words in small letters only, so "season" or "seat" does not count as the sea.
  const std::regex water(R"(\b(tide|sea|seaweed|ocean|lake|pike)\b)");
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto call = CallWithTexts(id);
    // Calls with a negative level are exempt and may name a day or a month.
    if (call->callLevel < 0) continue;
    // One scene at a coastline is enough to put the whole call under the rule about water.
    const bool isAtShore = std::ranges::any_of(BuildWithoutCity(call)->scenes, [](const auto& scene) {
      return scene->location && scene->location->poiType == PoiType::COASTLINE;
    });
    for (const auto& line : call->dialog->options) {
      const std::string text = LXManager::Get("incident." + id + ".dialog." + line.id);
      EXPECT_FALSE(std::regex_search(text, day)) << id << ": " << text;
      EXPECT_FALSE(std::regex_search(text, month)) << id << ": " << text;
      EXPECT_FALSE(isAtShore && std::regex_search(text, water)) << id << ": " << text;
    }
  }
}

TEST_F(Coherence, AFamilyLooksLikeOne) {
  const struct {
    // The mother stands in both rows, so the father and the boy are tied to each other through
    // her.
    std::string type, one, other;
  } families[] = {{"rep_feverchild", "mother", "father"}, {"rep_feverchild", "mother", "boy"}};
  for (const auto& family : families) {
    const auto incident = BuildWithoutCity(Game().incidentTypes->GetIncidentTypeByID(family.type));
    const auto person = [&](const std::string& id) {
      for (const auto& each : incident->scenes.at(0)->ItemsOf<IncidentPerson>())
        if (each->id == id) return each->personDetails;
      // A mistyped or renamed id ends the test with that id as the message, instead of leaving
      // nothing to compare.
      throw std::invalid_argument(id);
    };
    EXPECT_EQ(person(family.one)->surname, person(family.other)->surname);
    EXPECT_EQ(person(family.one)->appearance.race, person(family.other)->appearance.race);
  }
}

// Only what the crew may find is by chance, such as the burglar after a "burglar alarm".
TEST_F(Coherence, WhoeverIsToldOfIsThere) {
  const GameTexts texts;
  // Who is there by chance differs from one build to the next, so one build proves nothing.
  // Somebody present half of the time would look constant over 15 builds only once in about 16,000
  // runs.
  constexpr int TRIES = 15;
  for (const auto& type : Game().incidentTypes->GetIncidentTypes()) {
    std::map<std::string, int> timesThere;
    for (int i = 0; i < TRIES; ++i) {
      const auto scene = BuildWithoutCity(type)->scenes.at(0);
      // People with the same shown name count as one: if either of two is active, the name is
      // there in this try. So a name gains at most one per try and its total never exceeds TRIES.
      std::map<std::string, bool> people;
      for (const auto& person : scene->ItemsOf<IncidentPerson>())
        people[LXManager::Get(scene->GetLocKeyPart() + "." + person->id)] |= person->isActive;
      for (const auto& [name, isThere] : people) timesThere[name] += isThere;
    }
    const std::string id = "incident." + type->id + ".";
    // Title and description are searched as one text, in their first wording.
    const std::string told = LXManager::Get(id + type->id) + " " + LXManager::Get(id + "description");
    // A total of 0 means never there at the start and 15 means always; both may be told of.
    // Anything between, say 7, is chance, and then the name must not appear. The case of letters
    // is ignored, and a name followed by 's or by "alarm" is no mention of the person.
    for (const auto& [name, times] : timesThere)
      EXPECT_TRUE(times == 0 || times == TRIES ||
                  !std::regex_search(told, std::regex("\\b" + name + "\\b(?!'s| alarm)", std::regex::icase)))
          << type->where << " " << name;
  }
}

// The grown-up may be gray.
TEST_F(Coherence, WhoIsCalledYoungOrOldLooksIt) {
  const GameTexts texts;
  // Matches whole words in the shown name, so "Young man" must look like a teen or a child and
  // "Retired teacher" must look old. A name with words from both rows could not pass.
  const struct {
    std::regex name;
    std::vector<Age> ages;
  } looks[] = {{std::regex(R"(\b([Yy]oung|[Ss]tudent|[Aa]pprentice|[Tt]eenager|[Tt]oddler|[Bb]aby)\b)"),
                {Age::TEEN, Age::CHILD}},
               {std::regex(R"(\b([Oo]ld|[Ee]lderly|[Pp]ensioner|[Rr]etired|[Gg]rand(mother|father))\b)"), {Age::OLD}}};
  for (const auto& type : AllTypes()) {
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes)
      for (const auto& person : scene->ItemsOf<IncidentPerson>()) {
        const std::string name = LXManager::Get(scene->GetLocKeyPart() + "." + person->id);
        for (const auto& look : looks) {
          if (!std::regex_search(name, look.name)) continue;
          EXPECT_THAT(look.ages, testing::Contains(person->personDetails->appearance.age))
              << type->where << " " << name;
        }
      }
  }
}

// The one who talks is an element named caller, or one that is shown as such.
TEST_F(Coherence, AYoungVoiceHasAYoungFace) {
  const GameTexts texts;
  // The voice must stand at the start of a line. The line break is spelled out because the entry
  // need not be the first in the file.
  const std::regex young("(^|\n)caller: (young_|teenager)");
  int compared = 0;
  for (const std::string& id : GetAllCallsIds(true)) {
    const std::filesystem::path calls = DataFolder() / (id.starts_with("c_911") ? "Calls_911" : "Calls");
    // Read as plain text before anything is built, so calls with other voices cost only this
    // lookup.
    if (!std::regex_search(engine::ReadFile(calls / id / "voices.txt"), young)) continue;
    const auto incident = BuildWithoutCity(CallWithTexts(id));
    for (const auto& scene : incident->scenes)
      for (const auto& person : scene->ItemsOf<IncidentPerson>())
        if (person->id == "caller" || LXManager::Get(scene->GetLocKeyPart() + "." + person->id) == "The caller") {
          // Only a teen will do here; a child fails, although the names above allow both.
          EXPECT_EQ(person->personDetails->appearance.age, Age::TEEN) << id << " " << person->id;
          ++compared;
        }
  }
  EXPECT_GT(compared, 0);
}

TEST_F(Coherence, WhatBurnsInAHomesKitchenIsAtTheStove) {
  const GameTexts texts;
  // Looks at the name shown for the fire, not at its id.
  const std::regex kitchen("\\b([Kk]itchen|[Ss]tove|[Pp]an|[Ww]orktop)\\b");
  int fires = 0;
  for (const auto& type : AllTypes()) {
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes) {
      // Other stages have their own layout, so the position below means nothing there.
      if (scene->onsiteBackgroundId != "Home" && scene->onsiteBackgroundId != "Apartment") continue;
      for (const auto& fire : scene->ItemsOf<IncidentFireWork>())
        if (const std::string name = LXManager::Get(scene->GetLocKeyPart() + "." + fire->id);
            std::regex_search(name, kitchen)) {
          // Compared without tolerance: the data must hold just these two numbers, and a stove
          // moved on either stage needs them changed here as well.
          EXPECT_TRUE(fire->xPos == -1.8f && fire->yPos == 6.2f) << type->where << " " << name;
          ++fires;
        }
    }
  }
  EXPECT_GT(fires, 0);
}

// An item without an area is free to be anywhere. A named area must exist on the very stage of its
// scene, so moving a scene to another stage can break its items.
TEST_F(Coherence, AStageHasTheAreasThatASceneAsksFor) {
  for (const auto& type : AllTypes()) {
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes) {
      const auto& areas = StageCatalogue::Get().Background(scene->onsiteBackgroundId).spawnAreas;
      for (const auto& item : scene->onsiteItems)
        EXPECT_TRUE(item->spawnArea.empty() || std::ranges::count(areas, item->spawnArea, &StageArea::name))
            << type->where << " " << item->id << " " << item->spawnArea;
    }
  }
}

// Who loses health fast is shown in critical condition.
TEST_F(Coherence, NobodyIsCriticalWithAScratch) {
  // Fails only if all three hold: health changes, it is above 90 and no hospital is needed. So 95
  // with a change of -1 fails, while 90 passes, and so does 95 with needsHospital set.
  constexpr float SCRATCHED = 90;
  for (const auto& type : AllTypes()) {
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes)
      for (const auto& person : scene->ItemsOf<IncidentInjured>())
        EXPECT_FALSE(person->hpchange != 0 && person->hp > SCRATCHED && !person->needsHospital)
            << type->where << " " << person->id;
  }
}

// Police rank their work above suspects, so it must wait for them; or they for it, where somebody is in danger or must
// be found first. In an evacuation people turn up while the work goes on.
TEST_F(Coherence, PoliceWriteNothingUpBesideWhomTheyHaveYetToStop) {
  int compared = 0;
  for (const auto& type : AllTypes()) {
    if (type->id == "c_op_evac") continue;
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes) {
      // Follows blockedBy over any number of steps: work blocked by a door that is blocked by the
      // suspect waits for the suspect. It is a std::function because it calls itself, and it
      // relies on the items not blocking each other in a circle.
      const std::function<bool(const IncidentOnsiteItem&, const std::string&)> waitsFor = [&](const auto& item,
                                                                                              const std::string& id) {
        return std::ranges::any_of(scene->onsiteItems, [&](const auto& other) {
          return std::ranges::count(item.blockedBy, other->id) && (other->id == id || waitsFor(*other, id));
        });
      };
      for (const auto& work : scene->ItemsOf<IncidentWork>())
        for (const auto& suspect : scene->ItemsOf<IncidentSuspect>()) {
          // Only police work and people to be stopped make a pair; bystanders and the work of
          // others may go on side by side.
          if (work->onsiteItemType != OnsiteItemType::WORK_POLICE || suspect->IsBystander()) continue;
          // Either direction will do, but one of them must hold for each pair in the scene.
          EXPECT_TRUE(waitsFor(*work, suspect->id) || waitsFor(*suspect, work->id))
              << type->where << " " << work->id << " " << suspect->id;
          ++compared;
        }
    }
  }
  EXPECT_GT(compared, 0);
}

TEST_F(Coherence, TheHintsTellOfThePoliceWhereSomebodyIsToBeStopped) {
  int compared = 0;
  for (const auto& type : AllTypes()) {
    const auto incident = BuildWithoutCity(type);
    for (const auto& scene : incident->scenes)
      for (const auto& suspect : scene->ItemsOf<IncidentSuspect>()) {
        // Somebody who is not active at the start needs no hint, and neither does a bystander.
        if (!suspect->isActive || suspect->IsBystander()) continue;
        EXPECT_TRUE(scene->sceneHints->Has(HintType::POLICE)) << type->where << " " << scene->id << " " << suspect->id;
        ++compared;
      }
  }
  EXPECT_GT(compared, 0);
}

// A call's line may hurt somebody who was only in danger: a bystander makes way for a patient of the same name.
TEST_F(Coherence, WhoeverGetsHurtDuringACallWasUnhurtAndStaysTheSamePerson) {
  constexpr float UNHURT = 90;
  const GameTexts texts;
  int hurt = 0;
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto incident = BuildWithoutCity(CallWithTexts(id));
    for (const auto& scene : incident->scenes) {
      const auto nameOf = [&](const auto& one) { return LXManager::Get(scene->GetLocKeyPart() + "." + one->id); };
      for (const auto& patient : scene->ItemsOf<IncidentInjured>()) {
        // Whoever is a patient from the start must be hurt or need a hospital; the unhurt may only
        // be among those not yet active.
        EXPECT_FALSE(patient->isActive && patient->hp > UNHURT && !patient->needsHospital) << id << " " << patient->id;
        for (const auto& bystander : scene->ItemsOf<IncidentSuspect>()) {
          // The two are separate items with ids of their own, so the shown name is what links
          // them. A patient already active replaces nobody and is skipped.
          if (patient->isActive || nameOf(patient) != nameOf(bystander)) continue;
          // Equal details keep name and face when one item takes the place of the other.
          EXPECT_EQ(patient->personDetails, bystander->personDetails) << id << " " << patient->id;
          ++hurt;
        }
      }
    }
  }
  EXPECT_GT(hurt, 0);
}

// The efficiency counts what is active. What only a timer or an answer brings may never come, however well one plays.
TEST_F(Coherence, WhatMayNeverComeDoesntCountBeforeItIsThere) {
  int compared = 0;
  for (const auto& type : AllTypes()) {
    // Types with this prefix are exempt.
    if (type->id.starts_with("c_op_")) continue;
    const auto incident = BuildWithoutCity(type);
    for (const auto& late : incident->scenes) {
      if (!late->delayedSpawn) continue;
      // A scene brings the late one either as the scene found by its search or by a script that
      // runs when one of its items ends. The closing bracket belongs to the search text, so that
      // s1 is not found in SpawnScene(s10).
      const auto isBrought = [&](const auto& scene) {
        return scene->searchSceneId == late->id || std::ranges::any_of(scene->onsiteItems, [&](const auto& item) {
                 const std::string& script = item->actionOnEnd.raw;  // one with a condition may not bring it
                 return !script.starts_with("If(") && script.find("SpawnScene(" + late->id + ")") != std::string::npos;
               });
      };
      // Works both ways: a late scene that is surely brought must be active from the start, and
      // one that is not must be inactive.
      EXPECT_EQ(late->isActive, std::ranges::any_of(incident->scenes, isBrought)) << type->where << " " << late->id;
      ++compared;
    }
  }
  EXPECT_GT(compared, 0);
}

// Whether duties are at night, where a story has settled it.
using Hours = std::map<int, bool>;

struct StoryHours : Coherence {
  // Returns a copy of the list, which outlives the data object it was read from.
  static auto Modules(const std::string& path) { return StoryModuleListData::FromStreamingAssets(path)->storyModules; }

  // Writes over what is there, so where two entries name the same duty the last one settled wins.
  // Duties that no entry names stay out of the map.
  static void Settle(Hours& hours, const StoryModule& module) {
    for (const TimeOfDaySpecification& wanted : module.timeOfDaySpecification)
      for (const int duty : wanted.dutyDays.days) hours[duty] = wanted.isNight;
  }
  // Asks about one hour at a time. A type with a dialog is a call and has to be allowed; an
  // incident only must not be forbidden.
  static bool CanBe(const IncidentType& type, IncidentTagType hour) {
    const ParsedIncidentTags::Conditions now = {{hour, 1}};
    return type.dialog ? type.parsedTags.AllowCall(now) : !type.parsedTags.Forbid(now);
  }
  // The days of a module count from its own start, and firstDuty moves them to those in hours:
  // with firstDuty 10, its duty 2 is looked up as 12.
  static void Check(const StoryModule& module, const Hours& hours, int firstDuty = 0) {
    for (const auto* list : {&module.incidentSpecification, &module.callSpecification})
      for (const DutyObjectSpecification& what : *list) {
        const auto type = list == &module.callSpecification ? Game().conversations->TryToLoadConversation(what.id)
                                                            : Game().incidentTypes->GetIncidentTypeByID(what.id);
        // An unknown id ends the check of this module only; the caller goes on with the next one.
        ASSERT_TRUE(type) << what.id;
        const bool byNight = CanBe(*type, IncidentTagType::Night);
        // What can be at both hours, or at neither, is not bound to one and needs no settled duty.
        // Past this line byNight names the only hour that fits.
        if (CanBe(*type, IncidentTagType::Day) == byNight) continue;
        for (const int duty : what.dutyDays.days) {
          const auto settled = hours.find(firstDuty + duty);
          // A duty that nobody settled fails as well, because it could turn out to be either day
          // or night.
          EXPECT_TRUE(settled != hours.end() && settled->second == byNight)
              << module.id << " brings " << what.id << " on its duty " << duty;
        }
      }
  }
};

TEST_F(StoryHours, SideStoriesBringNothingThatCantBeThen) {
  for (const auto& module : Modules(Config::instance().devConfig.storyModulesConfig->freegame.StoryModulesPath)) {
    // New for each module: a side story cannot count on the hours that another one settles.
    Hours hours;
    Settle(hours, *module);
    Check(*module, hours);
  }
}

TEST_F(StoryHours, TheCampaignBringsNothingThatCantBeThen) {
  const auto modules = Modules(Config::instance().devConfig.storyModulesConfig->campaign.StoryModulesPath);
  // The first module in the list is the one that starts the others and settles the hours for them;
  // their own times of day are not read here.
  const StoryModule& career = *modules.at(0);
  Hours hours;
  Settle(hours, career);
  // The script must be this one call and nothing more to be recognized. Its first duty day becomes
  // the start of the module, so one activated on duty 5 has its duty 1 looked up as 6.
  for (const DutyScriptSpecification& script : career.execSpecification)
    for (const auto& module : modules)
      if (script.expr == "ActivateStoryModule(" + module->id + ")") Check(*module, hours, script.dutyDays.days.at(0));
}

TEST_F(StoryHours, ScenariosBringNothingThatCantBeThen) {
  for (const auto& folder : std::filesystem::directory_iterator(DataFolder() / "Story_Module/Scenarios")) {
    const auto modules = StoryModuleListData::FromFile(folder.path() / "storyModules_scenario.xml")->storyModules;
    Hours hours;
    // All modules of a scenario share their hours, so each must have settled its own before the
    // first is checked. In a single loop, a module could fail over a duty that a later one
    // settles.
    for (const auto& module : modules) Settle(hours, *module);
    for (const auto& module : modules) Check(*module, hours);
  }
}

}  // namespace
}  // namespace corvantis
