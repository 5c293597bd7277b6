#include "game/gamemanager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "calendar/scriptedevent.h"
#include "calendar/timecontroller.h"
#include "catalogue/gear/geartype.h"
#include "config/gameconfig.h"
#include "config/webserviceconfig.h"
#include "content/calls/allcallsonce.h"
#include "core/serialization/serializer.h"
#include "duty/dutyresult.h"
#include "level/economy/account.h"
#include "level/levelevents.h"
#include "mods/customcalls.h"
#include "services/analytics/analytics.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "support/centre.h"
#include "support/eventrecord.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using enum DutySummaryState;

class GameManagerTest : public testing::Test, public EventRecord {
 protected:
  GameManagerTest() {
    manager.DutySettled.Add(this, [this](const DutyResult& settled) { result = settled; });
  }

  void StartDuty() {
    manager.StartInManagementDeployment(true);
    manager.StartDuty();
  }
  // At the speed of a duty, 5 game seconds a frame.
  void Play(int gameSeconds) {
    for (int passed = 0; passed < gameSeconds; passed += 5) running.Frame(1);
  }
  StoryModule& AddModule(Priority priority, CompletionState state) {
    StoryModule& module = *level.storyModulesList.emplace_back(std::make_shared<StoryModule>());
    module.priority = priority;
    module.completionState = state;
    return module;
  }

  RunningLevel running;
  GameManager& manager = running.Game();
  LevelData& level = running.Level();
  DutyResult result{NONE};
};

TEST_F(GameManagerTest, OrderOfADutysEnd) {
  struct Queued : ScriptedEvent {
    std::vector<std::string>* heard;
    void Run() override { heard->push_back("queued event"); }
  };
  AddSquads(3);
  StartDuty();
  SolveIncidents(2, 8);
  const auto patient = level.injuredMembers.emplace_back(NewTeamMember(MemberType::MEDIC));
  patient->hp = 95, patient->injuredOnDutyNumber = 200;  // almost healed, and no longer paid
  const auto queued = std::make_shared<Queued>();
  queued->heard = &heard, queued->DutyToHappen = 1;
  level.eventQueue = {queued};
  const int money = level.money, costs = LevelDataHelper::GetCosts();
  const auto duty = level.activeStatistics;
  Note(LevelDataHelper::DutyNumberChanged, "number");
  Note(LevelDataHelper::UpdateTeamMemberHospitalized, "hospital");
  Note(LevelDataHelper::MoneyUpdated, "money");
  Note(LevelDataHelper::GameObjectivesChanged, "objectives");
  Note(manager.DutyEnded, "ended");
  Note(manager.DutyEndedForSM, "story");
  Note(ProgressData::UnlockedVehicles, "unlocks");
  AddModule(Priority::UNKNOWN, CompletionState::UNKNOWN).freegameSpecification = {.tier = FreegameTier::PRIMARY};
  Analytics::LogEvent.Add(this, [this](const Analytics::Event& event) {
    if (event.category == "StoryModules") heard.push_back("next story");
  });
  Note(LevelDataHelper::UpdateVehicleShop, "shop");
  Note(manager.DutySettled, "summary");
  Note(LevelDataHelper::GeneralStatsListUpdate, "statistics");
  Note(LevelDataHelper::SquadListUpdate, "squads");
  manager.DutySettled.Add(this, [&](const DutyResult&) { EXPECT_EQ(level.activeStatistics, duty); });

  manager.EndDuty(false);
  EXPECT_THAT(heard, ElementsAre("number", "hospital", "money", "money", "objectives", "story", "queued event", "ended",
                                 "unlocks", "next story", "shop", "summary", "hospital", "statistics", "squads"));
  EXPECT_GT(costs, 0);
  EXPECT_EQ(level.money, money + 7000 - costs);
  EXPECT_THAT(level.dutiesStatistics, ElementsAre(duty));
  EXPECT_EQ(duty->OverallEfficiency(), 0.8f);
  EXPECT_EQ(duty->spentMoney, costs);
  EXPECT_EQ(level.activeStatistics->opinion, 0);
  EXPECT_TRUE(level.isNight);
  EXPECT_FALSE(level.weatherData);
  EXPECT_EQ(result.state, REGULAR);
}

TEST_F(GameManagerTest, DutyRunsThroughTwelveWeatherSlotsToItsEnd) {
  std::vector<int> slots;
  LevelDataHelper::WeatherTimeChanged.Add(this, [&](int slot) { slots.push_back(slot); });
  StartDuty();
  EXPECT_EQ(manager.weather, level.weatherData);
  Play(1200);
  EXPECT_TRUE(TheGame().IsOnDuty() && TheGame().IsInMidDuty());
  Play(1200);
  EXPECT_EQ(result.state, NONE);
  Play(5);
  EXPECT_EQ(TheGame().DutyNumber(), 1);
  EXPECT_EQ(TimeController::CurrentTimeSpeed(), TimeSpeeds::MANAGEMENT);
  EXPECT_EQ(result.state, GAMEOVER) << "an opinion of 0 isn't enough";
  EXPECT_THAT(result.reason, testing::HasSubstr("fell to 0"));
  EXPECT_THAT(slots, ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11));
}

TEST_F(GameManagerTest, OvertimeIsChargedOnHardLevels) {
  AddSquads(3);
  bool busy = true;
  manager.DutyWouldEnd.Add(this, [&](bool& isBusy) { isBusy = busy; });
  Note(manager.DutyTimeElapsed, "overtime");
  for (const Dificulty dificulty : {Dificulty::NORMAL, Dificulty::HARD, Dificulty::HARD}) {
    level.dificulty = dificulty;
    busy = true;
    StartDuty();
    for (const auto& squad : level.squads) squad->isInBase = false;
    Play(2400 + 300);
    const int penalty = std::lrint(LevelDataHelper::GetCostsOfSquadsInField() * 205.0 / 2400);
    EXPECT_EQ(level.activeStatistics->overtimePenalty, dificulty == Dificulty::HARD ? penalty : 0);
    const int after = level.money + LevelDataHelper::GetTotalProfit();
    busy = false;
    Play(5);
    EXPECT_EQ(level.money, after);
  }
  EXPECT_EQ(heard.size(), 3u);
}

TEST_F(GameManagerTest, StoryDecidesHowTheGameGoesOn) {
  const auto judged = [&](bool isGameOver = false) { return JudgeDuty(level, isGameOver, {}); };
  AddModule(Priority::OPTIONAL, CompletionState::FAILED);
  EXPECT_EQ(judged().state, REGULAR);

  const auto objective =
      AddModule(Priority::MAIN, CompletionState::FAILED).objectives.emplace_back(std::make_shared<GenericObjective>());
  objective->id = "notif_mission";
  objective->completionState = ObjectiveCompletionState::FAILED;
  const std::string reason = LXManager::Get("text.descriptions.notif_mission_fail");
  EXPECT_THAT(judged(), testing::FieldsAre(GAMEOVER, reason));
  EXPECT_EQ(judged(true).reason, reason);
  EXPECT_EQ(JudgeDuty(level, true, "OkPopUp").reason, "OK");
  Config::instance().devConfig.game->noGameOver = true;
  EXPECT_EQ(judged(true).state, REGULAR);

  AddModule(Priority::MAIN, CompletionState::COMPLETED).terminal = true;
  EXPECT_THAT(judged(), testing::FieldsAre(CONGRATS, reason));
  EXPECT_EQ(GameSaves::LoadGlobalProgress()->maxUnlockedCareerStage, CareerStage::MIDDLE) << "it is no campaign";
}

TEST_F(GameManagerTest, CampaignIsWonAfterItsLastDuty) {
  level.campaignData.isCampaignPlay = true;
  level.dutyNumber = 31;
  manager.StartDuty();
  manager.EndDuty(false);
  EXPECT_EQ(result.state, REGULAR);
  manager.StartDuty();
  manager.EndDuty(true);
  EXPECT_THAT(result, testing::FieldsAre(CONGRATS, LXManager::Get("text.descriptions.reason_Canvas")));
  EXPECT_EQ(GameSaves::LoadGlobalProgress()->maxUnlockedCareerStage, CareerStage::PRINCIPAL);
}

TEST_F(GameManagerTest, CallsOfANewModJoinARunningGameOnce) {
  AllCallsOnce& calls = level.GetCallGenerator();
  CustomCalls::calls["c_ufo"] = "mod";
  manager.StartInManagementDeployment(true);
  EXPECT_THAT(calls.queue, testing::Contains("c_ufo"));
  calls.RemoveCallId("c_ufo");
  manager.StartInManagementDeployment(false);
  EXPECT_THAT(calls.queue, testing::Not(testing::Contains("c_ufo")));
  CustomCalls::calls.clear();
}

TEST_F(GameManagerTest, LoadedStatisticsStayUntilTheNextDuty) {
  LevelDataHelper::SubtractMoney(10);
  manager.StartInManagementDeployment(true);
  EXPECT_EQ(LevelDataHelper::GetCurrentSpending(), 10);
  manager.StartInManagementDeployment(false);
  EXPECT_EQ(LevelDataHelper::GetCurrentSpending(), 0);
}

TEST_F(GameManagerTest, LevelBringsItsGearAndItsRulesButNoServers) {
  DevConfig& config = Config::instance().devConfig;
  DevConfig own = config;
  own.game->healAmount = 77;
  own.game->dutyTime = 600;
  own.webService->skipCache = !config.webService->skipCache;
  const auto next = std::make_shared<LevelData>();
  next->customConfig = Serializer::SaveObjectGraphToString(own);
  next->progressData->unlockedGears.emplace_back(std::make_shared<GearType>())->id = "own";
  manager.SetLevelData(next);
  EXPECT_EQ(config.game->healAmount, 77);
  EXPECT_EQ(TimeController::DutyTime(), 600);
  EXPECT_NE(config.webService->skipCache, own.webService->skipCache);
  EXPECT_THAT(GameContent::instance().GetAllGears(), testing::Contains(next->progressData->unlockedGears[0]));

  next->customConfig = "{";
  const LogRecord log;
  manager.SetLevelData(next);
  EXPECT_THAT(log.lines, testing::Contains(testing::StartsWith("error trying to load custom config")));
}

TEST_F(GameManagerTest, NothingOutlivesTheGame) {
  AddSquads(3);
  StartDuty();
  const std::weak_ptr<LevelData> left = manager.levelData;
  const std::weak_ptr<Squad> squad = level.squads[0];
  manager.Object().Destroy();
  running.Frame();
  EXPECT_TRUE(left.expired() && squad.expired());
  EXPECT_FALSE(TheGame().IsOnDuty());
}

}  // namespace
}  // namespace corvantis
