/*
 * Holds a scenario event's queue until time has passed or a predicate changes, or stops the event.
 */
#include "scenarios/actions/waitactions.h"

#include "core/update/waitbygameplaytime.h"
#include "scenarios/events/scenarioevent.h"

namespace corvantis {

engine::Routine WaitForSecondEventAction::Execute() {
  if (actionOnStart) actionOnStart();
  co_await WaitByGameplayTime(timeToWait_);
  if (actionOnEnd) actionOnEnd();
}

// The predicate is tested before the first wait, so a condition already met costs no frame.
engine::Routine WaitUntilEventAction::Execute() {
  while (!predicate_()) co_await engine::NextFrame();
  if (actionOnEnd_) actionOnEnd_();
}

engine::Routine WaitWhileEventAction::Execute() {
  while (predicate_()) co_await engine::NextFrame();
}

engine::Routine StopScenarioEventAction::Execute() {
  event_.StopScenarioEvent();
  co_return;
}

}  // namespace corvantis
