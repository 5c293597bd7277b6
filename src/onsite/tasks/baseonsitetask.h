#pragma once
#include "engine/base/math.h"
#include "onsite/people/onsitestatustype.h"
#include "units/tasks/itask.h"

namespace corvantis {

class OnsiteItemObject;
class OnsiteScene;
class TeamMemberObject;

// What a member does with the item that he has claimed. However it ends, he lets go of the item and looks for new work.
class BaseOnsiteTask : public ITask {
 public:
  BaseOnsiteTask(TeamMemberObject& member, OnsiteItemObject& item);

  // All work rests during a fight.
  bool CheckExecutionConditions() override;
  void TaskEnded() final { Release(); }
  void Abort() final { Release(); }

  float ComputedPriority = 0;  // of the item for him when he took it on

 protected:
  virtual void Release();
  // To his place at the item, where he takes on that status.
  engine::Routine WalkToSpot(OnsiteStatusType status);
  // What he gets done in this frame.
  float WorkOfThisFrame() const;
  // Wears it down to nothing, and shows that on the item's bar.
  engine::Routine WorkOff(float& workLeft);
  // In the duty's statistics.
  void CountSolved() const;

  TeamMemberObject& member_;
  OnsiteItemObject& item_;
  OnsiteScene& stage_;
  float experience_ = 0;  // he gains it if the item is done by the time he lets go, whoever has finished it
};

}  // namespace corvantis
