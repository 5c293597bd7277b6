#include "onsite/tasks/dealwithsuspecttask.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "level/economy/account.h"
#include "level/mails.h"
#include "mails/mails.h"
#include "onsite/onsitescene.h"
#include "onsite/people/suspectobject.h"
#include "onsite/people/teammemberobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/teammember.h"
#include "units/radio/radiomessage.h"

namespace corvantis {

DealWithSuspectTask::DealWithSuspectTask(TeamMemberObject& member, SuspectObject& suspect)
    : BaseOnsiteTask(member, suspect), suspect_(suspect) {
  if (suspect.IsFighting()) fight_.emplace(member, suspect);
}

bool DealWithSuspectTask::CheckExecutionConditions() {
  if (!suspect_.IsWorkable()) return false;
  return fight_ ? suspect_.IsFighting() : suspect_.OnsiteType() == OnsiteItemType::SUSPECT && !stage_.onsiteFight;
}

void DealWithSuspectTask::Release() {
  if (fight_) fight_->Abort();
  BaseOnsiteTask::Release();
}

engine::Routine DealWithSuspectTask::Execute() {
  if (fight_) {
    member_.status = OnsiteStatusType::FIGHTING;
    return fight_->Execute();
  }
  if (suspect_.suspect.prison) return PutInCuffs();
  return suspect_.suspect.bill > 0 ? GiveTicket() : Reprimand();
}

void DealWithSuspectTask::BeginUnlessBegun(WorkType type, float amount) {
  if (suspect_.onsiteWork && suspect_.onsiteWork->type == type) return;
  suspect_.onsiteWork.emplace(type, amount);
  suspect_.workLeft = amount;
}

void DealWithSuspectTask::Credit(TeamMemberObject& member) {
  member.member->AddExperience(suspect_.suspect.GetExperienceGain());
  suspect_.suspect.resolvedBy = member.member;
}

engine::Routine DealWithSuspectTask::PutInCuffs() {
  constexpr auto HANDCUFFING = OnsiteStatusType::HANDCUFFING;
  const float cuffingWork = Config::instance().devConfig.game->cuffsWorkAmount;
  BeginUnlessBegun(WorkType::HANDCUFF, cuffingWork);
  co_await WalkToSpot(HANDCUFFING);
  if (suspect_.WorkingMembers().front()->status != HANDCUFFING) suspect_.workLeft = cuffingWork;
  co_await WorkOff(suspect_.workLeft);
  suspect_.Arrested();
  for (TeamMemberObject* worker : suspect_.WorkingMembers())
    if (worker->status == HANDCUFFING) Credit(*worker);
  suspect_.RemoveAllWorkingMember();
  stage_.ItemsChanged();  // in chains he blocks nothing
}

// He may not take it quietly: then this task ends at its next step.
engine::Routine DealWithSuspectTask::TalkTo(OnsiteStatusType status) {
  co_await WalkToSpot(status);
  suspect_.CalculateFightChance(&member_);
  co_await engine::NextFrame();
  co_await WorkOff(suspect_.workLeft);
  Credit(member_);
}

engine::Routine DealWithSuspectTask::GiveTicket() {
  BeginUnlessBegun(WorkType::TICKET, Config::instance().devConfig.game->ticketWorkAmount);
  co_await TalkTo(OnsiteStatusType::WRITING_TICKET);
  member_.squadObject.TellOnRadio(RadioLine::BILL_GIVEN);
  suspect_.PayBill();
  LevelDataHelper::AddMail(Mails::CitizenMad(suspect_.Details()));
  suspect_.SetDone("bill given");
}

engine::Routine DealWithSuspectTask::Reprimand() {
  const float ownWork = suspect_.suspect.reprimandWork;
  BeginUnlessBegun(WorkType::REPRIMAND, ownWork < 0 ? Config::instance().devConfig.game->reprimandWorkAmount : ownWork);
  co_await TalkTo(OnsiteStatusType::REPRIMAND);
  stage_.incidentScene->AddAarFormat("aar_suspect_reprimend", suspect_.Details()->fullName);
  member_.squadObject.TellOnRadio(RadioLine::CHECKED);
  suspect_.SetDone("reprimanded");
}

}  // namespace corvantis
