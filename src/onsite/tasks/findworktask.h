#pragma once
#include "units/tasks/itask.h"

namespace corvantis {

class OnsiteItemObject;
class TeamMemberObject;

// A member claims the item that is worth most to him and queues the task for it, or else returns to his vehicle.
class FindWorkTask final : public ITask {
 public:
  explicit FindWorkTask(TeamMemberObject& member) : member_(member) {}
  engine::Routine Execute() override;

 private:
  OnsiteItemObject* GetMaxPriorityObject(bool onlyCurrentItems) const;
  void Claim(OnsiteItemObject& item);
  engine::Routine GoBackToVehicle();

  TeamMemberObject& member_;
};

}  // namespace corvantis
