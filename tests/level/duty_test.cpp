/*
 * Checks the functions that keep a level's money, reputation, career points and stage. They work
 * on the running level without being handed one, so the fixture starts a game first and the tests
 * read the results from the level or from events. Sums over past duties combine the archived
 * statistics with the active ones. The last test runs without a game and pins down the fallbacks.
 */
#include "level/duty.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "level/economy/account.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "support/centre.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using namespace LevelDataHelper;
using testing::Contains;
using testing::ElementsAre;

class DutyTest : public testing::Test, public engine::Subscriber {
 protected:
  RunningLevel game;
  LevelData& level = game.Level();
};

TEST_F(DutyTest, Money) {
  std::vector<int> balances;
  MoneyUpdated.Add(this, [&](int balance) { balances.push_back(balance); });
  SubtractMoney(60'000);
  GiveTicket(200);
  AddMoneyReward(1000);
  EXPECT_THAT(balances, ElementsAre(-10'000, -9800, -8800));
  EXPECT_EQ(GetCurrentSpending(), 60'000);
  EXPECT_EQ(GetIncomes(), 8000) << "the reward once more, but not the ticket";
  level.activeStatistics->overtimePenalty = 50;
  // 8000 of income plus the ticket of 200 minus the overtime penalty of 50. The 60,000 spent is
  // not part of it.
  EXPECT_EQ(GetTotalProfit(), 8150);
}

TEST_F(DutyTest, CareerPointsOfADuty) {
  for (const auto& [collected, points] : {std::pair{49, 0}, {50, 1}, {70, 2}, {90, 3}, {100, 3}, {125, 3}}) {
    level.dutiesStatistics.push_back(std::make_shared<Statistics>(
        Statistics{.maxReputationToGet = 100, .collectedPositivelyReputation = collected}));
    // The maximum is 100, so the collected figure is also the percentage, and asking for one duty
    // reads the entry just added.
    EXPECT_EQ(GetCareerPointsOfLastDuties(1), points) << collected;
  }
  // 0 + 1 + 2 + 3 + 3 + 3 = 12.
  EXPECT_EQ(GetCareerPointsOfLastDuties(6), 12);
  EXPECT_EQ(GetCareerPointsFromEfficincy(101), 0) << "the table itself ends at 100";
  // The round that adds points has to come first: it leaves 3, also after closing the summary
  // twice, and the stopped round must not change that.
  for (const bool isStopped : {false, true}) {
    game.Game().stopAddingCarrerPointsOnSumary = isStopped;
    game.Game().StartDuty();
    SolveIncidents(1);
    game.Game().EndDuty(false);
    for (int i = 0; i < 2; ++i) game.Game().CloseSummary();
    EXPECT_EQ(level.careerPoints, 3);
  }
}

TEST_F(DutyTest, SumsOfTheLastDuties) {
  // Powers of two make each sum tell which duties are in it.
  for (const float opinion : {1, 2, 4, 8, 16})
    level.dutiesStatistics.push_back(std::make_shared<Statistics>(Statistics{.opinion = opinion}));
  level.dutyNumber = 5;
  AddReputation(32, ReputationInfo::Reason::debug);
  // The active duty comes on top of the two requested: 8 + 16 + 32 = 56. Asking for more duties
  // than exist takes the five there are, and -1 leaves just the active one.
  EXPECT_EQ(GetStatsFromLastDuties(2, true).opinion, 56);
  EXPECT_EQ(GetStatsFromLastDuties(10, false).opinion, 31);
  EXPECT_EQ(GetStatsFromLastDuties(-1, true).opinion, 32);
  EXPECT_EQ(GetTotalReputation(), 63);
  level.dutiesStatistics.push_back(level.activeStatistics);
  EXPECT_EQ(GetGlobalStats().opinion, 63) << "archived and still active, it counts once";
}

TEST_F(DutyTest, OnePromotionAtATime) {
  Promote();
  // This call has no effect, because readyToPromotion is still set from the first one.
  Promote();
  EXPECT_EQ(GetStage(), 2);
  level.readyToPromotion = false;
  Promote();
  EXPECT_EQ(GetStage(), 3);
}

TEST(Duty, WithoutAGame) {
  const LogRecord log;
  engine::Subscriber listener;
  std::vector<std::string> heard;
  ReputationChanged.Add(&listener, [&](float) { heard.push_back("amount"); });
  ReputationChanged2.Add(&listener, [&](const ReputationInfo& info) { heard.push_back(info.sceneTitle); });
  AddReputation(2, ReputationInfo::Reason::finishScene, "Fire");
  // ReputationChanged2 fires first although its listener was added second, and both fire even
  // without statistics to write to.
  EXPECT_THAT(heard, ElementsAre("Fire", "amount"));
  EXPECT_THAT(log.lines, Contains("Active statistics are null"));
  EXPECT_EQ(DutyNumber(), -1);
  EXPECT_EQ(GetStage(), 1);
  EXPECT_EQ(GameModeString(), "unknown");
  EXPECT_FALSE(GetProgressData().newSquadUnlocked);
  EXPECT_THROW(AddMoney(1), std::logic_error);
}

}  // namespace
}  // namespace corvantis
