/*
 * Builds incidents from written markup without a city and checks what their scripts may read,
 * write and set off. Build turns the markup into an incident and hands back its first scene, and
 * Script then runs further commands with that scene as the invoker. Results are read from the
 * scene, from the incident or from the recorded log, since a failing script reports there and does
 * not throw. Other tests call the scene's own methods and follow outcomes, report lines and
 * opinion.
 */
#include <gmock/gmock.h>

#include <set>

#include "city/location.h"
#include "incidents/live/conversation.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentscene.h"
#include "level/economy/account.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "support/centre.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"
#include "support/writtenincident.h"

namespace corvantis {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Being a subscriber lets a test register itself with the events of scenes and incidents.
struct LiveIncident : testing::Test, engine::Subscriber {
  // Replaces the incident held before, so a scene reference from an earlier call must no longer be
  // used.
  IncidentScene& Build(const std::string& scenes) {
    incident = BuildWithoutCity(WrittenType("<incident id='t'>" + scenes + "</incident>"));
    return *incident->scenes.at(0);
  }
  // Bare names in the text, such as timeToReact, mean those of the first scene.
  void Script(const std::string& text) { incident->Exec(engine::Value::Of(incident->scenes[0]), {"script", text}); }

  RunningLevel game;
  LogRecord log;
  // Declared last, so the incident goes before the log and the level do.
  std::shared_ptr<IncidentInstance> incident;
};

TEST_F(LiveIncident, ScriptsSetUpTheElementsAndReachEachOtherByIds) {
  const IncidentScene& scene = Build(R"x(
    <scene properties="timeToReact = 300; opinionOnSuccess = 5; opinionOnSuccess = 3">
      <fireWork id="fire" properties="workAmount = 40; thug.hp = 70"/>
      <suspect id="thug" properties="weapon = e_pistol; aggressiveness = 0.9; personBuilder.sex = FEMALE"/>
      <init properties="fire.workAmount += $thug.hp"/>
    </scene>
    <scene id="second"><fireWork id="fire" properties="__t_scene_0_fire.blockedBy += thug; workAmount = 1"/></scene>)x");
  EXPECT_EQ(scene.id, "__t_scene_0");
  EXPECT_EQ(scene.GetLocKeyPart(), "incident.t.scene");
  EXPECT_EQ(scene.timeToReact, 300);
  // The later assignment wins, while the maximum remembers the 5 set before it.
  EXPECT_EQ(scene.OpinionOnSuccess(), 3);
  EXPECT_EQ(scene.maximumOpinionEffect, 5);
  EXPECT_EQ(scene.dangerousSuspects, 1);
  EXPECT_EQ(scene.onsiteItems.at(0)->id, "thug");
  EXPECT_EQ(scene.ItemsOf<IncidentSuspect>().at(0)->personDetails->appearance.sex, Sex::FEMALE);
  // The init script adds the suspect's 70 hp to the 40 of the work.
  EXPECT_EQ(scene.ItemsOf<IncidentFireWork>().at(0)->workAmount, 110);
  EXPECT_THAT(scene.onsiteItems.at(1)->blockedBy, ElementsAre("thug"));
  // Both scenes have an element called fire, and the plain id now reaches the one built later. The
  // second scene reached the first one's by its generated name.
  Script("fire.workAmount = 9");
  EXPECT_EQ(incident->scenes[1]->ItemsOf<IncidentWork>().at(0)->workAmount, 9);
}

TEST_F(LiveIncident, SistersHaveDifferentNames) {
  constexpr int SISTERS = 30;
  PersonDetails::Builder::InitializeNames("US");
  std::string scene = "<scene>";
  // Sex and surname are fixed, so just the first name can tell the sisters apart. A single repeat
  // would make the set smaller than 30.
  for (int i = 0; i < SISTERS; ++i)
    scene += "<injured properties='personBuilder.sex = FEMALE; personBuilder.surname = Lewis'/>";
  std::set<std::string> names;
  for (const auto& sister : Build(scene + "</scene>").ItemsOf<IncidentInjured>())
    names.insert(sister->personDetails->fullName);
  EXPECT_EQ(names.size(), SISTERS);
}

TEST_F(LiveIncident, NoCriminalIsMasked) {
  const IncidentScene& scene = Build(
      "<scene><suspect properties='prison = True; personBuilder.maskName = mask_civil_3'/>"
      "<suspect properties='personBuilder.maskName = mask_civil_3'/></scene>");
  // The two suspects differ in the prison property alone, and that is what removes the mask.
  EXPECT_EQ(scene.ItemsOf<IncidentSuspect>().at(0)->personDetails->Mask(), "");
  EXPECT_EQ(scene.ItemsOf<IncidentSuspect>().at(1)->personDetails->Mask(), "mask_civil_3");
}

TEST_F(LiveIncident, AFailingScriptNamesItsLineAndTheRestIsBuilt) {
  const IncidentScene& scene =
      Build("<scene>\n<injured properties='health = 1'/>\n<techWork properties='workAmount = 7'/></scene>");
  EXPECT_THAT(log.lines, Contains(AllOf(HasSubstr("test.xml:2"), HasSubstr("health"))));
  EXPECT_EQ(scene.ItemsOf<IncidentWork>().at(0)->workAmount, 7);
}

TEST_F(LiveIncident, ScriptsThatDoTooMuchAreStoppedAndNamedOnce) {
  std::string place = "AtPOI(building)", works;
  for (int times = 0; times < 50; ++times) place = "Near(" + place + ")";
  // 100 elements with 50 nested calls each make about 5000. The place comes before workAmount, so
  // a script stopped there leaves the amount unset.
  for (int i = 0; i < 100; ++i) works += "\n<techWork properties='" + place + "; workAmount = 7'/>";
  const IncidentScene& scene = Build("<scene>" + works + "</scene>");
  EXPECT_EQ(scene.ItemsOf<IncidentWork>().front()->workAmount, 7);
  EXPECT_NE(scene.ItemsOf<IncidentWork>().back()->workAmount, 7);
  // Exactly one line, although many elements may be affected by the stop.
  EXPECT_THAT(log.lines, ElementsAre(AllOf(HasSubstr("test.xml:"), HasSubstr("do too much"))));
}

TEST_F(LiveIncident, NoScriptAddsToWhatIsBeingBuilt) {
  Build(
      R"x(<scene id="yard" properties="Scenes += $yard"/><scene id="two" properties="Type.dialog = $Type.dialog"/>)x");
  // Still the two written scenes: the attempt to add yard again is refused and logged.
  EXPECT_EQ(incident->scenes.size(), 2u);
  EXPECT_THAT(log.lines, Contains(HasSubstr("Scenes += $yard")));
}

TEST_F(LiveIncident, ScriptsWriteToTheirOwnIncidentAndOnlyReadOfTheStaff) {
  IncidentScene& scene = Build("<scene id='yard'><suspect id='thug'/></scene>");
  AddSquads(1);
  // Makes a staff member reachable from the incident's scripts, which is the way the scripts below
  // try to take.
  const auto officer = scene.ItemsOf<IncidentSuspect>()[0]->resolvedBy = game.Level().squads[0]->members[0];
  const float health = officer->hp;
  // The last script goes through a variable of its own, so the ban must follow the object and not
  // the path that led to it.
  for (const char* script : {"thug.resolvedBy.hp = 0", "thug.resolvedBy.assignedSquad = $thug.resolvedBy.assignedSquad",
                             "thug.resolvedBy.assignedSquad.Name = x", "friend = $thug.resolvedBy; friend.hp = 0"}) {
    Script(script);
    // Each refused script must be the latest thing logged, so none of them fails silently.
    EXPECT_THAT(log.lines.back(), HasSubstr(script));
  }
  EXPECT_EQ(officer->hp, health);
  Script("timeToReact = $thug.resolvedBy.hp; thug.personDetails.name = Eve; thug.myScene.incident.opinionEffect = 7");
  EXPECT_EQ(scene.timeToReact, officer->hp);
  EXPECT_EQ(scene.ItemsOf<IncidentSuspect>()[0]->personDetails->name, "Eve");
  EXPECT_EQ(incident->opinionEffect, 7);
}

TEST_F(LiveIncident, ANestedScriptLeavesTheInvokerOfTheOuterOneAlone) {
  const IncidentScene& scene = Build("<scene id='a'/><scene id='b'/>");
  incident->onSceneSolveAction.Add(this, [&](const std::string&) {
    // Runs in the middle of the outer script, with the second scene as invoker. When it returns,
    // the outer script must have the first scene back, or its timeToReact = 2 would land in the
    // wrong one.
    incident->Exec(engine::Value::Of(incident->scenes[1]), {"inner", "timeToReact = 1"});
  });
  Script("SolveScene(b); timeToReact = 2");
  EXPECT_EQ(scene.timeToReact, 2);
  EXPECT_EQ(incident->scenes[1]->timeToReact, 1);
}

TEST_F(LiveIncident, TheFirstOutcomeStands) {
  IncidentScene& scene = Build("<scene/>");
  std::vector<SolveType> ends;
  scene.onSceneEnd.Add(this, [&](SolveType outcome, bool) { ends.push_back(outcome); });
  // The time-out settles the outcome, so the three calls after it neither change it nor raise the
  // event again.
  scene.TimeOut(), scene.Solve(), scene.Ignore(), scene.Burn();
  EXPECT_THAT(ends, ElementsAre(SolveType::TIMEOUT));
  EXPECT_EQ(scene.solveType, SolveType::TIMEOUT);
  EXPECT_EQ(scene.GenerateAAR(), "- No help came in time.\n");
}

TEST_F(LiveIncident, ARepeatedReportLineMovesToTheEnd) {
  IncidentScene& scene = Build("<scene/>");
  int told = 0;
  scene.OnAar.Add(this, [&](const std::string&) { ++told; });
  // The second a takes the place of the first at the end of the list. Listeners hear of three
  // lines, not four.
  for (const char* line : {"a", "b", "c", "a"}) scene.AddAarText(line);
  EXPECT_THAT(scene.aarMessages, ElementsAre("- c", "- b", "- a"));
  EXPECT_EQ(told, 3);
  EXPECT_EQ(scene.lastAar, "a");
}

TEST_F(LiveIncident, OpinionFollowsScriptsDeathsAndAnIgnoredCall) {
  IncidentScene& scene = Build(
      "<scene id='a' properties='opinionOnSuccess = 10'><injured/></scene><scene properties='opinionOnIgnore = -2'/>");
  Script(
      "OpinionEffect('opinionOnSuccess-=3', a); OpinionEffect('opinionOnIgnore=-4', a); OpinionEffect('opinion=9', a)");
  scene.DiedOnsite(*scene.ItemsOf<IncidentInjured>().at(0));
  // 10 less the 3 of the script is 7, and the death takes 5 more.
  EXPECT_EQ(scene.OpinionOnSuccess(), 2);
  scene.CallIgnore();
  // The script's -4 and the death's -5 make -9. The other scene's -2 brings the incident to -11.
  EXPECT_EQ(scene.finalOpinionEffect, -9);
  EXPECT_EQ(incident->opinionEffect, -11);
}

TEST_F(LiveIncident, ScriptsPayAndSwitchTheBackground) {
  const IncidentScene& scene = Build("<scene/>");
  const int before = game.Level().money;
  Script("AddMoney(12.9); SetBackgroundElement(car, 1); SetBackgroundElement(bus, 0.5)");
  // The fraction is dropped, not rounded: 12.9 pays 12.
  EXPECT_EQ(game.Level().money, before + 12);
  EXPECT_TRUE(scene.background.Get("car"));
  // A value of 0.5 is not enough to switch an element on.
  EXPECT_FALSE(scene.background.Get("bus"));
}

TEST_F(LiveIncident, ScriptsReadWhatTheSceneHasBecomeAndFindPlaces) {
  IncidentScene& scene = Build("<scene/>");
  scene.finalSceneType = SceneType::FIRE;
  scene.finalOpinionEffect = 2.5f, scene.dangerousSuspects = 3;
  scene.AddAarText("over");
  // The scene has no written id, so the first branch is taken; there is no scene b to spawn.
  // timeToReact is set last, so its value shows that the whole script ran.
  Script(R"x(If($isIdGenerated, SpawnBigFireEventFire(), SpawnScene(b));
      maxSpeed = $finalOpinionEffect; opinionOnIgnore = $DangerousSuspects; Description = $LastAar;
      presetSceneType = GetIncidentType(); burnedMeters = 7; CallerSceneTitle = caller; location = GetPOI($location.poiType);
      LogType(GetRoadAtPosition($location.position)); timeToReact = 1)x");
  EXPECT_EQ(scene.maxSpeed, 2.5f);
  EXPECT_EQ(scene.opinionOnIgnore, 3);
  EXPECT_EQ(scene.presetDescription, "over");
  EXPECT_EQ(scene.presetSceneType, SceneType::FIRE);
  EXPECT_EQ(scene.burnedMeters, 7);
  EXPECT_EQ(scene.callerSceneTitle, "caller");
  EXPECT_EQ(scene.timeToReact, 1);
}

TEST_F(LiveIncident, AScriptLogsTheTypeOfAnything) {
  Build("<scene><suspect id='thug'/></scene>");
  Script("LogType($opinionOnIgnore); LogType($timeToReact); LogType($Type.id); LogType($incident); LogType($Type)");
  // Nobody has resolved the suspect, so LogType also has to cope with an empty reference. The
  // title set at the end shows that the script got past it.
  Script("If($Failed, LogType($Failed), LogType($incident.Scenes)); LogType($thug.resolvedBy); Title = done");
  EXPECT_THAT(log.lines, testing::IsSupersetOf({"Type: whole number", "Type: number", "Type: text",
                                                "Type: IncidentInstance", "Type: IncidentType"}));
  EXPECT_EQ(incident->scenes[0]->name, "done");
}

TEST_F(LiveIncident, TheScenesOfACallReadIt) {
  const IncidentScene& scene = Build("<scene/><dialog><dialogOption id='1' texten='Hello'/></dialog>");
  incident->conversation->amountOfCorrectAnswer = 2;
  // The conversation comes from the dialog written beside the scene, and the scene's script reads
  // it by name.
  Script("opinionOnSuccess += $conversation.amountOfCorrectAnswer");
  EXPECT_EQ(scene.OpinionOnSuccess(), 2);
}

TEST_F(LiveIncident, TheFirstSceneOfACallOfThe911SetIsItsCallersWhateverAModPutsBeforeItsName) {
  for (const char* id : {"c_911_dog", "my_c_911_dog"}) {
    // The second id carries a prefix, so the part that marks the set has to be found inside the id
    // and not just at its start.
    const auto call = BuildWithoutCity(WrittenType(
        "<incident id='" + std::string(id) + "'><scene/><scene/><dialog><dialogOption id='1'/></dialog></incident>"));
    EXPECT_EQ(call->conversation->incidentScene, call->scenes[0]) << id;
  }
}

TEST_F(LiveIncident, NothingOfItOutlivesItsLastHolder) {
  // Weak pointers watch without keeping anything alive. The second scene's place refers to the
  // first one's, a link that could otherwise hold on to it.
  const std::weak_ptr<IncidentScene> scene =
      Build("<scene id='a'><dead id='d'/></scene><scene properties='location = Near($a.location)'/>")
          .shared_from_this();
  // More than the stack could hold, if each place kept the one before.
  std::string again = "$location";
  for (int i = 0; i < 150; ++i) again = "Near(" + again + ")";
  // Each run starts from the place the last one left, so the steps add up to 150 * 1000 = 150000.
  for (int i = 0; i < 1'000; ++i) Script("location = " + again);
  const std::weak_ptr<Location> location = scene.lock()->location;
  const std::weak_ptr<IncidentOnsiteItem> item = scene.lock()->onsiteItems.at(0);
  // Drops the last holder. Shared pointers that formed a ring between incident, scene, place and
  // element would keep one of the three watched objects alive.
  incident = nullptr;
  EXPECT_TRUE(scene.expired() && location.expired() && item.expired());
}

}  // namespace
}  // namespace corvantis
