/*
 * Plays through the events that can earn an achievement and compares what is reported with what is
 * expected. The tests change the level, its duty statistics or the configuration, then call the
 * granter directly or start and end a duty. Grants come back as analytics events, which the
 * fixture turns into short names and collects until a test takes them. Because taking them empties
 * the list, each expectation covers just the time since the one before, and state that the granter
 * carries from call to call shows up as a difference between equal calls.
 */
#include "level/stats/achievementsgranter.h"

#include <gmock/gmock.h>

#include "catalogue/gear/equipmenttype.h"
#include "config/gameconfig.h"
#include "config/playerconfig.h"
#include "core/text/lxmanager.h"
#include "services/achievements/achievementsmanager.h"
#include "services/analytics/analytics.h"
#include "staff/dispatcher.h"
#include "support/logrecord.h"
#include "support/management.h"

namespace corvantis {
namespace {

using Granter = AchievementsGranter;
using Reports = std::vector<std::string>;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// Creates the manager before the granter and subscribes to the analytics in the constructor, so
// nothing that a test does goes unheard.
class Achievements : public Management {
 protected:
  Achievements() {
    world.Create("AchievementsManager").Add<AchievementsManager>();
    world.Create("AchievementsGranter").Add<Granter>();
    Analytics::LogEvent.Add(this, [this](const Analytics::Event& event) {
      EXPECT_EQ(event.category, "Achievements");
      // Cuts the prefix: a label "achiv_form" with the value 3 becomes "form+3", while an unlock
      // leaves the bare name. The category is checked here for each event of each test.
      const std::string name = event.label.substr(std::string_view("achiv_").size());
      reports_.push_back(event.action == "Unlock" ? name : name + "+" + std::to_string(event.value));
    });
  }

  // Since the last call: "lead", "meds+3".
  Reports Reported() { return std::exchange(reports_, {}); }
  // Also returns what was reported before the start and not yet taken; a test that wants the start
  // alone has to call Reported first.
  Reports AtDutyStart() {
    Game().StartDuty();
    return Reported();
  }
  Reports AtDutyEnd() {
    Game().EndDuty(false);
    return Reported();
  }
  // Looked up on each call, so that a test writes to the statistics active at that moment and not
  // to those of a duty that has ended.
  static Statistics& Duty() { return *Level().activeStatistics; }
  static std::shared_ptr<Squad> SquadWith(const char* weapon, const char* vehicle = "ve_polcar") {
    const auto squad = FullSquad(vehicle);
    for (const auto& member : squad->members) member->weapon = weapon;
    return squad;
  }

  LogRecord log;

 private:
  Reports reports_;
};

TEST_F(Achievements, ThePlatformCountsAndLogs) {
  IAchievementsPlatform& platform = AchievementsManager::instance->Platform();
  // As a constexpr it is looked up while compiling, so the id is fixed before the test runs.
  constexpr AchievementID form = AchievementsConfig::Named("achiv_form");
  platform.IncrementBy(form, 3);
  EXPECT_EQ(platform.GetAchievement(form).Progress(), 30);
  platform.IncrementBy(form, 8);
  // Three steps gave 30 percent, so eleven would be 110; the progress stops at 100, though the
  // event still reports all 8.
  EXPECT_EQ(platform.GetAchievement(form).Progress(), 100);
  Granter::GrantScenarioAchievement("sc_heat");
  Granter::GrantScenarioAchievement("sc_none");
  EXPECT_THAT(Reported(), ElementsAre("form+3", "form+8", "sc_heat"));
  EXPECT_THAT(log.lines, ElementsAre("-- Achivemement achiv_form increased by 3", testing::_,
                                     "-- Achivemement achiv_sc_heat unlocked", "no achievement for scenario: sc_none"));
  // The form, complete after its steps, and the scenario's achievement, unlocked at once.
  EXPECT_EQ(std::ranges::count(platform.GetAllAchievements(), true, &Achievement::isUnlocked), 2);
  EXPECT_THROW(platform.GetAchievement({"unknown"}), std::out_of_range);
}

// Both ways in are tried, a direct grant and the checks at the end of a duty: without a manager
// they must pass quietly.
TEST_F(Achievements, NothingIsGrantedWithoutTheManager) {
  AchievementsManager::instance->Object().Destroy();
  Frame();
  Granter::GrantAchivSmile();
  EXPECT_THAT(AtDutyEnd(), IsEmpty());
}

TEST_F(Achievements, ALargeCentre) {
  while (Level().squads.size() < 29) FullSquad("ve_polbike");
  while (Level().dispatchers.size() < 4) Level().dispatchers.push_back(Dispatcher::RandomDispatcher());
  // With 29 squads and 4 dispatchers there is nothing yet; one more of each brings both
  // achievements at the next start.
  EXPECT_THAT(AtDutyStart(), IsEmpty());
  FullSquad("ve_polbike");
  Level().dispatchers.push_back(Dispatcher::RandomDispatcher());
  EXPECT_THAT(AtDutyStart(), ElementsAre("lead", "emmerit"));
}

TEST_F(Achievements, BeginningNearHome) {
  Level().districtsData->lat = 53, Level().districtsData->lon = 13;
  PlayerConfig& player = Config::instance().playerConfig;
  player.lon = 13;
  // A degree of latitude is about 111 km, so 53.44 lies some 49 km from the city at 53 and 53.46
  // some 51 km: the limit falls between them. The last case is at the very place, but a duty has
  // already been played.
  for (const auto& [lat, duty, expected] :
       {std::tuple(53.44f, 0, Reports{"local"}), {53.46f, 0, Reports{}}, {53.f, 1, Reports{}}}) {
    player.lat = lat, Level().dutyNumber = duty;
    Game().StartInManagementDeployment(true);
    EXPECT_EQ(Reported(), expected) << lat;
  }
}

TEST_F(Achievements, TheEndOfADuty) {
  const auto member = FullSquad("ve_polcar")->members.front();
  const auto patient = NewTeamMember(MemberType::POLICEMAN);
  // Ends a duty with one incident that could have brought 100 and with one patient. Both lists are
  // set anew each time, so no call depends on what the last one left in them.
  const auto play = [&](float opinion, float hp) {
    Duty().incidentsRemovedFromMap = {{.opinionEffect = opinion, .scenes = {{.maximumOpinionEffect = 100}}}};
    Level().injuredMembers = {patient};
    patient->hp = hp;
    return AtDutyEnd();
  };
  Level().dutyNumber = 28;
  member->appearance->rank = Config::instance().devConfig.game->maxRank - 1;
  // Everything is just short of its limit: 99 of 100 points, one rank below the highest, and a
  // patient slightly above 50. The medical count is reported even when it is 0.
  EXPECT_THAT(play(99, 50.5f), ElementsAre("meds+0"));
  ++member->appearance->rank;
  Duty().incidentsStats.emplace_back().info.hospitalized.value = 3;
  // Now the opinion is complete, the rank is the highest, the patient is at 50 and three people
  // were brought to hospital, hence "meds+3".
  EXPECT_THAT(play(100, 50), ElementsAre("meritorius", "advanced", "community", "meds+3", "heart"));
  // A patient at 0 earns no heart, so the range is open at its lower end.
  EXPECT_THAT(play(0, 0), Not(Contains("heart")));
}

TEST_F(Achievements, ThreeBlamelessDutiesInAnyOrder) {
  // The duties with -2 and 5 count; the one with a death and the one with -3 don't, and they don't
  // undo the others either. The entry of 9 shows that a bad incident can't be made up for: 9 - 3
  // would still be positive.
  for (const auto& [deaths, opinion] : {std::pair(0, -2), {1, 5}, {0, 5}, {0, -3}}) {
    Duty().civiliansDeathCount = deaths;
    Duty().incidentsStats = {{.opinion = 9}, {.opinion = opinion}};
    EXPECT_THAT(AtDutyEnd(), Not(Contains("valor")));
  }
  // Nothing has been written into this duty, so it is blameless too and makes the third.
  EXPECT_THAT(AtDutyEnd(), Contains("valor"));
}

TEST_F(Achievements, OnlyAWonCampaignIsHonoured) {
  Config::instance().devConfig.game->finishGameAfterDuty = true;
  EXPECT_THAT(AtDutyEnd(), Not(Contains("honor")));
  // The game ends after the duty in both halves; the campaign alone makes the difference.
  Level().campaignData.isCampaignPlay = true;
  EXPECT_THAT(AtDutyEnd(), Contains("honor"));
}

TEST_F(Achievements, CellsOfTheCityFireCountOnceAndWithinTheirDuty) {
  const IncidentOutcome bigFire{.typeId = "rep_bigfire"};
  // Cells are merely counted here. The five are reported when the fire is resolved, and that uses
  // them up, so the second report of the same fire adds nothing.
  for (int cell = 0; cell < 5; ++cell) Granter::IncreaseBigFireExtinguishCounter();
  Granter::NotifyIncidentResolved({.typeId = "crash", .categories = {"medical", "road"}});
  Granter::NotifyIncidentResolved(bigFire);
  Granter::NotifyIncidentResolved(bigFire);
  EXPECT_THAT(Reported(), ElementsAre("driving+1", "envmerit+5"));
  Granter::IncreaseBigFireExtinguishCounter();
  // The start of a duty drops the cell counted just before, and the fire resolved afterwards finds
  // none.
  Game().StartDuty();
  Granter::NotifyIncidentResolved(bigFire);
  EXPECT_THAT(Reported(), IsEmpty());
}

TEST_F(Achievements, SuspectsWithFirearms) {
  // Its case below has the same flags as the first one with the pistol, so that isDangers is what
  // takes the reward away.
  GameContent::instance().GetEquipmentTypeById("e_shotgun")->isDangers = false;
  const std::pair<Granter::Suspect, Reports> cases[] = {
      {{"e_pistol", true, true}, {"bravery", "virtuti+1"}},
      {{"e_pistol", true, false, true}, {}},
      {{"e_pistol", false, true}, {"virtuti+1"}},
      {{"e_knife", true, true}, {}},
      {{"e_shotgun", true, true}, {}},
      {{"e_unknown", true, true}, {}},
      {{"", true, true}, {}},
  };
  for (const auto& [suspect, expected] : cases) {
    Granter::NotifySuspectResolved(suspect);
    EXPECT_EQ(Reported(), expected) << suspect.weapon;
  }
}

TEST_F(Achievements, ArrivingBeforeAndDuringAFight) {
  using enum OnsiteItemType;
  // The raw pointers stay valid because FullSquad enters its squads in the level, which goes on
  // holding them.
  const Squad *armed = SquadWith("e_pistol").get(), *withKnives = SquadWith("e_knife").get();
  const Squad *medics = SquadWith("e_pistol", "ve_medvan").get(), *halfArmed = SquadWith("e_pistol").get();
  // One unarmed member is enough for the whole squad not to count as armed: in the second scene it
  // stands where the first has the squad with knives, and "tactical" is gone.
  halfArmed->members.back()->weapon.clear();
  const std::vector four = {SUSPECT, SUSPECT_FIGHTING, INJURED, FIRE};
  const std::tuple<const Squad*, Granter::Onsite, Reports> cases[] = {
      {medics, {false, four, {armed, armed, withKnives, medics}}, {"tactical"}},
      {armed, {false, four, {armed, armed, medics, halfArmed}}, {}},
      {armed, {false, {SUSPECT, SUSPECT, SUSPECT}, {armed, armed, armed}}, {}},
      {halfArmed, {true, four, {armed, armed, armed}}, {"fast"}},
      {medics, {true, four}, {}},
      {armed, {true, {SUSPECT}}, {}},
  };
  for (const auto& [squad, scene, expected] : cases) {
    Granter::NotifySquadEnterIncident(*squad, scene);
    EXPECT_EQ(Reported(), expected) << testing::PrintToString(scene.items);
  }
}

TEST_F(Achievements, WhatAFightCost) {
  // Two are too few for heroism; the same call with 3 earns it below.
  Granter::CheckHeroism(2);
  for (const Granter::SolvedScene scene : {Granter::SolvedScene{0, 0, 1, 1}, {1, 1, 1, 1}, {1, 0, 0, 0}})
    Granter::NotifySceneResolved(scene);
  Squad squad;
  Granter::CheckMemorial(squad);
  // Two dead at different scenes are no memorial. At the same scene they are, but not while the
  // squad also has somebody injured.
  squad.deadMembers = {{.onsiteScene = 4}, {.onsiteScene = 5}};
  Granter::CheckMemorial(squad);
  squad.deadMembers[1].onsiteScene = 4;
  squad.injuredMembers.resize(1);
  Granter::CheckMemorial(squad);
  EXPECT_THAT(Reported(), IsEmpty());

  Granter::CheckHeroism(3);
  // An injured member of the team and one suspect are needed; whether the suspect went to jail or
  // was injured makes no difference, so these two calls report the same.
  Granter::NotifySceneResolved({.teamMembersInjuredInFight = 1, .suspectsTransportedToJail = 1});
  Granter::NotifySceneResolved({.teamMembersInjuredInFight = 1, .suspectsInjuredInFight = 1});
  squad.injuredMembers.clear();
  Granter::CheckMemorial(squad);
  EXPECT_THAT(Reported(), ElementsAre("heroism", "sacrefice", "sacrefice", "memorial"));
}

TEST_F(Achievements, AReportCountsOnceADutyIfThePlayerWroteSomething) {
  const std::string unnamed = LXManager::Get("text.descriptions.UnnamedCall");
  // True if saving the report gives exactly one step. Taking the reports each time keeps one call
  // from being credited to the next.
  const auto counts = [&](const Granter::CallReport& report) {
    Granter::NotifyCallReportSaved(report);
    return Reported() == Reports{"form+1"};
  };
  // The default title, the beginning of it and mere blanks are not the player's words, nor is a
  // line break as the description. These attempts don't use up the scene either: the same cat-1
  // counts below.
  for (const std::string& title : {unnamed, unnamed.substr(0, 3), std::string(" \t")})
    EXPECT_FALSE(counts({"cat", "1", true, title, "\n"})) << title;
  EXPECT_FALSE(counts({"cat", "2", false, "A cat"}));
  EXPECT_THAT(log.lines, ElementsAre("Scene cat-2 was edited and is not caller"));
  EXPECT_TRUE(counts({"cat", "1", true, "A cat"}));
  EXPECT_FALSE(counts({"cat", "1", true, "A black cat"}));
  // The title is still the default, but the description was written. The number 1 is also that of
  // the cat, so a scene is known by both parts.
  EXPECT_TRUE(counts({"dog", "1", true, unnamed, "It bites"}));
  // A new duty forgets which scenes have been counted.
  Game().StartDuty();
  EXPECT_TRUE(counts({"cat", "1", true, "A cat"}));
}

}  // namespace
}  // namespace corvantis
