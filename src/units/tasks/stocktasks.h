#pragma once
#include <functional>

#include "units/tasks/itask.h"

namespace corvantis {

class CallFunctionTask final : public ITask {
 public:
  explicit CallFunctionTask(std::function<void()> func, std::function<void()> abort = {})
      : func_(std::move(func)), abort_(std::move(abort)) {}
  engine::Routine Execute() override;
  void Abort() override;

 private:
  const std::function<void()> func_, abort_;
};

// Game seconds; outside a duty, one frame.
class WaitTask final : public ITask {
 public:
  explicit WaitTask(float waitTime) : waitTime_(waitTime) {}
  engine::Routine Execute() override;

 private:
  const float waitTime_;
};

}  // namespace corvantis
