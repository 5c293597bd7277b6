#pragma once
#include "onsite/tasks/baseonsitetask.h"

namespace corvantis {

// Brings a suspect in chains or a treated patient to the vehicle. If it is cut short, the person stays where the
// carrier was.
class TakeToVehicleTask final : public BaseOnsiteTask {
 public:
  using BaseOnsiteTask::BaseOnsiteTask;
  engine::Routine Execute() override;
  bool CheckExecutionConditions() override;

 private:
  void Release() override;
  bool IsSuspect() const;
  bool Seat();
  void AskForTransport();
  bool IsSquadThrough() const;
};

}  // namespace corvantis
