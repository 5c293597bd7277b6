/*
 * Plays small scripted incidents through the on-site simulation and checks what crews, victims,
 * suspects and fires have done by given moments. A test lays out its items as markup with Stage,
 * orders units with Send, lets time pass with the Play helpers, and then reads the outcome from
 * data, scene and stage. Calling Stage again within a test sets up a fresh incident behind those
 * same names, while the radio log kept by the fixture runs on. Radio reports reach that log
 * through a subscription made before the test body starts, so counts cover the whole test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "city/location.h"
#include "config/gameconfig.h"
#include "core/text/lxmanager.h"
#include "incidents/live/elements/incidentwork.h"
#include "level/economy/account.h"
#include "level/progressdata.h"
#include "onsite/onsitelogic.h"
#include "onsite/people/suspectobject.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/priorities.h"
#include "onsite/stage/squadobject.h"
#include "simulation/fire/cityfire.h"
#include "staff/dispatcher.h"
#include "staff/teammember.h"
#include "support/onsitegame.h"
#include "units/command/unitorders.h"
#include "units/map/unitstate.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// GoogleTest builds a new fixture for each test, so the radio log starts empty there. Nothing here
// clears it between two Stage calls, which several expected counts below rely on.
class OnsitePlay : public testing::Test, public OnsiteGame, public engine::Subscriber {
 protected:
  OnsitePlay() {
    // The two vectors grow together, so an index means the same report in both. The name of the
    // incident and the bubble callback are overwritten and describe the latest report only.
    Game().radio->Said.Add(this, [this](const RadioReport& report) {
      said_.push_back(report.message->line);
      said.push_back(report.text);
      incident = report.incident;
      bubbleStays = report.stays;
    });
  }
  // A test also fails if the game has logged errors along the way, even when its own expectations
  // hold.
  void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }

  // Counts from the start of the test, not from the last Stage. Loops that stage several incidents
  // must allow for earlier passes or compare with a count taken before.
  auto TimesSaid(RadioLine line) const { return std::ranges::count(said_, line); }
  // Waits for exactly this number of members outside, counted over the squads together. Where a
  // second crew joins, pass the sum: two helpers plus a patrol of two makes 4.
  void PlayUntilOutside(size_t members) {
    PlayUntil([&] { return stage->teamMembers.size() == members; });
  }

  std::vector<std::string> said;
  std::string incident;  // of who spoke last
  // Empty until the first report arrives; calling it before then throws std::bad_function_call.
  std::function<bool()> bubbleStays;

 private:
  std::vector<RadioLine> said_;
};

TEST_F(OnsitePlay, MedicsHealTheLightlyInjuredAndTakeTheOthersToHospital) {
  Stage(R"(<injured id="light"/><injured id="heavy" properties="hp = 40; needsHospital = True"/>)");
  EXPECT_FLOAT_EQ(data->ItemsOf<IncidentInjured>()[1]->injuryWorkAmount, 480);
  const auto ambulance = Send("re_ambulance");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
  // Both count as healed, including the one who is only made ready for transport. The hospital
  // figure rises later, once the ambulance has unloaded.
  EXPECT_EQ(data->injuredHealed, 2);
  EXPECT_EQ(ambulance->Passengers().size(), 1u);
  // The incident is already solved while the patient is still on board, so the test has to play on
  // before it can check the delivery.
  PlayUntil([&] { return ambulance->Passengers().empty(); });
  EXPECT_EQ(data->injuredTransportedToHospital, 1);
  EXPECT_FALSE(stage);
}

TEST_F(OnsitePlay, WhoGetsHurtBeforeACrewComesIsTakenToHospital) {
  Stage(R"(<injured/>)");
  // The flag is changed on the data after staging and before any unit is sent, so the crew must go
  // by its present value and not by what was staged.
  data->ItemsOf<IncidentInjured>()[0]->needsHospital = true;
  const auto ambulance = Send("re_ambulance");
  PlayToEnd();
  EXPECT_EQ(ambulance->Passengers().size(), 1u);
}

TEST_F(OnsitePlay, WhoTakesPatientsAwaySaysSoAndItIsInTheReport) {
  Stage(R"(<injured id="victim" properties="hp = 40; needsHospital = True"/>)");
  const auto ambulance = Send("re_ambulance");
  // Having a passenger is not enough: the departure is reported when the unit leaves the site, and
  // the extra second lets that report come in.
  PlayUntil([&] { return !ambulance->Passengers().empty() && !ambulance->unit->atOnsite; });
  PlayFor(1);
  EXPECT_THAT(data->aarMessages, Contains(testing::HasSubstr("left for the hospital. Injured on board: 1")));
  EXPECT_EQ(TimesSaid(RadioLine::MED_TRANSPORT), 1);
}

TEST_F(OnsitePlay, PoliceFineReprimandAndArrest) {
  Stage(R"(<suspect id="fined" properties="bill = 70"/><suspect id="warned"/>
           <suspect id="arrested" properties="prison = True; bill = 500"/>
           <suspect id="bystander" properties="reprimandWork = 0"/>)");
  // With no reprimand work to do, a suspect counts as done from the start and needs no officer.
  EXPECT_TRUE(Item("bystander").Done());
  const auto money = Level().money;
  const auto patrol = Send("re_patrol");
  PlayToEnd();
  // Only the 70 of the fined suspect is paid. The 500 of the one who goes to prison must not be
  // added.
  EXPECT_EQ(Level().money, money + 70);
  PlayUntil([&] { return patrol->Passengers().empty(); });
  EXPECT_EQ(data->suspectsTransportedToJail, 1);
}

TEST_F(OnsitePlay, WhoOnlyLooksOnNeverCallsForThePolice) {
  Stage(R"(<techWork id="towel"/><suspect id="neighbour" properties="reprimandWork = 0"/>)");
  // The technical work alone decides the type. A suspect with zero reprimand work must not add the
  // police to it.
  EXPECT_EQ(data->finalSceneType, SceneType::FIRE);
}

TEST_F(OnsitePlay, WhoComesInLateToLookOnIsNotTakenForASuspect) {
  // Finishing the door brings the tenant in by script, and the talk that the door blocked keeps
  // the patrol busy, so he appears while officers are still at work.
  Stage(R"(<policeWork id="door" actionOnEnd="tenant.isActive = True"/>
           <policeWork id="talk" properties="blockedBy = door"/>
           <suspect id="tenant" properties="isActive = False; reprimandWork = 0"/>)");
  Send("re_patrol");
  PlayToEnd();
  EXPECT_THAT(data->aarMessages, Not(Contains(testing::HasSubstr("warning"))));
}

TEST_F(OnsitePlay, AFullCarBringsItsPrisonersAwayAndComesBackForTheRest) {
  const std::string prisoner = R"(<suspect properties="prison = True"/>)";
  Stage(prisoner + prisoner + prisoner);
  Send("re_patrol");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
  // Three are arrested but two are delivered by now: the first trip took two, and the incident
  // counts as solved before the third has reached the jail.
  EXPECT_EQ(data->suspectsTransportedToJail, 2);
}

TEST_F(OnsitePlay, AnAmbulanceThatComesFullAndAloneGoesToHospitalFirst) {
  Stage(R"(<injured properties="hp = 60; needsHospital = True"/>)");
  const auto ambulance = Send("re_ambulance");
  // The condition does the work: passengers are added until the ambulance refuses one, so the test
  // doesn't depend on how many seats it has.
  while (ambulance->AddPassenger({data, std::make_shared<IncidentInjured>(), false})) {
  }
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
}

TEST_F(OnsitePlay, AFullAmbulanceLeavesThoughItsNextPatientBlocksMoreWork) {
  const std::string patient = R"(<injured properties="hp = 60; needsHospital = True"/>)";
  // The third patient both needs a seat and blocks the triage. The ambulance must still drive off
  // when full, or neither he nor the triage would ever be dealt with.
  Stage(patient + patient + R"(<injured id="last" properties="hp = 60; needsHospital = True"/>
        <medicalWork id="triage" properties="workAmount = 50; blockedBy = last"/>)");
  Send("re_engine");
  Send("re_ambulance");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
}

TEST_F(OnsitePlay, AFireTakesWaterRunsItsScriptOnceAndFreesWhatItBlocked) {
  // The raw string needs the x delimiter because the script ends in a bracket followed by a quote,
  // which would close a plain raw string early.
  Stage(R"x(<fireWork id="fire" properties="workAmount = 400" actionOnEnd="AddMoney(7)"/>
            <techWork id="wreck" properties="workAmount = 100; blockedBy = fire"/>)x");
  const auto money = Level().money;
  const BigFireGrid& grid = CityFire::Current()->Grid();
  // Moved away from hydrants so that the water must come from the engine's own tank; otherwise the
  // level checked below might not fall.
  Game().sceneList.back()->Object().SetPosition(*grid.RoadIn(grid.MostFlammableCell()));  // far from any hydrant
  const auto engine = Send("re_engine");
  const float water = engine->WaterAmount();
  PlayUntil([&] { return Item("fire").Done(); });
  // The wreck still has its full 100 at the moment the fire is out, so nobody has worked on it
  // while it was blocked.
  EXPECT_EQ(Item("wreck").work->workAmount, 100);
  // Putting out 400 units of fire costs 2 of water, which is 200 units of work for 1 of water.
  EXPECT_NEAR(engine->WaterAmount(), water - 2, 0.1);
  PlayToEnd();
  // Exactly 7 more than before shows that the script ran once, although play went on for some time
  // after the fire was done.
  EXPECT_EQ(Level().money, money + 7);
  EXPECT_EQ(Stats().firesSolvedCount, 1);
  EXPECT_EQ(Stats().techworksSolvedCount, 1);
}

TEST_F(OnsitePlay, AllWhoWorkTogetherLearnFromItWhoeverFinishes) {
  // The first two layouts end the scene together with the job. In the third a second item is
  // blocked by the job, so the scene goes on and experience has to be given without the scene
  // ending.
  for (const char* items :
       {R"(<fireWork id="job" properties="workAmount = 400"/>)",
        R"(<techWork id="job" properties="workAmount = 400"/>)",
        R"(<techWork id="job" properties="workAmount = 400"/><techWork properties="blockedBy = job"/>)"}) {
    SCOPED_TRACE(items);
    Stage(items);
    const auto engine = Send("re_engine");
    const auto isAtWork = [&](const TeamMemberObject* one) {
      // Being assigned is not enough; a member who is still walking has not arrived, and the test
      // wants all four at the job before it notes their experience.
      return one->WorkingOn() == &Item("job") && !one->walkingTo;
    };
    PlayUntil([&] { return std::ranges::count_if(stage->teamMembers, isAtWork) == 4; });
    std::vector<float> before;
    for (const auto& member : engine->members) before.push_back(member->experience);
    // The item is looked up once and kept in the capture, so the condition doesn't have to find it
    // by id again after the job, and perhaps the scene, has ended.
    PlayUntil([&, job = Item("job").onsiteItem] { return job->done; });
    Frames(2);
    for (size_t i = 0; i < before.size(); ++i) EXPECT_GT(engine->members[i]->experience, before[i]) << i;
  }
}

TEST_F(OnsitePlay, WhoIsBlockedByASearchIsThereAndKeepsTheLastSquad) {
  // The guard loses 1 of his 90 points a second and dies long before two officers get through the
  // 300 of the search. Until then he counts as present, although nobody can reach him.
  Stage(R"(<searchWork id="floors" properties="workAmount = 300"/>
           <injured id="guard" properties="hp = 90; hpchange = -1; blockedBy = floors"/>)");
  EXPECT_TRUE(Item("guard").IsShown());
  EXPECT_EQ(scene->sceneType, SceneType::MEDICAL);
  const auto patrol = Send("re_patrol");
  PlayUntilOutside(2);
  // The patrol is the only squad there, and somebody injured is on the site, so it may not be
  // called away.
  EXPECT_FALSE(stage->CanInterruptScene(*patrol));
  PlayUntil([&] { return data->injuredDeathsAtOnsite == 1; });
  EXPECT_FALSE(Item("floors").Done());
  EXPECT_THAT(data->aarMessages, Contains(testing::HasSubstr("died on site")));
}

TEST_F(OnsitePlay, WhoIsOfNoUseDoesntStopTheCountdown) {
  Stage(R"(<suspect id="thief" properties="prison = True"/>)");
  const auto soldiers = Send("re_army");
  PlayUntil([&] { return stage->FindSquad(*soldiers); });
  PlayFor(20);
  // Soldiers can't arrest the thief, so their presence leaves the countdown running. It stops only
  // when officers are outside.
  EXPECT_TRUE(scene->IsCountingDown());
  Send("re_patrol");
  PlayUntilOutside(2);
  EXPECT_FALSE(scene->IsCountingDown());

  Stage(R"(<suspect id="thief" properties="prison = True"/>)");
  Send("re_ambulance");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::TIMEOUT);
}

TEST_F(OnsitePlay, WhoWaitsOutsideForAnArrestCallsThePolice) {
  // The damage waits for the arrest, which soldiers can't make. That leaves them standing outside
  // with work in sight, and after a while they ask for the police, once.
  Stage(R"(<suspect id="thief" properties="prison = True"/><policeWork id="damage" properties="blockedBy = thief"/>)");
  Send("re_army");
  PlayUntilOutside(6);
  PlayFor(20);
  EXPECT_EQ(TimesSaid(RadioLine::POLICE_REQ), 1);
}

TEST_F(OnsitePlay, NobodyCallsForAnAmbulanceThatIsJustDrivingUp) {
  Stage(R"(<policeWork id="work"/><injured id="found" properties="isActive = False"/>)");
  Send("re_patrol");
  PlayUntilOutside(2);
  Send("re_ambulance");
  Frames(2);
  // Makes sure the ambulance is still on its way when the injured person appears; if it had
  // arrived, the missing request would prove nothing.
  ASSERT_EQ(stage->squads.size(), 1u);
  Item("found").onsiteItem->isActive = true;
  scene->ActivateOnSiteItemFirstTime("found");
  PlayFor(10);
  EXPECT_EQ(TimesSaid(RadioLine::MED_REQ), 0);
}

TEST_F(OnsitePlay, AFireThatBurnsOutUnvisitedCostsNothing) {
  // At 20 units and a change of -1 a second the fire is gone after about 20 seconds, with no unit
  // sent.
  Stage(R"(<fireWork id="fire" properties="workAmount = 20; workChange = -1"/>)");
  data->opinionOnIgnore = -9;
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::IGNORED);
  EXPECT_EQ(data->opinionOnIgnore, 0);

  Stage(R"(<fireWork id="fire" properties="workAmount = 20; workChange = -1"/>)");
  Unit& engine = *Send("re_engine")->unit;
  // Placed next to the scene so that the engine doesn't lose the fire's 20 seconds to driving.
  engine.PlaceAt(scene->Position() + engine::Vector3{4, 0, 4});
  engine.EnqueueSolveIncidentTask(*scene, true, true);
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::TIMEOUT) << "nobody ignored it";
}

TEST_F(OnsitePlay, AFireStopsGrowingOnlyWhileGreatFiresAreLocked) {
  Stage(R"(<fireWork id="fire" properties="workAmount = 2490; workChange = 1"/>)");
  // Starts 10 below 2500 and grows by 1 a second, so 60 seconds are more than enough to pass it.
  // The locked pass has to come first: both use the same fire, and it must still be at or below
  // 2500 when the limit is lifted.
  for (const bool unlocked : {false, true}) {
    Level().progressData->areaFireUnlocked = unlocked;
    PlayFor(60);
    EXPECT_EQ(Item("fire").work->workAmount > 2500, unlocked);
  }
}

TEST_F(OnsitePlay, ScriptsRunOnceTheWorkOfTheFrameIsDone) {
  Stage(R"x(<policeWork id="lock" actionOnEnd="AddMoney(7); SolveScene(s)"/><policeWork id="door"/>)x");
  const auto money = Level().money;
  Item("lock").SetDone();
  // SetDone only queues the script; it runs with the next frame. The door is never worked on, so
  // the solved state can come only from SolveScene.
  EXPECT_FALSE(data->HasEnded());
  Frames(1);
  EXPECT_EQ(data->solveType, SolveType::SOLVED);

  Stage(R"x(<policeWork id="lock" actionOnEnd="AddMoney(7)"/>)x");
  Item("lock").SetDone();
  data->TimeOut();
  Frames(1);
  // 14 is 7 from each of the two stagings. The second 7 shows that a script already queued still
  // runs when the incident times out before the next frame.
  EXPECT_EQ(Level().money, money + 14);
}

TEST_F(OnsitePlay, WhatIsHiddenStandsStillUntilAScriptShowsIt) {
  Stage(R"(<policeWork id="work" properties="workAmount = 50"/>
           <fireWork id="fire" properties="workAmount = 10; workChange = 1; isActive = False"/>)");
  PlayFor(30);
  // 30 seconds at 1 a second would have made it 40, but a hidden fire doesn't grow.
  EXPECT_EQ(Item("fire").work->workAmount, 10);
  Item("fire").work->isActive = true;
  // Setting the flag alone is not the whole step: this call tells the scene about the item, and
  // the scene type then covers the fire as well as the police.
  scene->ActivateOnSiteItemFirstTime("fire");
  PlayFor(30);
  EXPECT_GT(Item("fire").work->workAmount, 24);
  EXPECT_EQ(scene->sceneType, SceneType::POLICE | SceneType::FIRE);
}

TEST_F(OnsitePlay, TheUntreatedDieAndLeaveABody) {
  Stage(R"(<injured id="victim" properties="hpchange = -2"/>)");
  // From 100 points at -2 a second death comes after 50 seconds: alive at 45, dead at 55.
  PlayFor(45);
  EXPECT_TRUE(Item("victim").Active());
  PlayFor(10);
  EXPECT_EQ(data->injuredDeathsAtOnsite, 1);
  // The body is a new item with the suffix _dead, lying where the victim was. It is what the
  // patrol then has to deal with to solve the incident.
  EXPECT_EQ(Item("victim_dead").Position(), Item("victim").Position());
  Send("re_patrol");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
}

TEST_F(OnsitePlay, WhomAStoryNeedsHoldsOutHoweverItEnds) {
  // Pointers to member functions let one body check both endings. 60 seconds at -2 would take 120
  // points, more than a person has, so surviving is due to the property and not to the time.
  for (const auto end : {&IncidentScene::TimeOut, &IncidentScene::Burn}) {
    Stage(R"(<injured id="victim" properties="hpchange = -2; survives = True"/>)");
    PlayFor(60);
    (*data.*end)();
    EXPECT_EQ(data->injuredDeathsAtOnsite, 0);
  }
}

TEST_F(OnsitePlay, AMedicTakesTheWeakerHelpersPlaceAndTheLastSquadStaysWithTheInjured) {
  Stage(R"(<injured id="victim" properties="hp = 20; needsHospital = True"/>)");
  const auto engine = Send("re_engine");
  // Firefighters give first aid in pairs until medics come. While they are the only squad there
  // they can't be withdrawn; afterwards the helpers must all belong to the ambulance and the
  // engine is free.
  PlayUntil([&] { return Item("victim").WorkingMembers().size() == 2; });
  PlayFor(30);
  EXPECT_EQ(TimesSaid(RadioLine::MED_REQ), 1);
  EXPECT_FALSE(stage->CanInterruptScene(*engine));

  const auto ambulance = Send("re_ambulance");
  PlayFor(30);
  for (const TeamMemberObject* helper : Item("victim").WorkingMembers())
    EXPECT_EQ(helper->squadObject.squad, ambulance);
  EXPECT_TRUE(stage->CanInterruptScene(*engine));
}

TEST_F(OnsitePlay, WhoseFirstAidIsTooLittleCallsForADoctorUnlessMedicsAreThere) {
  for (const bool medicsCome : {false, true}) {
    Stage(R"(<injured id="victim" properties="hp = 90; hpchange = -0.1; needsHospital = True"/>)");
    Level().progressData->advancedMembersUnlock = true;
    if (medicsCome) Send("re_ambulance");
    Send("re_engine");
    PlayFor(60);
    // The expected count is 1 in both passes because it runs on: the first pass asks for the
    // doctor, and the second, with medics sent as well, must add nothing.
    EXPECT_EQ(TimesSaid(RadioLine::DOCTOR_NEEDED), 1) << medicsCome;
  }
}

TEST_F(OnsitePlay, AWaypointOnlyMarksItsPlace) {
  Stage(R"(<waypoint id="exit" properties="xPos = 3; yPos = -2"/><policeWork id="work" properties="workAmount = 5"/>)");
  // A waypoint's yPos becomes z in the world and its height is 0. It is kept apart from the work
  // items, so it can't hold up the solution.
  EXPECT_THAT(OnsiteLogic::GetWaypointPositions(*stage), testing::ElementsAre(engine::Vector3(3, 0, -2)));
  EXPECT_TRUE(stage->waypoints[0]->IsShown());
  EXPECT_EQ(stage->onsiteItems.size(), 1u);
  data->waypoints[0]->isActive = false;
  EXPECT_FALSE(stage->waypoints[0]->IsShown());
  Send("re_patrol");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
}

TEST_F(OnsitePlay, WorkersAreComparedByWhatTheirWorkIsWorth) {
  Stage(R"(<injured id="victim" properties="hp = 20; needsHospital = True"/>
           <policeWork id="work" properties="workAmount = 5000"/>)");
  Send("re_engine");
  PlayUntilOutside(2);
  PlayUntil([&] { return Item("victim").WorkingMembers().size() == 2; });
  const OnsiteItemObject& victim = Item("victim");
  const auto &first = *victim.WorkingMembers()[0], &second = *victim.WorkingMembers()[1];
  const float least = std::min(Priorities::GetMemberTaskPriority(first), Priorities::GetMemberTaskPriority(second));
  EXPECT_GT(least, 10);
  // Swapping the two must flip the sign, which sorting by this comparison depends on. Comparing a
  // member with himself gives 0.
  EXPECT_EQ(Priorities::CompareByPriority(first, second), -Priorities::CompareByPriority(second, first));
  EXPECT_EQ(Priorities::CompareByPriority2(first, first, victim), 0);
  EXPECT_TRUE(Priorities::CheckOtherMemberPriorities(victim, 0));
  Send("re_patrol");
  PlayUntilOutside(4);
  stage->teamMembers.back()->SetWorkingOn(&Item("victim"));
  // With two helpers even a priority of 0 is accepted. Once a third is set to work there, a value
  // just below the weaker of the first two is turned down, while 100 still gets through.
  EXPECT_FALSE(Priorities::CheckOtherMemberPriorities(victim, least - 1));
  EXPECT_TRUE(Priorities::CheckOtherMemberPriorities(victim, 100));
}

TEST_F(OnsitePlay, AServiceIsMissingUntilASquadOfItStandsThere) {
  Stage(R"(<injured id="victim" properties="hp = 20; needsHospital = True"/>)");
  const auto ambulance = Send("re_ambulance");
  // The ambulance is listed as on its way but has no task left, so it never arrives. The engines
  // must still ask for medics, and the bubble stays until the ambulance squad is really on the
  // site.
  ambulance->unit->AbortAllTasks();
  scene->unitsOnWay.push_back(ambulance->unit);
  Send("re_engine");
  Send("re_engine");
  PlayUntilOutside(2);
  PlayFor(30);
  EXPECT_EQ(TimesSaid(RadioLine::MED_REQ), 1);
  EXPECT_TRUE(bubbleStays());
  ambulance->unit->EnqueueSolveIncidentTask(*scene, true, false);
  PlayUntil([&] { return stage->FindSquad(*ambulance); });
  EXPECT_FALSE(bubbleStays());
}

TEST_F(OnsitePlay, NobodyCallsForThoseWhoArriveAMomentLater) {
  Stage(R"(<policeWork properties="workAmount = 500"/><injured properties="hp = 60; needsHospital = True"/>)");
  data->spawnedByCall = true;
  // The report names only police work, so the injured person is news to the patrol. The ambulance
  // follows one second later, and its arrival must forestall the request.
  scene->SetReport(SceneType::POLICE, "A quarrel", "");
  Send("re_patrol");
  PlayFor(1);
  Send("re_ambulance");
  PlayUntil([&] { return stage->squads.size() == 2; });
  PlayFor(10);
  EXPECT_EQ(TimesSaid(RadioLine::MED_REQ), 0);
}

TEST_F(OnsitePlay, ACrewAsksOnceForFirefightersWhetherItSeesThatTheyAreMissingOrThatTheFireGrows) {
  // Waits in real time while the game stands still, so the radio's timers advance and the fire
  // doesn't.
  const auto pause = [this](float seconds) {
    TimeController::PauseGame();
    Wait(seconds);
  };
  // Requests for help with a fire are spaced in real time, somewhere above 20 and up to 31
  // seconds. 31 lies past that gap and 25 within it, so the two passes reach the request by
  // different routes, and each must give just one.
  for (const float secondsAlone : {31, 25}) {
    Stage(R"(<fireWork properties="workAmount = 200; workChange = 0.1"/><policeWork properties="workAmount = 9000"/>)");
    PlayFor(1);
    pause(secondsAlone);
    const auto before = TimesSaid(RadioLine::FIREMEN_NEED_BACKUP);
    Send("re_patrol");
    PlayFor(20);
    pause(10);
    PlayFor(5);
    EXPECT_EQ(TimesSaid(RadioLine::FIREMEN_NEED_BACKUP), before + 1) << secondsAlone;
    // Ends this incident so that it can't add requests of its own during the next pass.
    data->Solve();
  }
}

TEST_F(OnsitePlay, WhoWoundsAnAttackerAsksForMedicsOnce) {
  Stage(R"(<suspect id="gunman" properties="aggressiveness = 1; weapon = e_pistol; prison = True"/>)");
  Config::instance().devConfig.game->fightHandicap = true;
  Send("re_swat");
  PlayUntil([&] { return data->suspectsInjuredInFight == 1; });
  PlayFor(60);
  EXPECT_EQ(TimesSaid(RadioLine::MED_TRANS_REQ), 1);
}

TEST_F(OnsitePlay, OnlyFromAGunIsAnybodyUnderFire) {
  for (const std::string weapon : {"e_knife", "e_pistol"}) {
    Stage("<suspect properties='aggressiveness = 1; prison = True; weapon = " + weapon + "'/>");
    Send("re_swat");
    PlayUntil([&] { return stage->notifiedUnderFire; });
    PlayFor(5);
    // The bool counts as 0 or 1: the knife must bring no such line, the pistol one. ATTACKED stays
    // at 1 through both passes, since it is said for the knife and replaced by UNDER_FIRE for the
    // pistol.
    EXPECT_EQ(TimesSaid(RadioLine::UNDER_FIRE), weapon == "e_pistol") << weapon;
    EXPECT_EQ(TimesSaid(RadioLine::ATTACKED), 1);
  }
}

TEST_F(OnsitePlay, BackUpAgainstAFireIsCalledForInRealTimeAndNotWhileItShrinks) {
  Stage(R"(<policeWork id="work" properties="workAmount = 500"/>)");
  Send("re_engine");
  PlayUntil([&] { return !stage->units.empty(); });
  TimeController::PauseGame();
  const auto callsAfter = [&](float seconds) {
    Wait(seconds);
    stage->radio.FireGrows();
    return TimesSaid(RadioLine::FIREMEN_NEED_BACKUP);
  };
  EXPECT_EQ(callsAfter(31), 1);
  EXPECT_EQ(callsAfter(20), 1);
  // 20 and 11 seconds make 31 since the last call, so a second one is due; after 20 alone it was
  // not.
  EXPECT_EQ(callsAfter(11), 2);
  Wait(31);
  stage->radio.FireShrinks();
  // Shrinking holds back calls for a while: 10 seconds after it there is still silence, though 41
  // have passed since the last call, and at 16 the third one comes.
  EXPECT_EQ(callsAfter(10), 2);
  EXPECT_EQ(callsAfter(6), 3);
}

TEST_F(OnsitePlay, ThePoliceCallNobodyForTechnicalWorkThatTheyDoThemselves) {
  Stage(R"(<techWork properties="workAmount = 60"/>)");
  Send("re_patrol");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
  EXPECT_EQ(TimesSaid(RadioLine::FIREMEN_NEED_BACKUP), 0);
}

TEST_F(OnsitePlay, ACallForHelpNamesTheSceneAsThePlayerSeesIt) {
  Stage(R"(<injured properties="hp = 60; needsHospital = True"/>)");
  scene->SetReport(SceneType::MEDICAL, "Grandma Käthe", "");
  Send("re_patrol");
  PlayUntil([&] { return TimesSaid(RadioLine::MED_REQ) == 1; });
  EXPECT_EQ(incident, "Grandma Käthe");

  // A second scene with the same description makes the name ambiguous, so reports from then on add
  // the address.
  Scene& twin = SpawnScene("<scene id='s'><policeWork properties='workAmount = 90'/></scene>");
  twin.SetReport(SceneType::POLICE, "Grandma Käthe", "");
  for (const RadioLine line : {RadioLine::ATTACKED, RadioLine::UNDER_FIRE, RadioLine::OFFICER_DOWN}) {
    stage->squads.front()->TellOnRadio(line);
    EXPECT_EQ(incident, "Grandma Käthe, " + data->location->address);
  }
}

TEST_F(OnsitePlay, FirefightersWhomAGunmanKeepsOffAGrowingFireCallForThePolice) {
  Stage(R"(<suspect id="gunman" properties="aggressiveness = 1; weapon = e_pistol; prison = True"/>
           <fireWork properties="workAmount = 900; workChange = 1"/>)");
  Config::instance().devConfig.game->fightHandicap = true;
  Send("re_engine");
  PlayUntil([&] { return TimesSaid(RadioLine::POLICE_REQ) == 1; });
  TimeController::PauseGame();
  // The request is repeated after 31 real seconds as long as the gunman is there. The growing fire
  // must not lead to a call for more firefighters, who couldn't get to it either.
  Wait(31);
  PlayFor(30);
  EXPECT_EQ(TimesSaid(RadioLine::POLICE_REQ), 2);
  EXPECT_EQ(TimesSaid(RadioLine::FIREMEN_NEED_BACKUP), 0);
}

TEST_F(OnsitePlay, ARequestIsRepeatedForWhoeverLeavesWhileAnybodyStillWaits) {
  Stage(R"(<policeWork id="work" properties="workAmount = 5000"/>
           <injured id="victim" properties="hp = 60; hpchange = 0; needsHospital = True"/>)");
  const auto first = Send("re_patrol");
  PlayUntil([&] { return TimesSaid(RadioLine::MED_REQ) == 1; });
  const std::shared_ptr<Squad> patrols[] = {first, Send("re_patrol"), Send("re_patrol")};
  PlayUntil([&] { return stage->FindSquad(*patrols[1]) && stage->FindSquad(*patrols[2]); });
  const auto leave = [&](const auto& squad) { stage->radio.UnitLeft(squad->unit); };
  // The total of 2 below covers the first request, these three notes and the departure, so only
  // one of them may have been spoken aloud.
  for (const auto& patrol : patrols) stage->radio.NotifyOnce(RadioLine::MED_REQ, patrol->unit);
  leave(patrols[0]);
  EXPECT_EQ(TimesSaid(RadioLine::MED_REQ), 2);
  // With the victim hidden nobody waits for medics any more, so the next departure must not repeat
  // the request.
  Item("victim").onsiteItem->isActive = false;
  leave(patrols[1]);
  EXPECT_EQ(TimesSaid(RadioLine::MED_REQ), 2);
}

TEST_F(OnsitePlay, ASquadThatIsOrderedAwayWaitsForItsMembersAndFollowsTheNewestOrder) {
  Stage(R"(<policeWork id="work" properties="workAmount = 5000"/>)");
  const auto patrol = Send("re_patrol");
  PlayUntilOutside(2);
  PlayFor(20);
  std::string followed;
  // Both orders append to the string, so it would show if the older one ran too or if either ran
  // before the members were back.
  stage->SquadLeave(*patrol, [&] { followed += "first"; });
  stage->SquadLeave(*patrol, [&] { followed += "second"; });
  EXPECT_EQ(stage->FindSquad(*patrol)->GetPhase(), SquadObject::Phase::WAITING_TO_LEAVE);
  PlayUntil([&] { return !patrol->unit->atOnsite; });
  EXPECT_EQ(followed, "second");
  EXPECT_TRUE(stage->teamMembers.empty() && stage->units.empty() && Item("work").WorkingMembers().empty());
}

TEST_F(OnsitePlay, MedicsKeepAwayFromAGunmanUntilThePoliceHaveBeatenHim) {
  Stage(R"(<suspect id="gunman" properties="aggressiveness = 1; weapon = e_pistol; prison = True"/>
           <medicalWork id="work" properties="workAmount = 100"/>)");
  Config::instance().devConfig.game->fightHandicap = true;
  Send("re_ambulance");
  PlayUntil([&] { return stage->onsiteFight; });
  PlayFor(60);
  EXPECT_TRUE(stage->teamMembers.empty());
  EXPECT_EQ(TimesSaid(RadioLine::POLICE_REQ), 1);
  Send("re_swat");
  PlayToEnd();
  EXPECT_EQ(data->suspectsInjuredInFight, 1);
  // No injured person was staged: the one healed is the gunman himself, after the police have
  // beaten him.
  EXPECT_EQ(data->injuredHealed, 1);
}

TEST_F(OnsitePlay, ThePoliceFightAnAttackerWhateverBlocksHimOrIsLeftToOthers) {
  // The door's 5000 units would take far longer than the fight. The gunman is dealt with because
  // he attacks, whatever blocks him.
  Stage(R"(<policeWork id="door" properties="workAmount = 5000"/>
           <suspect id="gunman" properties="aggressiveness = 1; weapon = e_pistol; prison = True; blockedBy = door"/>)");
  Send("re_swat");
  PlayUntil([&] { return Item("gunman").Done(); });
  EXPECT_EQ(data->suspectsInjuredInFight, 1);

  Stage(R"(<injured id="victim" properties="hp = 60; needsHospital = True; onlyFor = MEDIC"/>
           <suspect id="gunman" properties="aggressiveness = 1; weapon = e_pistol; prison = True"/>)");
  Send("re_ambulance");
  PlayUntil([&] { return stage->onsiteFight; });
  Send("re_swat");
  PlayToEnd();
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
}

TEST_F(OnsitePlay, OfficersFightOnBesideTheWounded) {
  Stage(R"(<suspect id="gunman" properties="aggressiveness = 1; weapon = e_pistol; prison = True"/>
           <injured properties="hpchange = -0.01; xPos = -9; yPos = 1"/>)");
  Config::instance().devConfig.game->fightHandicap = true;
  // Keeps the fight going for as long as the test needs, since beating him would end it early.
  dynamic_cast<SuspectObject&>(Item("gunman")).immortal = true;
  Send("re_swat");
  PlayUntilOutside(5);
  PlayFor(5);
  const auto allFight = [&] {
    return std::ranges::all_of(stage->teamMembers, [](auto* one) { return one->status == OnsiteStatusType::FIGHTING; });
  };
  // Each pass watches the remaining officers for up to 5 seconds and then strikes down the first,
  // so the check runs with fewer and fewer of them until none is left. The wait breaks off as soon
  // as somebody stops fighting.
  for (; !stage->teamMembers.empty(); stage->teamMembers.front()->TakeDamage(100, DamageType::DEBUG_PUNISHMENT)) {
    const float end = TimeController::TimeSinceDutyStart() + 5;
    PlayUntil([&] { return !allFight() || TimeController::TimeSinceDutyStart() > end; });
    EXPECT_TRUE(allFight()) << stage->teamMembers.size();
  }
}

TEST_F(OnsitePlay, AnAttackMakesTheOthersThinkAgainNotTheAttacker) {
  Stage(R"(<suspect id="boss"/><suspect id="coward"/>)");
  Send("re_patrol");
  PlayUntilOutside(2);
  auto &boss = dynamic_cast<SuspectObject&>(Item("boss")), &coward = dynamic_cast<SuspectObject&>(Item("coward"));
  for (SuspectObject* suspect : {&boss, &coward}) {
    // Both make up their minds at full aggressiveness and are then set to 0, so whoever decides
    // again gives up. When one attacks, the other must do so; the boss still fighting shows that
    // the attacker himself doesn't.
    suspect->suspect.aggressiveness = 1;
    suspect->CalculateFightChance();
    suspect->suspect.aggressiveness = 0;
  }
  PlayUntil([&] { return stage->notifiedUnderFire; });
  EXPECT_TRUE(boss.IsFighting());
  EXPECT_THAT(data->aarMessages, Contains("- " + boss.Details()->fullName + " started a fight."));
  EXPECT_THAT(data->aarMessages, Contains("- " + coward.Details()->fullName + " gave up."));
}

TEST_F(OnsitePlay, WhoIsToldToWaitElsewhereIsThereBeforeACrewComesAndThenWalks) {
  Stage(R"(<injured id="lady" properties="hp = 60; xPos = 1; yPos = 2"/>
           <suspect id="boy" properties="reprimandWork = 0; xPos = 1; yPos = 3"/>)");
  const auto told = [&](const char* id, float x) {
    Item(id).onsiteItem->xPos = x;
    PlayFor(1);
    return Item(id).Position().x;
  };
  EXPECT_EQ(told("lady", -4), -4);
  EXPECT_EQ(told("boy", -4), -4);
  Send("re_ambulance");
  PlayUntil([&] { return !stage->units.empty(); });
  // With a crew on the site the injured woman stays at -4 although her place has changed. The boy
  // walks: after a second he is between -4 and 3, and he arrives within the next ten.
  EXPECT_EQ(told("lady", 3), -4);
  EXPECT_THAT(told("boy", 3), testing::AllOf(testing::Gt(-4), testing::Lt(3)));
  PlayFor(10);
  EXPECT_EQ(Item("boy").Position().x, 3);
}

TEST_F(OnsitePlay, WhoIsRescuedIsTreatedWhereTheRescueHasBroughtHim) {
  Stage(R"(<policeWork id="rescue" properties="workAmount = 10" actionOnEnd="swimmer.xPos = 1"/>
           <injured id="swimmer" properties="hp = 60; xPos = 6; yPos = 2; blockedBy = rescue"/>)");
  Send("re_patrol");
  PlayUntil([&] { return Item("rescue").Done(); });
  // A tenth of a second is too short to walk from 6 to 1, so the rescue must move him at once even
  // with a crew present.
  PlayFor(0.1f);
  EXPECT_EQ(Item("swimmer").Position().x, 1);
}

TEST_F(OnsitePlay, WhoGivesUpIsReportedWhereACrewSeesIt) {
  Stage(R"(<suspect id="home" properties="aggressiveness = 1; weapon = e_fist; faction = home"/>
           <suspect id="away" properties="aggressiveness = 1; weapon = e_fist; faction = away"/>)");
  auto &home = dynamic_cast<SuspectObject&>(Item("home")), &away = dynamic_cast<SuspectObject&>(Item("away"));
  // Has a side effect: it makes the suspect decide again without any aggression, then returns the
  // matcher for his line. EXPECT_THAT builds the matcher before it reads the messages, so the
  // report would already be there.
  const auto beat = [&](SuspectObject& suspect) {
    suspect.suspect.aggressiveness = 0;
    suspect.CalculateFightChance();
    EXPECT_FALSE(suspect.IsFighting());
    return Contains("- " + suspect.Details()->fullName + " gave up.");
  };
  // Different factions fight each other with no crew about, so the first surrender has no witness
  // and must stay out of the report.
  PlayUntil([&] { return home.IsFighting() && away.IsFighting(); });
  EXPECT_THAT(data->aarMessages, testing::Not(beat(home)));
  Send("re_patrol");
  PlayUntil([&] { return !stage->units.empty(); });
  EXPECT_THAT(data->aarMessages, beat(away));
}

TEST_F(OnsitePlay, WhoIsHurtAmongRivalsIsReportedOnlyWhereACrewSeesIt) {
  Stage(R"(<suspect id="early" properties="willRun = NEVER"/><suspect id="late" properties="willRun = NEVER"/>)");
  // Like the matcher in the test above, this changes the game first and returns the line to look
  // for. Neither suspect may run, so both are still there to be hurt.
  const auto hurt = [&](const char* id) {
    auto& suspect = dynamic_cast<SuspectObject&>(Item(id));
    suspect.TakeDamage(90, DamageType::FIGHT, nullptr);
    return "- " + suspect.Details()->fullName + " was injured in the fight.";
  };
  EXPECT_THAT(data->aarMessages, testing::Not(Contains(hurt("early"))));
  Send("re_patrol");
  PlayUntil([&] { return !stage->units.empty(); });
  EXPECT_THAT(data->aarMessages, Contains(hurt("late")));
}

TEST_F(OnsitePlay, SuspectsFleeWhenThePoliceAreWipedOut) {
  Stage(
      R"(<suspect id="runner" properties="prison = True"/><suspect id="stays" properties="prison = True; willRun = NEVER"/>)");
  const auto patrol = Send("re_patrol");
  PlayUntilOutside(2);
  stage->DealDamageToAllMembersOnSite(100);
  EXPECT_TRUE(patrol->IsKilled);
  EXPECT_TRUE(stage->squads.empty());
  // Only the runner escapes; the other is kept by willRun. He turns up as the first item of a new
  // scene in the same incident and is no longer shown in the old one.
  EXPECT_EQ(data->suspectsEscaped, 1);
  const Scene* flight = scene->incident->FindScene("rep_run_away");
  ASSERT_TRUE(flight);
  EXPECT_EQ(flight->onsite->onsiteItems.at(0)->onsiteItem->id, "runner");
  EXPECT_EQ(flight->incidentScene->presetDescription, LXManager::Get("incident.generic_scenes.description"));
  EXPECT_FALSE(Item("runner").IsShown());
  PlayFor(5);
  // The two dead are the officers of the patrol, who are counted a little after the squad itself
  // is gone.
  EXPECT_EQ(data->injuredDeathsAtOnsite, 2);
}

TEST_F(OnsitePlay, ABombHurtsThoseNearItAndABurningSceneKillsTheHelpless) {
  Stage(R"(<defusalBombWork id="bomb" properties="workAmount = 100; xPos = 0; yPos = 0"/>
           <suspect id="near" properties="xPos = 0.5; yPos = 0"/><injured id="far" properties="xPos = 7; yPos = 0"/>)");
  // The suspect 0.5 away is hurt and lives on as a new item with the suffix _injured, while the
  // person 7 away keeps all 100 points.
  scene->Bomb(80, 4, "bomb");
  EXPECT_EQ(Item("far").person->hp, 100);
  EXPECT_TRUE(Item("near_injured").Active());
  data->Burn();
  EXPECT_EQ(data->injuredDeathsAtOnsite, 1);
  for (const char* line : {"died on site", "died in the fire"})
    EXPECT_THAT(data->aarMessages, Contains(testing::HasSubstr(line)));
}

TEST_F(OnsitePlay, WhoIsAboutToLeaveWhenSomebodyIsFoundHurtWaitsForOthersAndMedicsTreatHim) {
  const std::string place = R"(<policeWork id="work" properties="workAmount = 9000"/>
                               <medicalWork id="bandages" properties="workAmount = 9000"/>
                               <injured id="victim" properties="hp = 80; isActive = False"/>)";
  const auto leaveAndFindHim = [&](const char* reinforcement) {
    Stage(place);
    const auto squad = Send(reinforcement);
    PlayUntilOutside(2);
    PlayFor(10);
    // The order to leave and the discovery fall into the same frame, so the squad is still on the
    // site when the victim appears.
    stage->SquadLeave(*squad, [] {});
    Item("victim").onsiteItem->isActive = true;
    PlayFor(100);
    return squad;
  };
  const auto patrol = leaveAndFindHim("re_patrol");
  // Even after 100 seconds the patrol is still waiting to go, because nobody else could stay with
  // the victim. It drives off once an ambulance has been sent.
  EXPECT_TRUE(stage->FindSquad(*patrol)->WantsToLeave());
  Send("re_ambulance");
  PlayUntil([&] { return !patrol->unit->atOnsite; });

  leaveAndFindHim("re_ambulance");
  // Medics under the same order treat the victim themselves instead of waiting for others.
  PlayUntil([&] { return Item("victim").Done(); });
}

}  // namespace
}  // namespace corvantis
