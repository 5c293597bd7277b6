#include "scenarios/actions/ieventaction.h"

#include "core/update/waitbygameplaytime.h"

namespace corvantis {

ActionDelay ActionDelay::Until(std::function<bool()> condition) {
  ActionDelay delay;
  delay.condition_ = std::move(condition);
  return delay;
}

engine::Routine ActionDelay::Wait() const {
  if (condition_)
    co_await engine::Until(condition_);
  else
    co_await WaitByGameplayTime(seconds_);
}

}  // namespace corvantis
