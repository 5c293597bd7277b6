#include "calls/callschedule.h"

#include <algorithm>

#include "calendar/timecontroller.h"

namespace corvantis {

void CallSchedule::SetUpNextDuty(int calls) {
  callsToRun_ = calls;
  lastCallStart_ = 0;
  CallStarted(false);
}

// Both members still tell of the call before: the time from its start to the end of the duty is shared evenly by the
// calls that were to follow it.
void CallSchedule::CallStarted(bool planned) {
  preferredTime_ = (TimeController::DutyTime() - lastCallStart_) / static_cast<float>(callsToRun_ + 1);
  lastCallStart_ = TimeController::TimeSinceDutyStart();
  if (planned) callsToRun_ = std::max(callsToRun_ - 1, 0);
}

float CallSchedule::TimeUntilDue() const {
  return lastCallStart_ + preferredTime_ - TimeController::TimeSinceDutyStart();
}

}  // namespace corvantis
