// What free play goes on with once the first year is over.
#include <gmock/gmock.h>

#include "catalogue/mailtype.h"
#include "city/cityarea.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/text/currencycharacters.h"
#include "game/gamemanager.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/saves/gamesaves.h"
#include "level/stats/statistics.h"
#include "level/story.h"
#include "level/weatherforecast.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "support/startedgame.h"
#include "ui/summary/figures.h"

namespace corvantis {
namespace {

// The member program is built before the constructor's body runs, so the game is there when the
// contract is activated, which runs beside the other stories.
struct SecondYear : testing::Test {
  SecondYear() {
    Config::instance().devConfig.storyModulesConfig->freegame.ChanceFor1SM = 0;
    LevelDataHelper::ActivateStoryModule("sm_contract");
  }

  // The letters that it leaves.
  std::vector<std::string> PlayDuty(const std::function<void()>& meanwhile = [] {}) {
    // A duty starts from management, and two frames let it get going before meanwhile changes its
    // figures. Whatever meanwhile sets is in place when the duty is ended and judged. The letters
    // are those queued right after that.
    Game().StartInManagementDeployment(false);
    Game().StartDuty();
    program.Frames(2);
    meanwhile();
    Game().ForceFinishDuty(ForceFinishType::SOLVE_ALL, false, "");
    std::vector<std::string> letters;
    for (const auto& queued : Game().levelData->mailBox.MailsToSend()) letters.push_back(queued.mail->id);
    return letters;
  }
  // Puts the last save in place of the running level. Writing has to be finished before the path
  // is asked for. A module fetched earlier belongs to the former level, so fetch it anew with
  // Module().
  void Reload() {
    Game().StartInManagementDeployment(false);
    GameSaves::FinishWriting();
    LoadSave(GameSaves::GetLastSavePath().value(), false);
    program.EnterGame();
  }
  // Gives what follows kind in the id: "storm" for sm_week_storm. Modules with weather of their
  // own, such as sm_week_storm_gale, share the prefix and are passed over, or they could be taken
  // for the week itself.
  std::string RunningModule(std::string_view kind) const {
    for (const auto& module : Game().levelData->storyModulesList)
      if (module->IsInProgress() && module->id.starts_with(kind) && module->weatherSpecification.empty())
        return module->id.substr(kind.size());
    return "none";
  }
  // The id has to be one from the list, because the found entry is dereferenced at once.
  StoryModule& Module(std::string_view id) const {
    return **std::ranges::find(Game().levelData->storyModulesList, id, &StoryModule::id);
  }
  const Statistics& LastDuty() const { return *Game().levelData->dutiesStatistics.back(); }

  static GameManager& Game() { return *GameManager::instance; }

  StartedGame program{"neubrandenburg", Screens::NONE};
};

TEST_F(SecondYear, EachWeekEndsWithALetterAndTheLastIsFollowedByTheFirst) {
  LevelDataHelper::ActivateStoryModule("sm_week_storm");
  for (const std::string week : {"storm", "arson", "strike", "tour", "dark"}) {
    std::vector<std::string> letters;
    for (int duty = 0; duty < 7; ++duty) {
      EXPECT_EQ(RunningModule("sm_week_"), week);
      letters = PlayDuty();
    }
    // By now letters holds those of the seventh duty. Either outcome will do, since the test
    // doesn't steer the week's goal. RunningModule already names the next week, so after storm the
    // letter mail_week_arson is expected.
    EXPECT_THAT(letters,
                testing::Contains(testing::AnyOf("mail_week_" + week + "_won", "mail_week_" + week + "_lost")));
    EXPECT_THAT(letters,
                testing::IsSupersetOf({std::string("mail_contract_kept"), "mail_week_" + RunningModule("sm_week_")}));
  }
  EXPECT_EQ(RunningModule("sm_week_"), "storm");
  EXPECT_THAT(program.errors, testing::IsEmpty());
}

TEST_F(SecondYear, WhatIsSavedForAProjectIsTakenOnceAndTheNextOneWaits) {
  LevelDataHelper::ActivateStoryModule("sm_project_depot");
  // The price is ten times the base income on a finished duty's bill, so one is played first: an
  // income of 20,000 would make it 200,000.
  PlayDuty();
  EXPECT_EQ(RunningModule("sm_project_"), "depot");
  const int price = 10 * LastDuty().bill.baseIncome;
  EXPECT_EQ(Module("sm_project_depot").objectives[0]->targetValue, price);
  LevelDataHelper::ActivateStoryModule("sm_rush_evening");
  // With exactly the price in the account, the duty's income less its costs is all that remains:
  // price + income - costs - price.
  Game().levelData->money = price;
  EXPECT_THAT(PlayDuty(), testing::Contains("mail_project_depot_paid"));
  EXPECT_EQ(Game().levelData->money, LastDuty().bill.Income() - LastDuty().bill.Costs());
  EXPECT_FALSE(Module("sm_rush_evening").IsInProgress()) << "the young people were there before the letter, too";

  const std::vector<Figure> figures = FiguresOfDuty(LastDuty());
  const auto amountOf = [&](const std::string& row) { return std::ranges::find(figures, row, &Figure::key)->value; };
  // The payment has a row of its own with a minus and must not lower the rewards.
  EXPECT_EQ(amountOf("MoneyTaken"), "-" + CurrencyCharacters::GetFormattedAmount(price));
  EXPECT_EQ(amountOf("Rewards"), CurrencyCharacters::GetFormattedAmount(0));
  EXPECT_GE(LevelDataHelper::GetGlobalStats().spentMoney, price);
  for (int duty = 0; duty < 14; ++duty) {
    EXPECT_EQ(RunningModule("sm_project_"), "depot_quiet");
    PlayDuty();
  }
  EXPECT_EQ(RunningModule("sm_project_"), "junction");
}

// The account is that at the duty's end. The bonuses of the last duty aren't known after loading.
TEST_F(SecondYear, ABrokenContractTakesThreeDutiesPayOrWhatThereIs) {
  const int pay = LevelDataHelper::BillOfDuty().baseIncome;
  EXPECT_THAT(Module("sm_contract").objectives[0]->Description(),
              testing::HasSubstr(CurrencyCharacters::GetFormattedAmount(3 * pay)));
  // What is taken is three duties' pay, limited by the account and not below zero: one pay in the
  // account gives one pay, -200,000 gives nothing. A bonus must not raise it, and loading must not
  // change it.
  const struct {
    int account, bonus, taken;
    bool loads = false;
  } cases[] = {{5'000'000, 0, 3 * pay},      {pay, 0, pay}, {0, 0, 0}, {-200'000, 0, 0}, {5'000'000, 60'000, 3 * pay},
               {5'000'000, 0, 3 * pay, true}};
  for (const auto& [account, bonus, taken, loads] : cases) {
    SCOPED_TRACE(account);
    if (loads) Reload();
    Module("sm_contract").objectives[0]->dutiesToComplete = 1;
    EXPECT_THAT(PlayDuty([&] {
                  // The goal allows 15, so 16 breaks the contract. Setting dutiesToComplete to 1
                  // has made this the duty at whose end it is judged.
                  LevelDataHelper::ActiveStatistics().unansweredCount = 16;
                  LevelDataHelper::AddMoneyReward(bonus);
                  const DutyBill bill = LevelDataHelper::BillOfDuty();
                  // The duty's end adds the income and takes the costs, so both are undone
                  // beforehand to arrive at account. The reward has to be added before the bill is
                  // asked for, or it would be left out of this sum.
                  Game().levelData->money = account - bill.Income() + bill.Costs();
                }),
                testing::Contains("mail_contract_broken"));
    EXPECT_EQ(LastDuty().takenMoney, taken);
    EXPECT_EQ(Game().levelData->money, account - taken);
    EXPECT_EQ(Module("sm_contract").objectives[0]->targetValue, 15) << "the next one asks for the same";
  }
}

TEST_F(SecondYear, AGoalTellsItsCountWhileTheDutyRunsAndBetweenDuties) {
  LevelDataHelper::ActivateStoryModule("sm_week_storm");
  // The description follows the last calculation, so the progress is worked out anew first.
  const auto told = [this](std::string_view module) {
    GenericObjective& objective = *Module(module).objectives[0];
    objective.CalculateProgress(true);
    return objective.Description();
  };
  ASSERT_TRUE(Module("sm_fp_mast").Activate());
  Module("sm_fp_mast").objectives[0]->dutiesToComplete = 1;
  const IncidentOutcome tree = {.typeId = "tree", .categories = {"technical"}, .opinionEffect = -1};
  EXPECT_THAT(told("sm_week_storm"), testing::Not(testing::HasSubstr("Resolved:")));
  PlayDuty([&] {
    Statistics& duty = LevelDataHelper::ActiveStatistics();
    // Clears what the duty has counted by itself so far. Then four occur, two are resolved and one
    // fails: 2 of the 3 finished are 66.6%, cut off and not rounded, and the fourth is still open.
    duty = {};
    for (int i = 0; i < 4; ++i) duty.NotifyIncidentOccurrence(tree);
    duty.NotifyIncidentResolved(tree), duty.NotifyIncidentResolved(tree), duty.NotifyIncidentFailed(tree);
    duty.unansweredCount = 1;
    EXPECT_THAT(told("sm_week_storm"), testing::EndsWith("Resolved: 2 of 3 (66.6%)")) << "one still goes on";
    EXPECT_THAT(told("sm_fp_mast"), testing::EndsWith("Resolved: 2 of 3 (66.6%), 1 in progress"));
    EXPECT_THAT(told("sm_contract"), testing::EndsWith("Without help: 1"));
  });
  // Read without a new calculation. Once the goal is judged, the open incident counts against it:
  // 2 of 4.
  EXPECT_THAT(Module("sm_fp_mast").objectives[0]->Description(), testing::EndsWith("Resolved: 2 of 4 (50.0%)"))
      << "as it was judged";
  Game().StartInManagementDeployment(false);
  EXPECT_THAT(told("sm_contract"), testing::EndsWith("Without help: 1"));
}

TEST_F(SecondYear, AGoalSaysAtOnceThatItIsReachedOrCantBeAnymore) {
  const auto begin = [this](std::string_view module) -> GenericObjective& {
    // The objective is activated here and not its module. The contract runs already and is left as
    // it is.
    GenericObjective& objective = *Module(module).objectives[0];
    if (!Module(module).IsInProgress()) objective.Activate();
    return objective;
  };
  const auto isLost = [](GenericObjective& objective) {
    objective.CalculateProgress(true);
    return objective.Description().ends_with("This goal can't be reached anymore.");
  };
  const auto isReached = [](GenericObjective& objective) {
    objective.CalculateProgress(true);
    return objective.WillBeCompleted();
  };
  GenericObjective &contract = begin("sm_contract"), &sites = begin("sm_fp_builder"), &feud = begin("sm_fp_feud");
  GenericObjective &tanker = begin("sm_fp_milk"), &bus = begin("sm_fp_snow"), &fires = begin("sm_fp_standpipe");
  const IncidentOutcome site = {.incidentId = "c_op_constr", .typeId = "c_op_constr"};
  PlayDuty([&] {
    Statistics& duty = LevelDataHelper::ActiveStatistics();
    // 15 is the last count that keeps the contract. One site resolved and one open leave that goal
    // undecided, too. The changes further down then tip all three.
    duty.unansweredCount = 15;
    duty.NotifyIncidentOccurrence(site), duty.NotifyIncidentOccurrence(site), duty.NotifyIncidentResolved(site);
    for (GenericObjective* open : {&contract, &sites, &feud}) EXPECT_FALSE(isLost(*open)) << open->id;
    for (GenericObjective* open : {&tanker, &bus, &fires}) EXPECT_FALSE(isReached(*open)) << open->id;

    duty.unansweredCount = 16;
    duty.deathMembersCount = 1;
    duty.NotifyIncidentFailed(site);
    for (GenericObjective* lost : {&contract, &sites, &feud}) EXPECT_TRUE(isLost(*lost)) << lost->id;
    for (const std::string id : {"c_op_spill", "c_op_bus"}) {
      duty.NotifyIncidentOccurrence({.incidentId = id, .typeId = id});
      duty.NotifyIncidentResolved({.incidentId = id, .typeId = id});
    }
    EXPECT_TRUE(isReached(tanker));
    EXPECT_FALSE(isReached(bus)) << "its story goes on for another duty";
  });
}

TEST_F(SecondYear, EachAnnouncedStormComesThoughAnotherStoryMadeTheWeather) {
  // Another story and a duty with it come first, so the week begins on weather that isn't its own.
  ASSERT_TRUE(Module("sm_fp_rain").Activate());
  PlayDuty();
  LevelDataHelper::ActivateStoryModule("sm_week_storm");
  std::string storms;
  for (int duty = 0; duty < 7; ++duty)
    PlayDuty([&] { storms += std::ranges::max(Game().levelData->weatherData->windSpeed) > 14 ? 'S' : '-'; });
  // One sign for each duty: the wind passes 14 in the second, fourth, sixth and seventh.
  EXPECT_EQ(storms, "-S-S-SS");
}

TEST_F(SecondYear, TheWeekOfStormsIsAsColdAsItsMonth) {
  for (const char* days : {"sm_week_storm_gale", "sm_week_storm_lull"}) {
    const auto temperature = [&](int month) {
      // Both months use the same scripted weather, so a difference has to come from the month.
      const ScriptedWeather& weather = Module(days).weatherSpecification.at(0).scriptedWeather;
      return Game().cityArea->GetNewWeather(weather, month, true)->temperature;
    };
    EXPECT_LT(std::ranges::max(temperature(2)), std::ranges::max(temperature(7)));
  }
}

}  // namespace
}  // namespace corvantis
