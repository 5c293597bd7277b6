/*
 * Tests the building blocks of scenario events and the story modules that start them. Most tests
 * queue actions on a plain event, start a duty, run the event and compare a timed log of calls and
 * incidents with what the queue should have caused. Actions hand incidents to one another through
 * slots: one action fills the slot, and later ones wait for it, spawn around it or follow it.
 * Actions are set up after they are queued but before the event runs, because Enqueue returns a
 * reference to the queued action. The later tests cover modules, free play and careers.
 */
#include <gmock/gmock.h>

#include "calls/scenarioconversations.h"
#include "city/cityarea.h"
#include "config/incidentsconfig.h"
#include "config/playerconfig.h"
#include "content/calls/allcallsonce.h"
#include "core/audio/audiomixer.h"
#include "engine/audio/audiosource.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "level/progressdata.h"
#include "scenarios/actions/callactions.h"
#include "scenarios/actions/changepopularitieseventaction.h"
#include "scenarios/actions/moveactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/events/scenarioevent.h"
#include "scenarios/scenarioeventfx.h"
#include "story/freegame.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/callgame.h"
#include "support/sidestories.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;
using testing::Pair;

// Sets up a quiet city in which nothing happens by itself: no generated incidents and no side
// stories. rep_shock is the one test type tagged event_test, and its long timeToReact keeps it
// from lapsing during a test.
struct ScenarioEvents : testing::Test, CallGame, engine::Subscriber {
  struct PlainEvent : ScenarioEvent {};

  ScenarioEvents() {
    Config::instance().devConfig.incidents->generateIncidents = false;
    RemoveSideStories(Level());
    Game().incidentTypes->Add(
        WrittenType(R"(<incident id="rep_shock" properties="popularity = 2; tag = L(event_test{3});">
      <scene properties="timeToReact = 9000"><injured id="a"/></scene></incident>)"));
    // Has to follow the new type, so that the districts' tables take it in.
    Game().incidentsGenerator->UpdatePopularity();
    Game().IncidentAdded.Add(this, [this](Incident& incident) {
      const std::string& id = incident.incidentInstance->type->id;
      // A call notes its id when it starts, so the incident it then brings under the same id is
      // left out. Plain incidents have no conversation and are noted every time, even several of
      // one type in a row.
      if (happened.empty() || happened.back().first != id || !incident.incidentInstance->conversation) Note(id);
    });
    Line().CallStarted.Add(this, [this] { Note(Line().currentConv->id); });
  }
  void Note(const std::string& what) { happened.emplace_back(what, TimeController::TimeSinceDutyStart()); }
  // Matches one entry of the log, with a tolerance of 5 on the time.
  static auto At(const char* what, float time) { return Pair(what, FloatNear(time, 5)); }

  // Appends the modules to the level's list without activating them and returns the first. The
  // text must hold at least one module.
  static StoryModule& AddModules(const std::string& xml) {
    const auto added = StoryModuleListData::FromXml("<data>" + xml + "</data>")->storyModules;
    Level().storyModulesList.insert(Level().storyModulesList.end(), added.begin(), added.end());
    return *added.front();
  }
  static std::vector<std::string> RunningSideStories() {
    std::vector<std::string> ids;
    for (const auto& module : Level().currentStoryModulesList)
      if (module->IsInProgress()) ids.push_back(module->id);
    return ids;
  }

  const std::shared_ptr<ScenarioEvent> event = std::make_shared<PlainEvent>();
  std::vector<std::pair<std::string, float>> happened;
};

// With a limit of two calls, the story's own call leaves room for one random call. The incident
// without a time comes at 800, and the one with timeToStart 50 follows it at 850. rep_fall belongs
// to another duty day and must stay away.
TEST_F(ScenarioEvents, AModulesCallsAndIncidentsAreSpreadOverTheDutyAndRandomCallsFillItUp) {
  Install("c_story", Says("caller", "1", "", "Action(hangup)"), "timeToExpired = 1");
  Install("c_random", Says("caller", "1", "", "Action(hangup)"), "timeToExpired = 1; callLevel = 0");
  Level().GetCallGenerator() = AllCallsOnce({"c_random"});
  Level().anyCallLimit = 2;
  ASSERT_TRUE(AddModules(R"(<storyModule id="m"><call id="c_story" dutyDays="0" timeToStart="100"/>
    <incident id="rep_shock" dutyDays="0"/><incident id="rep_shock" dutyDays="0" timeToStart="50"/>
    <incident id="rep_fall" dutyDays="1"/></storyModule>)")
                  .Activate());
  StartDuty();
  PlayFor(1000);
  EXPECT_THAT(happened,
              ElementsAre(At("c_story", 100), At("rep_shock", 800), At("rep_shock", 850), At("c_random", 900)));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(ScenarioEvents, AFreeGamesDutyRingsFourDifferentCalls) {
  // Drops each call as soon as it starts, which frees the line for the next.
  Line().CallStarted.Add(this, [] { Line().IgnoreCallIncident(*Line().currentConv); });
  StartDuty();
  PlayUntil([] { return !IsOnDuty(); });
  ASSERT_EQ(happened.size(), 4u);
  EXPECT_NEAR(happened[0].second, 480, 5);
  // A map keeps one entry per id, so a repeated call would make it smaller than four.
  EXPECT_EQ(std::map(happened.begin(), happened.end()).size(), 4u);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(ScenarioEvents, AnEventBringsNothingThatTheHourForbids) {
  // night{0} keeps the picnic out at night, so the tag yields two types by day and rep_shock alone
  // by night.
  Game().incidentTypes->Add(
      WrittenType(R"x(<incident id="rep_picnic" properties="tag = L(event_test{3}, night{0})"/>)x"));
  for (const bool isNight : {false, true}) {
    Game().dutyConditions.NewWeather(WeatherForecast::DEFAULT_CONDITIONS, isNight);
    EXPECT_EQ(IncidentsTagged("event_test").Count(), isNight ? 1 : 2);
  }
}

TEST_F(ScenarioEvents, AModuleThatTheCityCantPlayDoesNotStart) {
  // An unknown id makes the activation fail, whichever of the three kinds of entry it stands in.
  for (const std::string entry : {"incident", "call", "event"})
    EXPECT_FALSE(AddModules("<storyModule id='m'><" + entry + " id='nothing' dutyDays='0'/></storyModule>").Activate());
}

TEST_F(ScenarioEvents, AnEventWaitsForItsCallsIncidentAndSpawnsAroundItWhileThatLasts) {
  Install("c_a", Says("caller", "1", "", "Action(hangupwithsetlocation)"), "forceStart = True; timeToExpired = 1");
  auto& call = event->Enqueue<StartCallEventAction>("c_a", false);
  call.useScheduling = false;
  // The trickle needs the call's incident as its anchor, so the queue pauses here until the slot
  // is filled.
  event->Enqueue<WaitForResponseObjectEventAction<engine::Ref<Incident>>>(call.incident);
  auto& trickle = event->Enqueue<KeepSpawningIncidentsEventAction>(IncidentsTagged("event_test"), call.incident);
  trickle.delayBetweenIncidents = 20;
  // No calls of the generator's own, so every incident comes from this event.
  Level().anyCallLimit = 0;
  StartDuty();
  event->RunScenarioEvent();
  // The call's own incident and two from the trickle.
  PlayUntil([] { return Game().incidentList.size() == 3; });

  // At a chance of 0 nothing spawns, and an incident that was held back earns the anchor 2 points
  // instead.
  trickle.chanceToSpawn = 0;
  trickle.opinionAmountForStoppedIncident = 2;
  Incident& anchor = *call.incident.responseObject;
  PlayUntil([&] { return anchor.scenes[0]->incidentScene->additionalOpinion == 2; });
  // Back to certain spawning, so that only the solved anchor can be the reason for nothing new.
  // The two earlier incidents remain.
  trickle.chanceToSpawn = 1;
  anchor.AutoSolve(ForceFinishType::SOLVE_ALL);
  PlayFor(100);
  EXPECT_EQ(Game().incidentList.size(), 2u);
}

TEST_F(ScenarioEvents, StoppingEndsWhatRunsButAnIncidentStillEndsWithTheDutysTime) {
  event->Enqueue<SpawnSingleIncidentEventAction>("rep_shock").solveWhenDutyTimeElapsed = true;
  event->Enqueue<SpawnIncidentClusterEventAction>(IncidentsTagged("event_test"), 9).delayBetweenIncidents = 40;
  // The cluster would go on at 80, but the stop at 60 comes first: it gets as far as 0 and 40, and
  // rep_fall behind the stop is not reached.
  event->Enqueue<StopScenarioEventAction>(*event).delayBeforeExecution = 60;
  event->Enqueue<SpawnSingleIncidentEventAction>("rep_fall");
  StartQuietDuty();
  event->RunScenarioEvent();
  PlayFor(200);
  EXPECT_THAT(happened, ElementsAre(At("rep_shock", 0), At("rep_shock", 0), At("rep_shock", 40)));
  // Although the event was stopped, the single incident is still solved when the time is up. Of
  // three, the two from the cluster remain.
  Game().DutyTimeElapsed();
  EXPECT_EQ(Game().incidentList.size(), 2u);
}

// Else swimmers drown on a road.
TEST_F(ScenarioEvents, ARushBringsOnlyWhatHasItsPlaceInTheCity) {
  Game().incidentTypes->Add(WrittenType(
      R"x(<incident id="rep_late_flight" properties="tag = L(event_test{3})"><scene poi="AIRPORT"/></incident>)x"));
  Game().incidentsGenerator->UpdatePopularity();
  // Makes sure of the premise: this city has no place for the flight.
  ASSERT_FALSE(Game().incidentsGenerator->CanSpawnIncident("rep_late_flight"));
  event->Enqueue<SpawnIncidentClusterEventAction>(IncidentsTagged("event_test"), 9);
  StartQuietDuty();
  event->RunScenarioEvent();
  PlayFor(20);
  // The amount is still met in full, with rep_shock filling every place.
  EXPECT_EQ(happened.size(), 9u);
  EXPECT_THAT(happened, testing::Each(Pair("rep_shock", testing::_)));
}

TEST_F(ScenarioEvents, ANewListIsWorkedOffWholeUnlessTheAmountIsFixed) {
  const std::vector<std::string> three(3, "rep_shock");
  // The first cluster is given no amount and takes the length of its new list; the second is fixed
  // at two. Three and two make the five expected below.
  const auto open = std::make_shared<SpawnIncidentClusterEventAction>(std::vector<std::string>{"rep_fall"});
  const auto fixed = std::make_shared<SpawnIncidentClusterEventAction>(IncidentsTagged("event_test"), 2);
  for (const auto& cluster : {open, fixed}) cluster->SetNewIncidentToSpawn(three);
  event->EnqueueEvents({open, fixed});
  StartQuietDuty();
  event->RunScenarioEvent();
  PlayFor(20);
  EXPECT_EQ(happened.size(), 5u);
  // Given a tag's set instead of a list, the open cluster adds a single incident.
  open->SetNewIncidentToSpawn(IncidentsTagged("event_test"));
  engine::RunToEnd(open->Execute());
  EXPECT_EQ(happened.size(), 6u);
}

TEST_F(ScenarioEvents, IncidentsOnAPathMayAppearOneByOneAsTheirPredecessorIsReached) {
  StartQuietDuty();
  Line().callIncident = &Spawn("rep_fall");
  IncidentSlot mover;
  mover.responseObject = Line().callIncident;
  // The slot passed in is empty; useCallScene makes the action move the incident of the current
  // call, which was set above.
  event->Enqueue<MoveSceneEventAction>(IncidentSlot()).useCallScene = true;
  auto& posts = event->Enqueue<SpawnIncidentOnPathEventAction>(mover, IncidentsTagged("event_test"), 4);
  posts.spawnAllIncidentAtStart = false;
  std::vector<size_t> placed;
  // Records the index of the newest incident at the moment a post is reached. Index 0 is rep_fall,
  // so 1 and 2 mean that no later post existed yet. Had all four been placed at the start, both
  // values would be 4.
  posts.onIncidentReached = [&](Incident&) { placed.push_back(happened.size() - 1); };
  event->RunScenarioEvent();
  PlayUntil([&] { return placed.size() == 2; });
  EXPECT_THAT(placed, ElementsAre(1, 2));
}

TEST_F(ScenarioEvents, WhatIsOnTheMapDoesNotHappenAgainWhileSomethingElseCan) {
  StartQuietDuty();
  // Leaves two types in every district, so that the draws below have just one alternative.
  for (DistrictProbabilities& district : Game().incidentsGenerator->districtIncidentData)
    std::erase_if(district.probabilities, [](const IncidentPopularities& entry) {
      return entry.incidentType->id != "rep_shock" && entry.incidentType->id != "rep_fall";
    });
  Spawn("rep_shock");
  for (int i = 0; i < 20; ++i) EXPECT_EQ(Game().incidentsGenerator->NewRandomIncident()->type->id, "rep_fall");
  Spawn("rep_fall");
  // Once both are on the map, a repeat is better than no incident at all.
  EXPECT_TRUE(Game().incidentsGenerator->NewRandomIncident());
}

TEST_F(ScenarioEvents, ACallIsPlacedWithoutRingingAndTheEventStopsItselfWhenItsIncidentIsGone) {
  Install("c_silent", Says("caller", "1", "", "Action(hangup)"));
  Level().anyCallLimit = 0;
  StartDuty();
  // Copied before the event runs, yet it shows the incident that is placed later: copies of a slot
  // share what they hold.
  const IncidentSlot slot =
      event->Enqueue<SetLocationForCall>(Game().conversations->LoadConversationByID("c_silent")).incident;
  event->Enqueue<WaitForResponseObjectEventAction<engine::Ref<Incident>>>(slot);
  // Holds the queue for as long as the incident exists; then come the note and the stop. rep_shock
  // is queued behind the stop to prove that nothing after it runs.
  event->Enqueue<WaitWhileEventAction>([slot] { return static_cast<bool>(slot.responseObject); });
  event->Enqueue<WaitForSecondEventAction>(0).actionOnStart = [this] { Note("gone"); };
  event->Enqueue<StopScenarioEventAction>(*event);
  event->Enqueue<SpawnSingleIncidentEventAction>("rep_shock");
  event->RunScenarioEvent();
  Frames(20);
  ASSERT_TRUE(slot.responseObject);
  EXPECT_THAT(happened, ElementsAre(testing::Key("c_silent")));
  // The call's incident is on the map, but the line stays free.
  EXPECT_FALSE(Line().currentConv);
  slot.responseObject->AutoSolve(ForceFinishType::SOLVE_ALL);
  PlayUntil([&] { return !slot.responseObject; });
  Frames(20);
  EXPECT_THAT(happened, ElementsAre(testing::Key("c_silent"), testing::Key("gone")));
}

TEST_F(ScenarioEvents, AnEventHearsWhenItsOwnCallerIsLocated) {
  Level().anyCallLimit = 0;
  StartDuty();
  // Queued before the calls and told not to wait, so that it is already listening when they start.
  // Otherwise the queue would stand still here, with neither call made.
  event->Enqueue<WaitForCallSceneEventAction>("c_own", [this] { Note("located"); }).waitForFinish = false;
  for (const char* id : {"c_other", "c_own"}) {
    Install(id, Says("caller", "1", "", "Action(hangupwithsetlocation)"), "forceStart = True; timeToExpired = 1");
    event->Enqueue<StartCallEventAction>(id).useScheduling = false;
  }
  event->RunScenarioEvent();
  PlayUntil([&] { return !happened.empty() && happened.back().first == "located"; });
  // Both callers were located by then, but the note was made for c_own and not for c_other.
  EXPECT_EQ(Game().incidentList.size(), 2u);
}

TEST_F(ScenarioEvents, HaveAPlayerOfTheirOwnAtTheVolumeOfEffects) {
  ScenarioEventFX& player = application.world.Create("effects").Add<ScenarioEventFX>();
  player.Play("Audio/Interface/explosion", true);
  Frames(5);
  EXPECT_TRUE(player.IsPlaying());
  // The volume must reach a player that is already in use, not just those created later.
  Config::instance().playerConfig.options.audio.main = 0;
  AudioMixer::LoadFromConfig();
  EXPECT_EQ(player.Object().Get<engine::AudioSource>()->volume, 0);
}

TEST_F(ScenarioEvents, APopularityChangesForItsTimeAndIsPutBackOnce) {
  StartQuietDuty();
  // A reference into the district's table, so later reads see the change as it happens.
  const float& popularity = Game().incidentsGenerator->districtIncidentData[0].Find("rep_shock")->basePopularity;
  const float before = popularity;
  auto& change = event->Enqueue<ChangePopularitiesEventAction>(std::vector<std::string>{"event_test{99}"},
                                                               Game().cityArea->districts);
  change.modifierAmount = 0.5f;
  change.durationTime = 30;
  event->RunScenarioEvent();
  PlayFor(10);
  // The modifier is multiplied by the type's own weight for the tag: 0.5 times the 3 in
  // event_test{3} gives 1.5. The 99 in the list plays no part.
  EXPECT_FLOAT_EQ(popularity, before + 1.5f);
  PlayFor(30);
  // The time is over and the change already undone, so ending it by hand must not subtract it a
  // second time.
  change.EndEventAction();
  EXPECT_FLOAT_EQ(popularity, before);
  change.ModifierFunction = [](float old, float modifier) { return old * modifier; };
  engine::Routine again = change.Execute();
  again.Step();
  // The function receives the weighted modifier, hence 1.5 and not 0.5. A single step is enough,
  // as the change is applied before the action first waits.
  EXPECT_FLOAT_EQ(popularity, before * 1.5f);
}

TEST_F(ScenarioEvents, ABurstIsSizedByTheCityAndRefusedWithoutACost) {
  // The cost is the number of career points per incident. It may be followed by further parameters
  // for a minimum, a maximum or a gap.
  const auto burst = [](int cost, const std::string& more = "") {
    return "<event id='event_spawn_incident_on_start' dutyDays='0'><params><param value='event_test' x='" +
           std::to_string(cost) + "'/>" + more + "</params></event>";
  };
  // A cost of 0 brings nothing. Half the city's points brings two, a cost of 1 is cut down to one
  // by most, and a cost of 1000 is raised from none to one by least. The last burst brings two
  // that are 60 apart. That makes five at first and the sixth later.
  AddModules("<storyModule id='m'>" + burst(0) + burst(Game().cityArea->CareerPoints() / 2) +
             burst(1, "<param name='most' x='1'/>") + burst(1000, "<param name='least' x='1'/>") +
             burst(Game().cityArea->CareerPoints() / 2, "<param name='apart' x='60'/>") + "</storyModule>")
      .Activate();
  StartQuietDuty();
  PlayFor(20);
  EXPECT_EQ(happened.size(), 5u);
  PlayFor(60);
  EXPECT_EQ(happened.size(), 6u);
}

TEST_F(ScenarioEvents, FreePlayStartsOneSideStoryAtATimeAndNoneTwiceRunning) {
  // late has a level floor of 50 and stays out of every list below.
  AddModules(R"(<storyModule id="main"><freegame tier="PRIMARY" dontReloadSM="true"/></storyModule>
    <storyModule id="late"><freegame tier="SIDE_MISSION" SMLevelFloor="50"/></storyModule>
    <storyModule id="lonely"><freegame tier="SECONDARY" lonelySM="true"/></storyModule>)");
  Freegame::FreegameActivateStoryModules(Level());
  AddModules(R"(<storyModule id="other"><freegame tier="SECONDARY"/></storyModule>)");
  // A second activation must not start other, since lonely is still running.
  Freegame::FreegameActivateStoryModules(Level());
  EXPECT_THAT(RunningSideStories(), ElementsAre("main", "lonely"));
  std::vector<std::vector<std::string>> afterDuties;
  for (int duty = 0; duty < 3; ++duty) {
    StartQuietDuty();
    Game().EndDuty(false);
    afterDuties.push_back(RunningSideStories());
    Game().StartInManagementDeployment(false);
  }
  // Once lonely has ended, other gets its turn instead of a repeat. Then follows a duty's end with
  // nothing running, and after that lonely may return. main does not come back.
  EXPECT_THAT(afterDuties, ElementsAre(ElementsAre("other"), IsEmpty(), ElementsAre("lonely")));
}

TEST_F(ScenarioEvents, EveryShippedCareerUnlocksEverythingInTheEnd) {
  for (const std::string rank : {"junior", "middle", "senior", "principal"}) {
    // Detaches the modules of the previous rank before they are replaced, so that they no longer
    // react to the duties of this one.
    for (const auto& module : Level().storyModulesList) module->UnsetHandlers();
    Level().storyModulesList =
        StoryModuleListData::FromStreamingAssets("Story_Module/storyModules_freegame.xml")->storyModules;
    *Level().progressData = {};
    Level().stage = 1;
    // Just the common loop and the unlocking module of the rank under test are started.
    for (const auto& module : Level().storyModulesList)
      if (module->id == "sm_freegame_loop" || module->id == "sm_" + rank + "_unlocking") module->Activate();
    // Granted by the activation itself, before any duty has passed.
    EXPECT_TRUE(Level().progressData->newSquadUnlocked) << rank;
    // Passes fifteen duties without playing them: the duty number moves on first, then the modules
    // hear that a duty has ended.
    for (int duty = 0; duty < 15; ++duty) LevelDataHelper::NextDuty(), Game().DutyEnded();
    EXPECT_EQ(Level().stage, 4) << rank;
    EXPECT_EQ(Level().currentCallLevel, 3) << rank;
    EXPECT_TRUE(Level().progressData->defuseRobotUnlock && Level().progressData->dispatchersUnlocked) << rank;
  }
  EXPECT_THAT(errors, IsEmpty());
}

}  // namespace
}  // namespace corvantis
