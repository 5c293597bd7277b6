// What free play goes on with once the first year is over.
#include <gmock/gmock.h>

#include "catalogue/mailtype.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/statistics.h"
#include "level/story.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "support/startedgame.h"

namespace corvantis {
namespace {

struct SecondYear : testing::Test {
  SecondYear() {
    Config::instance().devConfig.storyModulesConfig->freegame.ChanceFor1SM = 0;
    LevelDataHelper::ActivateStoryModule("sm_contract");
  }

  // The letters that it leaves.
  std::vector<std::string> PlayDuty() {
    game.StartInManagementDeployment(false);
    game.StartDuty();
    program.Frames(2);
    game.ForceFinishDuty(ForceFinishType::SOLVE_ALL, false, "");
    std::vector<std::string> letters;
    for (const auto& queued : game.levelData->mailBox.MailsToSend()) letters.push_back(queued.mail->id);
    return letters;
  }
  std::string RunningModule(std::string_view kind) const {
    for (const auto& module : game.levelData->storyModulesList)
      if (module->IsInProgress() && module->id.starts_with(kind) && !module->id.ends_with("_weather"))
        return module->id.substr(kind.size());
    return "none";
  }

  StartedGame program{"neubrandenburg", Screens::NONE};
  GameManager& game = *GameManager::instance;
};

TEST_F(SecondYear, EachWeekEndsWithALetterAndTheLastIsFollowedByTheFirst) {
  LevelDataHelper::ActivateStoryModule("sm_week_storm");
  for (const std::string week : {"storm", "arson", "strike", "tour", "dark"}) {
    std::vector<std::string> letters;
    for (int duty = 0; duty < 7; ++duty) {
      EXPECT_EQ(RunningModule("sm_week_"), week);
      letters = PlayDuty();
    }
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
  PlayDuty();
  EXPECT_EQ(RunningModule("sm_project_"), "depot");
  const float price = game.levelData->allObjectives.back()->targetValue;
  EXPECT_GT(price, 100'000);
  game.levelData->money = static_cast<int>(price);
  const int before = game.levelData->money;
  EXPECT_THAT(PlayDuty(), testing::Contains("mail_project_depot_paid"));
  const int earned =
      game.levelData->dutiesStatistics.back()->bill.Income() - game.levelData->dutiesStatistics.back()->bill.Costs();
  EXPECT_EQ(game.levelData->money, before + earned - static_cast<int>(price));
  for (int duty = 0; duty < 14; ++duty) {
    EXPECT_EQ(RunningModule("sm_project_"), "depot_quiet");
    PlayDuty();
  }
  EXPECT_EQ(RunningModule("sm_project_"), "junction");
}

}  // namespace
}  // namespace corvantis
