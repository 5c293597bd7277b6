/*
 * Plays scenes on the map of a running duty and checks when they end, what they score and what is
 * left of them afterwards. A test writes its scenes as markup, spawns them, then lets game time
 * run or ends them directly, and reads the result from the level's statistics. The outcome and the
 * people belong to a scene's incidentScene, while the countdown, cameras and district belong to
 * the Scene itself. Ending and removal are separate steps, so several tests wait for an empty
 * incident list before they read the final counts.
 */
#include <gmock/gmock.h>

#include <set>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "duty/districtfigures.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/transports.h"
#include "level/progressdata.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "support/dutygame.h"
#include "support/gametexts.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The given properties follow the defaults inside the same attribute. The last argument has to
// finish the element: the default closes an empty scene, a caller with children passes the
// bracket, the children and the end tag, and further attributes such as actionOnEnd can come
// first.
std::string TestScene(const std::string& id, const std::string& properties = {}, const std::string& rest = "/>") {
  return "<scene id=\"" + id + "\" properties=\"timeToReact = 300; opinionOnSuccess = 6; opinionOnIgnore = -3; " +
         properties + "\" " + rest;
}

class ScenesOnTheMap : public testing::Test, public DutyGame {
 protected:
  ScenesOnTheMap() { StartQuietDuty(); }
  // An entry in errors fails the test here even when its own expectations all held.
  ~ScenesOnTheMap() override { EXPECT_THAT(errors, IsEmpty()); }

  // This can be lower than the size of sceneList, because an ended scene leaves its district at
  // once but stays in the list while its points are shown.
  static int ScenesInDistricts() {
    int count = 0;
    for (const auto& district : Game().cityArea->districts) count += district->SceneCount();
    return count;
  }
  void WaitUntilMapIsClear() {
    RunUntil([] { return Game().incidentList.empty(); });
  }
};

TEST_F(ScenesOnTheMap, ASceneTimesOutShowsItsPointsForAMomentAndTakesItsIncidentAlong) {
  // The scene is destroyed during the test. A Ref turns false when that happens, where a plain
  // pointer would dangle.
  const engine::Ref<Scene> scene = &SpawnScene(TestScene("a"));
  PlayFor(290);
  EXPECT_FALSE(scene->HasEnded());
  EXPECT_EQ(ScenesInDistricts(), 1);

  // 290 + 15 = 305, just past the timeToReact of 300.
  PlayFor(15);
  EXPECT_EQ(scene->incidentScene->solveType, SolveType::TIMEOUT);
  EXPECT_EQ(Stats().opinion, -3);
  EXPECT_EQ(ScenesInDistricts(), 0);
  EXPECT_EQ(Game().sceneList.size(), 1);

  WaitUntilMapIsClear();
  EXPECT_FALSE(scene);
  EXPECT_THAT(Game().sceneList, IsEmpty());
  EXPECT_EQ(Stats().NumberOfIncidentsTimedOut(), 1);
  EXPECT_EQ(Stats().NumberOfIncidentsResolved(), 0);

  // The counts run on from scene a. Ignoring b adds an unanswered incident but no timeout, and
  // solving c adds to neither, so timeouts stay at 1 and unanswered ones reach 2.
  SpawnScene(TestScene("b")).incidentScene->Ignore();
  SpawnScene(TestScene("c")).incidentScene->Solve();
  WaitUntilMapIsClear();
  EXPECT_EQ(Stats().NumberOfIncidentsTimedOut(), 1);
  EXPECT_EQ(Stats().unansweredCount, 2) << "who gives up leaves people without help as well";
}

TEST_F(ScenesOnTheMap, CamerasScriptsAndSquadsHoldTheCountdownEachByThemselves) {
  Scene &watched = SpawnScene(TestScene("a")), &held = SpawnScene(TestScene("b"));
  Scene &reached = SpawnScene(TestScene("c")), &scripted = SpawnScene(TestScene("d", "scripted = True"));
  engine::Subscriber camera;
  watched.AddCamera(camera);
  // The flag has to survive a camera that comes and goes, so removing the camera must not restart
  // the countdown.
  held.stopDecreasingTimeToReact = true;
  held.AddCamera(camera);
  held.RemoveCamera(camera);
  // With no time left, it is PlayerReacted that keeps this scene from timing out.
  reached.timeToReact = 0;
  reached.PlayerReacted();
  // 400 is more than the 300 a scene has, so one whose hold did not work would have ended by now.
  PlayFor(400);
  for (const Scene* scene : {&watched, &held, &reached, &scripted}) EXPECT_FALSE(scene->HasEnded());
  EXPECT_TRUE(watched.MyDistrict());
  EXPECT_FALSE(scripted.MyDistrict()) << "no hired dispatcher looks after it";

  watched.RemoveCamera(camera);
  PlayFor(100);
  // The countdown goes on from where it stopped: 300 were left when the camera went, and 300 - 100
  // = 200.
  EXPECT_NEAR(watched.timeToReact, 200, 1);
}

TEST_F(ScenesOnTheMap, AFireThatGetsOutOfHandEndsTheCountOfTheAbandoned) {
  Level().progressData->areaFireUnlocked = true;
  for (const auto& [work, dead] : {std::pair("250", 2), {"2000", 1}}) {
    Scene& scene = SpawnScene(TestScene("a", "",
                                        R"x(><injured properties="hpchange = 0.1"/>
        <fireWork properties="workAmount = )x" +
                                            std::string(work) + "\"/></scene>"));
    // A second casualty joins after the spawn and shares the personDetails of the first. With 250
    // units of fire work both are counted as dead, while with 2000 the count stops at one.
    const auto later = std::make_shared<IncidentInjured>();
    later->hpchange = 0.1f;
    later->personDetails = scene.incidentScene->ItemsOf<IncidentInjured>().at(0)->personDetails;
    scene.onsite->Make(later);
    scene.incidentScene->Ignore();
    EXPECT_EQ(scene.incidentScene->injuredDeathsAtOnsite, dead) << work;
  }
}

TEST_F(ScenesOnTheMap, TheStaffDontCountAmongTheAbandoned) {
  Scene& scene = SpawnScene(TestScene("a", "", R"x(><injured properties="hpchange = 0.1"/></scene>)x"));
  // The link to a squad member has to be there before Ignore, which does the counting. A casualty
  // with the same hpchange and no such link counts as a death.
  scene.incidentScene->ItemsOf<IncidentInjured>().at(0)->teamMember = Level().squads.front()->members.front();
  scene.incidentScene->Ignore();
  EXPECT_EQ(scene.incidentScene->injuredDeathsAtOnsite, 0);
}

TEST_F(ScenesOnTheMap, ScriptsReadAndNameAMarkAndReachThePeopleAndTheirIncident) {
  Scene& scene = SpawnScene(TestScene("a", "", R"x(><suspect id="thief"/></scene>)x"));
  // The script runs with the scene as its object, so the bare names title and description write to
  // its incidentScene, and $thief finds the suspect by the id in the markup. The logging calls
  // have no expectation of their own.
  scene.incidentInstance->Exec(engine::Value::Of(&scene), {"script", R"x(
      If($IsWatched, Log(seen), Log(unseen)); LogType($incident.Type.id); LogType($incident.Scenes);
      LogType($thief.resolvedBy); LogType($sceneType);
      title = $thief.personDetails.FullName; description = $IncidentScene.id)x"});
  EXPECT_EQ(scene.incidentScene->name, scene.incidentScene->ItemsOf<IncidentSuspect>().at(0)->personDetails->fullName);
  EXPECT_EQ(scene.incidentScene->presetDescription, "a");
}

TEST_F(ScenesOnTheMap, ADistrictHearsWhenASquadReachesOneOfItsScenes) {
  Scene& scene = SpawnScene(TestScene("a"));
  const auto district = scene.MyDistrict();
  engine::Subscriber label;
  int told = 0;
  district->OnDistrictDataInfoNeedUpdate.Add(&label, [&] { ++told; });
  // One call has to give exactly one notice and one intervention, as a second notice would already
  // break the count.
  scene.PlayerReacted();
  EXPECT_EQ(told, 1);
  EXPECT_EQ(InterventionCount(*district), 1);
}

// An additionalOpinion replaces the usual points instead of adding to them: a timeout with 5
// scores 5. The last case scores 9, neither 6 nor 15, so the actionOnEnd script must have run
// before the points are worked out.
TEST_F(ScenesOnTheMap, PointsFollowOutcomeAndDifficulty) {
  using enum Dificulty;
  const std::string dying = R"(><injured id="x" properties="hpchange = 0.1"/><injured id="y"/></scene>)";
  const struct {
    Dificulty dificulty;
    std::string scene;
    SolveType outcome;
    float points;
  } cases[] = {
      {EXPERT, TestScene("a"), SolveType::SOLVED, 6},
      {EASY, TestScene("a"), SolveType::TIMEOUT, -2},
      {EXPERT, TestScene("a"), SolveType::IGNORED, -12},
      {EXPERT, TestScene("a"), SolveType::BURNED, -20},
      {HARD, TestScene("a"), SolveType::MERGED, 0},
      {HARD, TestScene("a", "additionalOpinion = 5"), SolveType::TIMEOUT, 5},
      {NORMAL, TestScene("a", "", dying), SolveType::IGNORED, -8},
      {NORMAL, TestScene("a", "", R"(actionOnEnd="additionalOpinion = 9"/>)"), SolveType::SOLVED, 9},
  };
  for (const auto& each : cases) {
    Level().dificulty = each.dificulty;
    // Opinion starts again from 0 in each case, but the death counts run on through the whole
    // table. Their total of 1 is the injured x, whose hpchange is set; y has none and is not
    // counted.
    Stats().opinion = 0;
    Scene& scene = SpawnScene(each.scene);
    scene.incidentScene->solveType = each.outcome;
    scene.incidentScene->onSceneEnd(each.outcome, true);
    // Ending the scene a second time must not give its points or count its dead again.
    scene.incidentScene->onSceneEnd(each.outcome, true);
    EXPECT_EQ(Stats().opinion, each.points) << each.scene;
    EXPECT_EQ(Stats().incidentsRemovedFromMap.back().opinionEffect, each.points);
    EXPECT_THAT(Game().incidentList, IsEmpty());
  }
  EXPECT_EQ(Stats().civiliansDeathCount, 1) << "of those who were abandoned";
  EXPECT_EQ(Stats().GetStatisticInfo().dead.value, 1);
}

TEST_F(ScenesOnTheMap, AnIncidentLastsWhileItsScriptsBringScenesAndIsJudgedByTheirSum) {
  // The raw string needs its x delimiter, because the script contains a closing parenthesis
  // followed by a quote, which would end a plain one. Scenes b and c wait for a script, and
  // nothing ever calls c.
  Incident& incident = SpawnScenes(TestScene("a", "", R"x(actionOnEnd="SpawnScene(b)"/>)x") +
                                   TestScene("b", "delayedSpawn = True") + TestScene("c", "delayedSpawn = True"));
  incident.SolveSceneById("a");
  // Scene a has to be past its hiding time here, so that b alone keeps the incident going.
  Wait(Scene::HIDE_DURATION + 1);
  ASSERT_TRUE(incident.FindScene("b"));

  incident.FailSceneById("b");
  WaitUntilMapIsClear();
  // 6 for a and -3 for b make 3, and a positive sum counts the incident as resolved although its
  // last scene failed. The unspawned c does not hold it back.
  EXPECT_EQ(Stats().opinion, 3);
  EXPECT_EQ(Stats().NumberOfIncidentsResolved(), 1);
  EXPECT_EQ(Stats().NumberOfIncidentsTimedOut(), 0);
}

TEST_F(ScenesOnTheMap, ASceneThatIsSentToAPlaceWhichTheCityLacksAppearsAtARoad) {
  Incident& incident = SpawnScenes(TestScene("a") + TestScene("b", "delayedSpawn = True"));
  incident.incidentInstance->onSceneSpawnAction(
      "b", std::make_shared<Location>(nullptr, PoiInfo::UNKNOWN, PoiType::AIRPORT));
  const Scene* scene = incident.FindScene("b");
  ASSERT_TRUE(scene);
  // Districts are looked up on the ground plane, so the point is made of x and z and leaves out
  // the height.
  EXPECT_TRUE(Game().cityArea->GetDistrictForPoint({scene->Position().x, scene->Position().z}));
}

TEST_F(ScenesOnTheMap, PeopleCountOnceAlsoWhenTheyArriveAfterTheIncidentIsGone) {
  // This keeps the incidentScene, not the Scene, since it is still used after the map has been
  // cleared.
  const auto scene = SpawnScene(TestScene("a")).incidentScene;
  TransportedToHospital(*scene, 1);
  TransportedToJail(*scene, 1);
  scene->Solve();
  WaitUntilMapIsClear();
  TransportedToHospital(*scene, 1);
  // One arrival before the end and one after it make 2. Adding the first again when the incident
  // closes would give 3.
  EXPECT_EQ(Stats().GetStatisticInfo().hospitalized.value, 2);
  EXPECT_EQ(Stats().GetStatisticInfo().imprisoned.value, 1);
}

TEST_F(ScenesOnTheMap, AnIncidentThatIsFinishedWithScenesOnTheMapReleasesThemWithoutPoints) {
  Incident& incident = SpawnScenes(TestScene("bigfire", "delayedSpawn = True") + TestScene("a") + TestScene("b"));
  Frames(2);
  // Two scenes are on the map and bigfire is still waiting. Solved one by one, a and b would bring
  // 6 points each, but here the opinion stays at 0 and the lists are empty without another frame.
  incident.AutoSolve(ForceFinishType::SOLVE_ALL);
  EXPECT_THAT(Game().sceneList, IsEmpty());
  EXPECT_EQ(ScenesInDistricts(), 0);
  EXPECT_EQ(Stats().opinion, 0);
}

TEST_F(ScenesOnTheMap, TheDutyMayBeEndedFromWithinTheEndOfAScene) {
  SpawnScene(TestScene("other"));
  Incident& incident = SpawnScenes(TestScene("a"));
  // The callback ends the duty while AutoTimeout is still running, so the code that ends a scene
  // must cope with its lists being emptied underneath it. The scene called other belongs to a
  // second incident and has to go too.
  incident.scenesUpdated.Add(&incident, [] { Game().ForceFinishDuty(ForceFinishType::IGNORE_ALL, true); });
  incident.AutoTimeout();
  Frames(2);
  EXPECT_FALSE(IsOnDuty());
  EXPECT_EQ(Level().dutyNumber, 1);
  EXPECT_THAT(Game().sceneList, IsEmpty());
}

TEST_F(ScenesOnTheMap, WordingsTakeTurnsAndWhatFollowsIsToldInTheSame) {
  const GameTexts texts;
  std::set<std::string> told;
  std::set<int> wordings;
  for (int i = 0; i < 12; ++i) {
    Incident& incident = *Game().incidentSpawner->SpawnIncident("rep_burglary");
    told.insert(incident.SpawnSceneById("hideout")->incidentScene->presetDescription);
    // In the first round told holds just this incident's description, so TextOf must return that
    // very text. Later rounds accept a text that was told before.
    EXPECT_TRUE(told.contains(incident.incidentInstance->TextOf("incident.rep_burglary.hideout.description")));
    wordings.insert(incident.incidentInstance->wording);
    // The first three incidents must each bring a new wording, giving sizes 1, 2 and 3, and the
    // other nine repeat those.
    EXPECT_EQ(wordings.size(), std::min(i + 1, 3));
  }
  EXPECT_GT(told.size(), 1);
}

TEST_F(ScenesOnTheMap, TheConsoleSpawnsSolvesAndFinishes) {
  for (const char* line : {"EnableCheats", "SpawnIncident rep_burglary", "SolveAllIncidents", "SpawnIncident rep_fall"})
    ASSERT_TRUE(application.console.Run(line)) << line;
  EXPECT_EQ(Stats().NumberOfIncidentsResolved(), 1);
  EXPECT_EQ(Game().incidentList.size(), 1);

  // The burglary was solved by command and rep_fall is still open. Finishing the duty resolves it
  // as well, which makes 2 in the archived statistics.
  application.console.Run("FinishDuty");
  EXPECT_FALSE(IsOnDuty());
  EXPECT_EQ(Level().dutiesStatistics.at(0)->NumberOfIncidentsResolved(), 2);
}

}  // namespace
}  // namespace corvantis
