#include "scenarios/dutystory.h"

#include "calls/callwindow.h"
#include "duty/gamemanager.h"
#include "model/level/leveldata.h"
#include "scenarios/events/dutyevents.h"
#include "scenarios/freegame.h"

namespace corvantis {

DutyStory::DutyStory(GameManager& game) : game_(game) {
  game.DutyTimeElapsed.Add(this, &DutyStory::StopAnyCalls);
  game.DutyEnding.Add(this, &DutyStory::StopAnyCalls);
}

void DutyStory::ScheduleCalls() {
  StopAnyCalls();
  anyCalls_ = std::make_shared<AnyCallGenerator>();
  anyCalls_->StartEvent();
  anyCalls_->RunScenarioEvent();
  game_.callWindow->schedule.SetUpNextDuty(game_.levelData->GetCallCount() + anyCalls_->GetCallCount());
}

void DutyStory::StopAnyCalls() {
  if (const auto event = std::exchange(anyCalls_, nullptr)) event->StopScenarioEvent();
}

void DutyStory::ChooseNextModules() {
  if (!game_.levelData->campaignData.isCampaignPlay) Freegame::FreegameActivateStoryModules(*game_.levelData);
}

}  // namespace corvantis
