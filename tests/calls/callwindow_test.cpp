/*
 * Plays short scripted phone calls from the first ring to the hang-up and checks what they leave
 * behind in the transcript, on the map, in the opinion and in the duty statistics. A test joins a
 * dialogue from line strings, installs it under an id, rings or picks up that id, then lets time
 * pass and answers. Where two or more answers are open the talk waits for the player; a single
 * remaining one is spoken without being chosen. Opinion and incidents add up within a test, so
 * later expectations include the effects of earlier calls.
 */
#include <gmock/gmock.h>

#include "calls/scenarioconversations.h"
#include "calls/typingplan.h"
#include "catalogue/assets/resourcesloader.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "config/incidentsconfig.h"
#include "config/playerconfig.h"
#include "content/calls/allcallsonce.h"
#include "engine/audio/audiosource.h"
#include "engine/audio/clip.h"
#include "incidents/live/incidentinstance.h"
#include "scenarios/dutystory.h"
#include "story/storymodule.h"
#include "support/callgame.h"
#include "support/sounds.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Says takes the speaker, the line's id, the ids that may follow, an action and properties. The
// Subscriber base lets a test register itself with an event such as CallStarting.
struct Calls : testing::Test, CallGame, engine::Subscriber {
  Calls() { StartQuietDuty(); }

  const std::string hangUp = Says("operator", "end", "", "Action(hangup)");
  // The talk can go round: where leads to here, which locates the caller, and more leads back to
  // 1. Choosing end at once skips setlocation, which several tests use to get a caller without a
  // place.
  const std::string simple = Says("caller", "1", "where end") + Says("operator", "where", "here") +
                             Says("caller", "here", "where more end", "Action(setlocation)") +
                             Says("operator", "more", "1") + hangUp;
};

TEST_F(Calls, AnAnsweredCallLocatesItsCallerAndLeavesItsIncident) {
  Install("c_a", simple);
  const auto call = PickUp({"c_a"});
  // The faster speed is asked for in the middle of the call and must not take hold: the clock
  // stays at ONE until the talk is over.
  TimeController::SetTimeSpeed4();
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), TimeSpeeds::ONE);
  EXPECT_THAT(Game().sceneList, IsEmpty());
  Answer("where");
  // The line here names where, more and end, but where has already been asked and is not offered
  // twice.
  EXPECT_THAT(Offered(), ElementsAre("more", "end"));
  EXPECT_THAT(Line().unmappedCalls, IsEmpty());
  Answer("end");
  EXPECT_THAT(Transcript(*call), ElementsAre("1", "where", "here", "end"));
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), TimeSpeeds::TWO);
  ASSERT_EQ(Game().sceneList.size(), 1u);
  EXPECT_EQ(Game().sceneList[0]->incidentScene, call->incidentScene);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Calls, AMissedCallCostsTenPointsAndAForcedOnePicksItselfUp) {
  Install("c_missed", simple);
  Ring({"c_missed"});
  // The two waits enclose the moment at which the ringing stops: still ringing after 35.3 seconds,
  // given up by 35.7.
  Wait(35.3);
  EXPECT_TRUE(Line().IsRinging());
  Wait(0.4);
  EXPECT_FALSE(Line().AnyCallIsPlaying());
  const IncidentOutcome& missed = Stats().incidentsRemovedFromMap.at(0);
  EXPECT_EQ(missed.typeId, "c_missed");
  EXPECT_EQ(missed.opinionEffect, -10);
  EXPECT_THAT(missed.instance->scenes.at(0)->aarMessages, ElementsAre("- Nobody answered the phone."));
  EXPECT_GT(missed.instance->startedAt, 0);
  EXPECT_EQ(Stats().opinion, -10);
  EXPECT_EQ(Stats().NumberOfIncidentsUnresolved(), 1);

  Install("c_forced", simple, "forceStart = True; timeToExpired = 2");
  const auto call = Ring({"c_forced"});
  // One second past timeToExpired, the call must be rolling although nobody picked it up.
  Wait(3);
  EXPECT_TRUE(call->rolling);
  // The talk is cut off at its first question, before the line with setlocation, and the caller
  // has to be located all the same.
  Line().EndConversation();
  EXPECT_TRUE(call->isLocationSet);
  EXPECT_FALSE(Line().AnyCallIsPlaying());
}

TEST_F(Calls, ACallerWhosePlaceIsKnownIsOnTheMapOnceTheCallIsPickedUp) {
  Install("c_known", simple, "isLocationSet = True");
  const auto call = Ring({"c_known"});
  // The property alone puts nothing on the map. While the phone rings the place stays unset, and
  // only StartConversation sets it and brings the scene.
  EXPECT_FALSE(call->isLocationSet);
  EXPECT_THAT(Game().sceneList, IsEmpty());
  Line().StartConversation();
  EXPECT_TRUE(call->isLocationSet);
  ASSERT_EQ(Game().sceneList.size(), 1u);
  EXPECT_EQ(Game().sceneList[0]->incidentScene, call->incidentScene);
}

TEST_F(Calls, TheNetworkFindsACallerAfterTheCallUnlessItNeverCan) {
  Install("c_found", simple, "timeToSetLocation = 50");
  Install("c_lost", simple, "timeToSetLocation = -1");
  const auto found = PickUp({"c_found"});
  Answer("end");
  const auto lost = PickUp({"c_lost"});
  Answer("end");
  EXPECT_EQ(Line().unmappedCalls.size(), 2u);
  // 60 seconds are more than the 50 of c_found, so it leaves unmappedCalls. With -1 the time never
  // runs out and c_lost stays.
  PlayFor(60);
  EXPECT_TRUE(found->isLocationSet);
  EXPECT_THAT(Line().unmappedCalls, ElementsAre(lost));

  Ring({"c_found"});
  Line().IgnoreCallIncident(*lost);
  // Ignoring the same call again must cost nothing more, so the opinion is -7 and not -14, and the
  // phone that is ringing meanwhile must not be silenced.
  Line().IgnoreCallIncident(*lost);
  EXPECT_TRUE(Line().IsRinging());
  EXPECT_EQ(Stats().opinion, -7);
  EXPECT_EQ(Game().incidentList.size(), 1u);
}

TEST_F(Calls, WhoIgnoresACallPaysForEachOfItsScenesOnTheMap) {
  Install("c_a", simple);
  const auto call = PickUp({"c_a"});
  // A second scene of the same incident with its own price. Ignoring the call then costs -20 for
  // this one and -7 for the caller's, together -27.
  call->callIncident->SpawnSceneById("rep_run_away")->incidentScene->opinionOnIgnore = -20;
  for (const char* answer : {"where", "end"}) Answer(answer);
  EXPECT_EQ(Game().sceneList.size(), 2u);
  Line().IgnoreCallIncident(*call);
  EXPECT_EQ(Stats().opinion, -27);
  EXPECT_EQ(Stats().incidentsRemovedFromMap.at(0).opinionEffect, -27);
  EXPECT_THAT(Game().sceneList, IsEmpty());
}

TEST_F(Calls, AnIncidentIsOverWhenItsCallersSceneIsIgnoredOrWillNeverCome) {
  Install("c_a", simple);
  const auto located = PickUp({"c_a"});
  for (const char* answer : {"where", "end"}) Answer(answer);
  const auto unlocated = PickUp({"c_a"});
  Answer("end");
  EXPECT_EQ(Game().incidentList.size(), 2u);
  // Two ways to the same end: the first incident closes through its caller's scene on the map, the
  // second has no such scene yet and is closed directly.
  located->incidentScene->CallIgnore();
  unlocated->callIncident->CallIgnored();
  EXPECT_THAT(Game().incidentList, IsEmpty());
}

TEST_F(Calls, TheCallersSceneComesAlsoWhenAllOthersAreOver) {
  Install("c_a", simple, "timeToSetLocation = 50");
  const auto call = PickUp({"c_a"});
  // Solves an extra scene once during the talk and once after it. Each time no scene is left on
  // the map, yet the incident must survive because the caller's own scene is still to come after
  // 50 seconds.
  const auto solveAnother = [&] { call->callIncident->SpawnSceneById("rep_run_away")->incidentScene->Solve(true); };
  solveAnother();
  Answer("end");
  solveAnother();
  ASSERT_EQ(Game().incidentList.size(), 1u);
  PlayFor(60);
  ASSERT_EQ(Game().sceneList.size(), 1u);
  EXPECT_EQ(Game().sceneList[0]->incidentScene, call->incidentScene);
  call->incidentScene->Solve(true);
  EXPECT_THAT(Game().incidentList, IsEmpty());
}

TEST_F(Calls, ALineMayBringASceneAfterTheCallersIsOver) {
  Install("c_a", Says("caller", "1", "more end", "Action(setlocation)") +
                     Says("operator", "more", "end", "SpawnScene(rep_run_away)") + hangUp);
  const auto call = PickUp({"c_a"});
  // The caller's scene is over while the talk goes on. The incident must not be closed by that, or
  // the line more would have nothing to spawn its scene into.
  call->incidentScene->Solve(true);
  Answer("more");
  EXPECT_EQ(Game().sceneList.size(), 1u);
}

TEST_F(Calls, TheTalkAloneSettlesAPrankAndItsLastLineOneWhoseCallerIsLocated) {
  const std::string located = Says("caller", "1", "end", "Action(setlocation)");
  // The last line handles both openings: a located caller's scene is solved directly, while for an
  // unlocated one the remaining search work is set to 0.
  const std::string solve =
      "If($conversation.isLocationSet, SolveScene(place), ChangeSearchWorkAmount(place, 0)); Action(hangup)";
  for (const std::string& opening : {Says("caller", "1", "end"), located}) {
    // Both rounds use the same id, so the statistics are cleared here and forceReload below makes
    // the second round read the new dialogue instead of the first.
    Stats() = {};
    Install("c_prank", opening + Says("operator", "end", "", solve), "", "SolveIfNotSpawned = True");
    PickUp({.id = "c_prank", .forceReload = true});
    RunUntil([] { return Game().incidentList.empty(); });
    Frames(1);
    EXPECT_THAT(Line().unmappedCalls, IsEmpty());
    EXPECT_EQ(Stats().incidentsRemovedFromMap.at(0).opinionEffect, 5);
    EXPECT_EQ(Stats().opinion, 5);
    EXPECT_EQ(Stats().NumberOfIncidentsResolved(), 1);
    EXPECT_EQ(Stats().NumberOfIncidentsTimedOut(), 0);
  }
}

TEST_F(Calls, TextsAndRecordingsAreReadAnewToo) {
  Install("c_a", simple);
  const auto ring = [&](const std::string& text, float voice) {
    const std::filesystem::path call = CustomCalls::calls["c_a"];
    engine::WriteFile(call / "lang/en-US.txt", R"({"incident.c_a.dialog.1": ")" + text + "\"}");
    if (voice > 0) engine::WriteFile(call / "sounds/c_a_1.wav", MakeWav(voice));
    const auto line = PickUp({.id = "c_a", .forceReload = true})->GetElementByID("1");
    Line().EndConversation();
    return std::pair(line->text, line->Voice() ? line->Voice()->Length() : 0);
  };
  EXPECT_EQ(ring("Hello?", 0), std::pair(std::string("Hello?"), 0.f));
  EXPECT_EQ(ring("Who is there?", 2), std::pair(std::string("Who is there?"), 2.f));
  EXPECT_EQ(ring("Hello!", 3), std::pair(std::string("Hello!"), 3.f));
}

TEST_F(Calls, WhereSomebodyIsSentAfterAllThePrankStaysOnTheMap) {
  Install("c_prank", Says("caller", "1", "end") + Says("operator", "end", "", "Action(hangupwithsetlocation)"), "",
          "SolveIfNotSpawned = True");
  PickUp({"c_prank"});
  Wait(3);
  EXPECT_EQ(Game().sceneList.size(), 1u);
}

TEST_F(Calls, TheDutyWaitsForACallerWhomTheNetworkWillFind) {
  Install("c_a", simple, "timeToSetLocation = 200");
  const auto call = PickUp({"c_a"});
  Answer("end");
  // Moves the clock to the end of the duty while the caller is still unlocated. The duty has to go
  // on until the place is found and the scene solved, so the first PlayUntil must stop because of
  // the location.
  TimeController::SetTimeSinceDutyStart(TimeController::DutyTime());
  PlayUntil([&] { return !IsOnDuty() || call->isLocationSet; });
  ASSERT_TRUE(call->isLocationSet);
  call->incidentScene->Solve();
  PlayUntil([] { return !IsOnDuty(); });
  EXPECT_EQ(Level().dutiesStatistics.back()->opinion, 5);
}

TEST_F(Calls, ASilentPlayerIsRemindedAndThenLosesTheCaller) {
  Install("c_a", simple + Says("caller", "reminder", "") + Says("caller", "reminder2", ""));
  const auto call = PickUp({"c_a"});
  // While the game is stopped the player's silence must not count: these 30 seconds alone would be
  // enough to lose the caller.
  Game().gameStopped = true;
  Wait(30);
  Game().gameStopped = false;
  // Both reminders have been said by 17.5 seconds and the answers are still open; one second later
  // the caller has hung up.
  Wait(17.5);
  EXPECT_THAT(Transcript(*call), ElementsAre("1", "reminder", "reminder2"));
  EXPECT_THAT(Offered(), ElementsAre("where", "end"));
  Wait(1);
  EXPECT_FALSE(call->rolling);
  EXPECT_EQ(Stats().opinion, -10);
  EXPECT_THAT(call->incidentScene->GenerateAAR(), testing::HasSubstr("hung up: −10"));
  // A lost caller can still be found and helped. Solving the scene adds 5 to the -10, which leaves
  // -5 for the duty and for the incident.
  Line().SetLocation(*call, false, SetLocationType::BTS_SEARCH)->incidentScene->Solve(true);
  EXPECT_EQ(Stats().opinion, -5);
  EXPECT_EQ(Stats().incidentsRemovedFromMap.at(0).opinionEffect, -5);
}

TEST_F(Calls, ACallerWhomNoSearchFindsLeavesTheAddressOrBeginsOne) {
  Install("c_elsewhere", simple + Says("caller", "reminder", ""), "timeToSetLocation = -1");
  const auto silent = PickUp({"c_elsewhere"});
  // With a single reminder the caller gives up within 20 seconds. As -1 rules out a search, the
  // place must be known at the hang-up.
  Wait(20);
  EXPECT_FALSE(silent->rolling);
  EXPECT_TRUE(silent->isLocationSet);

  Install(
      "c_asked",
      Says("caller", "1", "end") + Says("operator", "end", "",
                                        "conversation.timeToSetLocation = 50; conversation.timeLeftToSetLocation = 50; "
                                        "Action(hangup)"),
      "timeToSetLocation = -1");
  const auto asked = PickUp({"c_asked"});
  EXPECT_FALSE(asked->isLocationSet);
  PlayFor(60);
  EXPECT_TRUE(asked->isLocationSet);
}

TEST_F(Calls, RemindersBeginAgainAtEachQuestion) {
  Install("c_a", Says("caller", "1", "a b end") + Says("operator", "a", "yes") + Says("caller", "yes", "b end") +
                     Says("operator", "b", "1") + Says("caller", "reminder", "") + Says("caller", "reminder2", "") +
                     Says("caller", "reminder3", "") + hangUp);
  const auto call = PickUp({"c_a"});
  // Long enough for two of the three reminders. After the answer the count has to start afresh, so
  // reminder and reminder2 are heard a second time before reminder3, and only then does the caller
  // hang up.
  Wait(13);
  Answer("a");
  Wait(18.5);
  EXPECT_THAT(Transcript(*call),
              ElementsAre("1", "reminder", "reminder2", "a", "yes", "reminder", "reminder2", "reminder3"));
  EXPECT_TRUE(call->rolling);
  Wait(6);
  EXPECT_FALSE(call->rolling);
}

TEST_F(Calls, WhoIsInterruptedBreaksOffWithADash) {
  Install("c_a", Says("caller", "1", "a end") + Says("operator", "a", "yes") + Says("caller", "yes", "b end") +
                     Says("operator", "b", "") + Says("caller", "reminder", "") + hangUp);
  engine::WriteFile(CustomCalls::calls["c_a"] / "sounds/c_a_reminder.wav", MakeWav(9));
  Config::instance().playerConfig.options.audio.muteOperator = true;
  const auto call = PickUp({"c_a"});
  // The recording lasts 9 seconds and the text is long, so after the 8 seconds below the reminder
  // is still both sounding and being typed when the player breaks in.
  call->GetElementByID("reminder")->text = std::string(600, 'x');
  const auto isHeard = [] {
    return std::ranges::any_of(Line().Object().GetAllInChildren<engine::AudioSource>(true),
                               &engine::AudioSource::IsPlaying);
  };
  Wait(8);
  EXPECT_TRUE(isHeard());
  // Chosen directly on the dialogue so that the sound can be checked at once, before any time
  // passes. The cut text keeps the letters typed so far and gets a dash.
  Line().dialogue->ChooseDialogueOption(*call->GetElementByID("a"));
  EXPECT_FALSE(isHeard());
  Listen();
  EXPECT_THAT(Transcript(*call), ElementsAre("1", testing::MatchesRegex("x+–"), "a", "yes"));
}

TEST_F(Calls, ARecordingOfHoursHoldsNobodyUp) {
  Install("c_a", simple);
  // One second over the limit. The answers must be offered after 4 seconds, so the length of such
  // a recording may not set the pace of the line.
  engine::WriteFile(CustomCalls::calls["c_a"] / "sounds/c_a_1.wav", MakeWav(LONGEST_LINE + 1));
  Ring({"c_a"});
  Line().StartConversation();
  Wait(4);
  EXPECT_THAT(Offered(), ElementsAre("where", "end"));
}

TEST_F(Calls, WithoutAVoiceALetterIsTypedInEachFrame) {
  Install("c_a", Says("caller", "1", "where end") + Says("operator", "where", "") + hangUp);
  const auto call = Ring({"c_a"});
  call->start->text = std::string(120, 'x');
  Line().StartConversation();
  // At 60 letters a second the 120 letters take 2 seconds. Half of them stand after the first, all
  // after 2.1, and the answers follow a short pause later, by 2.3.
  Wait(1);
  EXPECT_NEAR(Transcript(*call).at(0).size(), 60, 2);
  Wait(1.1);
  EXPECT_THAT(Offered(), IsEmpty()) << "the caller takes a breath";
  Wait(0.2);
  EXPECT_THAT(Offered(), ElementsAre("where", "end"));
}

TEST_F(Calls, WhatIsPlannedForOneQuestionHoldsForAll) {
  const std::string reactions = "one two three";
  Install("c_a", Says("caller", "1", "a b end") + Says("operator", "a", reactions) + Says("operator", "b", reactions) +
                     Says("caller", "one", "back") + Says("caller", "two", "back") + Says("caller", "three", "back") +
                     hangUp);
  // The plan names only a, but b has the same three reactions and must get two as well. Repeated,
  // because a free draw could hit two by luck. At the end of each round other lines may have
  // followed, hence the superset.
  for (int i = 0; i < 5; ++i) {
    const auto call = PickUp({.id = "c_a", .planedAnswered = {{"a", "two"}}});
    Answer("a");
    Answer("b");
    EXPECT_THAT(Transcript(*call), testing::IsSupersetOf({"a", "two", "b", "two"}));
    Line().EndConversation();
  }
}

TEST_F(Calls, AMutedOperatorStartsNoBackgroundAndIsTimedByTheVoiceBefore) {
  const std::string lineInRain = "bgsound = c_muted_rain";
  Install("c_muted", Says("caller", "1", "a end") + Says("operator", "a", "b", "", lineInRain) +
                         Says("caller", "b", "a end", "", lineInRain) + hangUp);
  for (const char* clip : {"c_muted_1.wav", "c_muted_rain.wav"})
    engine::WriteFile(folder.Path() / "OwnCalls/c_muted/sounds" / clip, MakeWav(2));
  Config::instance().playerConfig.options.audio.muteOperator = true;
  const auto call = PickUp({"c_muted"});
  const auto rain = ResourcesLoader::GetAudioClip("c_muted_rain", CustomCalls::calls["c_muted"], true);
  const auto isRaining = [&] {
    return std::ranges::any_of(Line().Object().GetAllInChildren<engine::AudioSource>(true),
                               [&](const auto* source) { return source->clip == rain; });
  };
  Line().dialogue->ChooseDialogueOption(*Line().currentConv->GetElementByID("a"));
  // The caller's first recording lasts 2 seconds, so 1.5 seconds into the muted answer the
  // caller's next line may not have come. The rain belongs to both lines but must start only with
  // the caller's.
  Wait(1.5);
  EXPECT_THAT(Transcript(*call), ElementsAre("1", "a"));
  EXPECT_FALSE(isRaining());
  Listen();
  EXPECT_TRUE(isRaining());
}

TEST_F(Calls, OfReactionsWithoutAnyWeightTheFirstIsSaid) {
  Install("c_a", Says("operator", "1", "one two three") + Says("caller", "one", "end", "", "chanceToPlay = 0") +
                     Says("caller", "two", "end", "", "chanceToPlay = 0") +
                     Says("caller", "three", "end", "", "chanceToPlay = 0") + hangUp);
  // With every chance at 0 there is nothing to draw by, and the choice must be the same in each
  // round.
  for (int i = 0; i < 5; ++i) EXPECT_THAT(Transcript(*PickUp({"c_a"})), ElementsAre("1", "one", "end"));
}

TEST_F(Calls, BackPlannedAnswersAndArrivalSteerTheWalk) {
  Install("c_a", Says("caller", "1", "a b end back") + Says("operator", "a", "yes no") + Says("operator", "b", "no") +
                     Says("caller", "yes", "back", "", "chanceToPlay = 0") + Says("caller", "no", "back") +
                     Says("caller", "onarrive", "b end") + hangUp);
  // The plan matches yes regardless of case and wins over its chance of 0, which would otherwise
  // leave no to be drawn.
  const auto call = PickUp({.id = "c_a", .planedAnswered = {{"a", "YES"}}});
  EXPECT_THAT(Offered(), ElementsAre("a", "b", "end"));
  Answer("a");
  // The word back returns to the question before, where a is now used up. It is an instruction and
  // never appears among the offered answers.
  EXPECT_THAT(Offered(), ElementsAre("b", "end"));
  // From here no answer is given: the flag alone must bring in the line onarrive.
  call->canTriggerOnArrive = true;
  Wait(3);
  EXPECT_THAT(Transcript(*call), ElementsAre("1", "a", "yes", "onarrive"));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Calls, ADialogueThatLeadsNowhereStillEnds) {
  Install("c_a", Says("caller", "1", "") + hangUp);
  Install("c_b", Says("caller", "1", ""));
  Install("c_911_a", Says("caller", "1", "") + hangUp);
  EXPECT_THAT(Transcript(*PickUp({"c_a"})), ElementsAre("1"));
  EXPECT_FALSE(PickUp({"c_b"})->rolling);
  // The same lines as c_a under another id, yet here the end line is spoken too.
  EXPECT_THAT(Transcript(*PickUp({"c_911_a"})), ElementsAre("1", "end"));
  EXPECT_THAT(errors, ElementsAre(HasSubstr("using default END"), HasSubstr("still no end")));
}

TEST_F(Calls, LinesHaveLabelsAndPlaceholders) {
  Install("c_a", simple);
  const auto call = Ring({"c_a"});
  ConversationElement& line = *call->start;
  // The part in braces is the label of the button and is left out of the spoken text. Without
  // braces the whole text serves as the label.
  line.text = "At [[address]], [[plates]]. {Say where}";
  call->incidentScene->location->address = "Elm Street";
  EXPECT_THAT(line.GetConvText(), testing::MatchesRegex("At Elm Street, [A-Z]{3}[0-9]{3,5}\\."));
  EXPECT_EQ(line.GetButtonText(), "Say where");
  line.text = "No label";
  EXPECT_EQ(line.GetButtonText(), "No label");
  // Only one district is listed. Placeholders count from 1 and the list from 0, so DISTRICT2 looks
  // for id 1 and yields the message instead of a name.
  Game().story->disasters.lastBlackout = {Game().cityArea->districts.at(0)};
  Game().story->convoyStart = Game().story->convoyEnd = call->incidentScene->location;
  line.text = "[[DISTRICT1]], [[DISTRICT2]], [[ADDRESS_START]], [[address_end]]";
  EXPECT_EQ(line.GetConvText(),
            Game().cityArea->districts[0]->DistrictName() + ", Don't have district with id: 1, Elm Street, Elm Street");
  std::string many;
  for (int i = 0; i < 1000; ++i) many += "[[ADDRESS]]";
  // The address itself consists of placeholders. Filling in 1000 times 11,000 characters would
  // give 11 million, so the text is expected back unchanged.
  line.text = call->incidentScene->location->address = many;
  EXPECT_EQ(line.GetConvText(), many) << "a city's street or a mod's script may be as long";
}

TEST_F(Calls, ACallThatIsBrokenOrForbiddenCostsOnlyItself) {
  Install("c_vetoed", simple);
  Install("c_headless", hangUp);
  InstallFile("c_torn", "<data>\n<incident");
  InstallFile("c_nobody", "<data><incident id='c_nobody'><scene id='yard'/><dialog>" +
                              Says("caller", "1", "", "", "chance = $conversation.callIncidentLatitude") +
                              "</dialog></incident></data>");
  // The handler refuses one id by clearing canStart and lets the others pass, so these have to
  // fail for reasons of their own.
  Line().CallStarting.Add(this,
                          [](const std::string& id, StartCallEventArgs& args) { args.canStart = id != "c_vetoed"; });
  for (const char* id : {"c_vetoed", "c_headless", "c_torn", "c_nobody", "c_missing", "../Mails"})
    EXPECT_THROW(Ring({id}), std::runtime_error) << id;
  // All six calls throw, but only three leave an error: the torn file with its line, the missing
  // one and the id with forbidden characters. A refused start is not counted as a played call
  // either.
  EXPECT_THAT(errors, ElementsAre(HasSubstr("c_torn.xml:2"), HasSubstr("c_missing"), HasSubstr("letters, digits")));
  EXPECT_THAT(Config::instance().playerConfig.invokedCallsCount, IsEmpty());
}

TEST_F(Calls, AnOldFileIsStillRead) {
  // The older layout has conversation elements instead of incidents, marks the caller's scene by a
  // property and names its hang-up action differently.
  InstallFile("c_old",
              "<data><conversations><conversation id='c_old'><scene properties='isCallerScene = True'/><dialog>" +
                  Says("caller", "1", "", "actionHangup") + "</dialog></conversation></conversations></data>");
  EXPECT_FALSE(PickUp({"c_old"})->rolling);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(Calls, OnlyFittingCallsAreDrawnAndTheyComeAgainWhenAllWerePlayed) {
  Install("c_one", simple, "callLevel = 0");
  Install("c_two", simple, "callLevel = 0");
  Install("c_later", simple, "callLevel = 9");
  Install("c_scripted", simple);
  // The two calls of level 0 fit. The one of level 9 is too high, and the one without a level is
  // left to scripts.
  Level().GetCallGenerator() = AllCallsOnce({"c_one", "c_two", "c_later", "c_scripted"});
  std::vector<std::string> drawn;
  for (int i = 0; i < 4; ++i) {
    drawn.push_back(Game().conversations->DrawRandomCall(Level()).value());
    // Without this mark the generator would not know that a call is used up. Four draws make two
    // full rounds, so each fitting call comes twice and the first two differ.
    Level().GetCallGenerator().MarkPlayed(drawn.back());
  }
  EXPECT_THAT(drawn, testing::UnorderedElementsAre("c_one", "c_one", "c_two", "c_two"));
  EXPECT_NE(drawn[0], drawn[1]);

  // The configured test call goes before the choice by level, so even c_later is drawn.
  Config::instance().devConfig.incidents->testConversation = "c_later";
  EXPECT_EQ(Game().conversations->DrawRandomCall(Level()), "c_later");
}

TEST_F(Calls, ACallWithTagsIsDrawnOnlyWhileOneOfThemHolds) {
  Install("c_day", simple, "callLevel = 0; tag = L(day{1})");
  Install("c_night", simple, "callLevel = 0; tag = L(night{1}, rain{0})");
  Level().GetCallGenerator() = AllCallsOnce({"c_day", "c_night"});
  const auto drawn = [](bool isNight, float rain) {
    WeatherForecast weather = WeatherForecast::DEFAULT_CONDITIONS;
    weather.precipitation.fill(rain);
    Game().dutyConditions.NewWeather(weather, isNight);
    return Game().conversations->DrawRandomCall(Level());
  };
  // Nothing is marked as played, so the draws can be repeated. At night with rain, night{1} holds
  // but rain{0} rules the call out, and c_day does not fit either: nothing is left.
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(drawn(false, 8), "c_day");
    EXPECT_EQ(drawn(true, 0), "c_night");
    EXPECT_EQ(drawn(true, 8), std::nullopt);
  }
}

TEST_F(Calls, TheEndOfTheDutyEndsTheCall) {
  Install("c_a", simple);
  const auto call = PickUp({"c_a"});
  // A second call is being started while the first is still talking. The end of the duty must stop
  // both, and the price is -7 once.
  Line().StartRoutine(Line().StartCall({"c_a"}));
  Game().EndDuty(false);
  Wait(1);
  EXPECT_FALSE(Line().AnyCallIsPlaying());
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), TimeSpeeds::MANAGEMENT);
  EXPECT_EQ(Level().dutiesStatistics.back()->opinion, -7);
}

}  // namespace
}  // namespace corvantis
