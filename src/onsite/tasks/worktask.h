#pragma once
#include "onsite/tasks/baseonsitetask.h"

namespace corvantis {

// Police, medical and technical work, a search, a bomb, or the recovery of a body.
class WorkTask final : public BaseOnsiteTask {
 public:
  using BaseOnsiteTask::BaseOnsiteTask;
  engine::Routine Execute() override;

 private:
  void Finish();
};

}  // namespace corvantis
