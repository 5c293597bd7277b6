#include "duty/dutyresult.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "core/text/lxmanager.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/progressdata.h"
#include "level/saves/gamesaves.h"
#include "level/stats/achievementsgranter.h"
#include "level/stats/statistics.h"
#include "scenarios/dutystory.h"
#include "scenarios/scenariodata.h"
#include "story/campaign.h"
#include "story/objectives/genericobjective.h"
#include "story/scenariosprogress.h"
#include "story/storymodule.h"

namespace corvantis {
namespace {

using enum DutySummaryState;

std::string Description(std::string_view key) { return LXManager::Get("text.descriptions." + std::string(key)); }

std::string MissionFailReason(const std::string& missionId) {
  const GameManager* game = GameManager::instance;
  const bool lostPresident = missionId == "mission_finalchase" && game && game->story->finalChase.IsPresidentDead();
  return Description((lostPresident ? "mission_final_rescue" : missionId) + "_fail");
}

std::string FailReason(const StoryModule& module) {
  for (const auto& objective : module.objectives)
    if (objective->completionState == ObjectiveCompletionState::FAILED) return MissionFailReason(objective->id);
  return {};
}

void Win(DutyResult& result, const LevelData& level) {
  result.state = CONGRATS;
  if (level.campaignData.isCampaignPlay)
    GameSaves::SaveGlobalProgress({.maxUnlockedCareerStage = CareerStage::PRINCIPAL});
}

// Later modules override the state of earlier ones; the first reason stays.
DutyResult JudgeStory(const LevelData& level) {
  DutyResult result;
  for (const auto& module : level.storyModulesList) {
    if (module->priority == Priority::MAIN && module->completionState == CompletionState::FAILED) {
      result.state = GAMEOVER;
      if (result.reason.empty()) result.reason = FailReason(*module);
    }
    if (module->terminal && module->completionState == CompletionState::COMPLETED) Win(result, level);
  }
  return result;
}

void AwardMedal(const LevelData& level) {
  if (level.scenarioId.empty()) return;
  const auto stored = GameSaves::LoadScenarioProgress();
  ScenariosProgress progress = stored ? *stored : ScenariosProgress();
  progress.Award(level.scenarioId, level.scenarioDifficulty);
  GameSaves::SaveScenarioProgress(progress);
  if (level.scenarioDifficulty >= Dificulty::HARD) AchievementsGranter::GrantScenarioAchievement(level.scenarioId);
}

}  // namespace

DutyResult JudgeDuty(const LevelData& level, bool isGameOver, std::string_view gameOverReasonKey) {
  const GameConfig& config = *Config::instance().devConfig.game;
  const bool isCampaign = level.campaignData.isCampaignPlay;
  DutyResult result = JudgeStory(level);
  if (isGameOver) {
    result.state = GAMEOVER;
    if (!gameOverReasonKey.empty()) result.reason = Description(gameOverReasonKey);
    if (result.reason.empty())
      result.reason = LXManager::GetFormat("text.descriptions.GameOver Reason", level.activeStatistics->opinion);
  }
  if (config.noGameOver && result.state == GAMEOVER) result.state = REGULAR;
  if (isCampaign && level.dutyNumber > LAST_CAMPAIGN_DUTY) Win(result, level);
  if (config.finishGameAfterDuty) result.state = CONGRATS;

  if (result.state == CONGRATS && isCampaign) {
    result.reason = LXManager::Get("text.descriptions.reason_Canvas");
    AchievementsGranter::GrantAchivHonor();
  } else if (result.state == CONGRATS && level.isScenario) {
    result.reason =
        LXManager::GetFormat("text.descriptions.ScenarioCongrats", ScenarioData::TitleScenario(level.scenarioId));
    if (const std::string end = Description(level.scenarioId + ".end"); !end.empty()) result.reason += "\n\n" + end;
    AwardMedal(level);
  }
  if (result.state == CONGRATS) GameSaves::MarkAsWon(level.startDateTs);
  return result;
}

}  // namespace corvantis
