// How a duty ends. Screens, story modules and achievements rely on the order of the steps. One that fails is logged and
// the rest go on, or the player would be left with neither a summary nor a next duty.
#include "calendar/timecontroller.h"
#include "catalogue/assets/audiolibrary.h"
#include "content/calls/allcallsonce.h"
#include "content/incidents/incidenttype.h"
#include "duty/dutyresult.h"
#include "engine/base/guarded.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/map/incident.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/economy/hospital.h"
#include "level/economy/shops.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/objectives.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "level/story.h"
#include "scenarios/dutystory.h"
#include "staff/squad.h"
#include "story/objectives/genericobjective.h"
#include "units/command/squadspawner.h"

namespace corvantis {
namespace {

using engine::Guarded;

// Incidents whose end scripts bring new ones for ever must not hold the game.
constexpr int MOST_FINISHING_ROUNDS = 11;

void RestSquads(const LevelData& level) {
  for (const auto& squad : level.squads) {
    squad->ClearInjuredDead();
    if (squad->Type() == ObjectType::FIRE) squad->SetStartingWater();
  }
}

// Judges a copy of the list: scripts of objectives may add new ones, which wait for the next duty.
void JudgeObjectives(std::vector<std::shared_ptr<GenericObjective>> objectives) {
  using enum ObjectiveCompletionState;
  for (auto objective = objectives.rbegin(); objective != objectives.rend(); ++objective)
    if (const auto state = (*objective)->completionState; state == IN_PROGRESS || state == WILL_FINISH_WITH_SUCCESS)
      (*objective)->CheckSuccess();
  LevelDataHelper::UpdateObjectives();
}

void OrderCalls(LevelData& level) {
  level.GetCallGenerator().AddNotUsedCallsFromLastDuty();
  level.GetCallGenerator().OrderCalls();
}

void PrepareNextDuty(LevelData& level) {
  level.activeStatistics = std::make_shared<Statistics>();
  level.isNight = LevelDataHelper::NightWanted(level.dutyNumber, !level.isNight);
}

}  // namespace

void GameManager::EndDuty(bool isGameOver, std::string_view gameOverReasonKey) {
  if (std::exchange(isEnding_, true)) return;  // a script that runs meanwhile may ask for it again
  StopDuty();
  SettleDuty(isGameOver, gameOverReasonKey);
  isEnding_ = false;
}

// From NextDuty on, dutyNumber is that of the coming duty.
void GameManager::StopDuty() {
  DutyEnding();
  LevelDataHelper::NextDuty();
  gameMode = GameMode::MANAGEMENT;
  TimeController::SetDeploymentTimeSpeed();
  engine::Log(engine::Format("Duty {0} ended", levelData->dutyNumber));
  StopRoutine(changingWeather_);
  if (incidentSpawner) incidentSpawner->StopGenerating();
  if (squadSpawner) Guarded([&] { squadSpawner->EndDuty(); });
  Guarded([&] { RestSquads(*levelData); });
  Guarded([&] { ClearMap(); });
  Guarded([&] { OrderCalls(*levelData); });
}

// Incidents that are still on the map count for nothing.
void GameManager::ClearMap() {
  for (const auto& incident : std::vector(incidentList)) incident->LeaveMap();
}

void GameManager::SettleDuty(bool isGameOver, std::string_view gameOverReasonKey) {
  LevelData& level = *levelData;
  DutyResult result;
  Guarded([] { LevelDataHelper::ActiveStatistics().SaveActiveReputationState(); });
  Guarded([] { LevelDataHelper::SettleDuty(); });
  level.dutiesStatistics.push_back(level.activeStatistics);
  Guarded([&] { JudgeObjectives(level.allObjectives); });
  DutyEndedForSM();
  DutyEnded();
  Guarded([&] { level.progressData->UnlockBasedOnDutyNumber(); });
  level.weatherData = nullptr;  // stories are chosen by the next duty's weather, not by this one's
  Guarded([&] { story->ChooseNextModules(); });
  Guarded([] { LevelDataHelper::PopulateShops(); });
  Guarded([&] { result = JudgeDuty(level, isGameOver, gameOverReasonKey); });
  awaitsManagement_ = result.state == DutySummaryState::REGULAR;
  DutySettled(result);
  if (result.state == DutySummaryState::CONGRATS && level.campaignData.isCampaignPlay) story->films.Play("End_Game_V1");

  Guarded([] { LevelDataHelper::HealMembers(); });
  LevelDataHelper::UpdateStatistics();
  LevelDataHelper::UpdateSquadList();
  PrepareNextDuty(level);
  AudioLibrary::ClearLaiseAudio();
}

void GameManager::ForceFinishDuty(ForceFinishType finishType, bool isGameOver, std::string_view gameOverReasonKey) {
  if (!IsOnDuty() || endDutyFromCode_) return;
  endDutyFromCode_ = true;
  FinishAllIncidents(finishType);
  EndDuty(isGameOver, gameOverReasonKey);
  endDutyFromCode_ = false;
}

// Gives up what keeps the duty from ending. A scene that one service has reached never times out, and some can't be
// given up by the player: who has lost the service that is missing there would be held in the duty for ever.
void GameManager::EndOverdueDuty() {
  std::string left;
  for (const auto& incident : incidentList) left += " " + incident->incidentInstance->type->id;
  engine::LogWarning("The duty is overdue. Given up:" + left);
  endDutyFromCode_ = true;
  FinishAllIncidents(ForceFinishType::IGNORE_ALL);
  EndDuty(LevelDataHelper::ActiveStatistics().opinion <= 0);
  endDutyFromCode_ = false;
}

void GameManager::FinishAllIncidents(ForceFinishType finishType) {
  for (int round = 0; round < MOST_FINISHING_ROUNDS && !incidentList.empty(); ++round)
    for (const auto& incident : std::vector(incidentList)) Guarded([&] { incident->AutoSolve(finishType); });
  if (!incidentList.empty()) engine::LogError("GameManager Incident is not solving");
}

}  // namespace corvantis
