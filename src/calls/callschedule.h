#pragma once

namespace corvantis {

// Spreads the calls of a duty evenly over its time.
class CallSchedule {
 public:
  void SetUpNextDuty(int calls);
  void CallStarted(bool planned);
  // Game seconds; 0 or less: now.
  float TimeUntilDue() const;

 private:
  int callsToRun_ = 0;
  float lastCallStart_ = 0, preferredTime_ = 0;
};

}  // namespace corvantis
