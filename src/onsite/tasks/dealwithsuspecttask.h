#pragma once
#include <optional>

#include "content/stage/onsiteitemtype.h"
#include "onsite/tasks/baseonsitetask.h"
#include "onsite/tasks/fighttask.h"

namespace corvantis {

class SuspectObject;

// Fights a suspect who fights; else puts him in handcuffs, fines him or reprimands him.
class DealWithSuspectTask final : public BaseOnsiteTask {
 public:
  DealWithSuspectTask(TeamMemberObject& member, SuspectObject& suspect);
  engine::Routine Execute() override;
  bool CheckExecutionConditions() override;

 private:
  void Release() override;
  engine::Routine PutInCuffs();
  engine::Routine GiveTicket();
  engine::Routine Reprimand();
  void BeginUnlessBegun(WorkType type, float amount);
  engine::Routine TalkTo(OnsiteStatusType status);
  void Credit(TeamMemberObject& member);

  SuspectObject& suspect_;
  std::optional<FightTask> fight_;
};

}  // namespace corvantis
