#pragma once

namespace corvantis {

// Spreads the calls of a duty evenly over its time.
class CallSchedule {
 public:
  void SetUpNextDuty(int calls);
  void CallStarted(bool planned);
  // Game seconds; 0 or less: now.
  float TimeUntilDue() const;

  // So long from now no call rings for a while: there is something to see that nobody should talk over.
  void KeepQuiet(float secondsUntil, float seconds);
  float QuietTimeLeft() const;

 private:
  int callsToRun_ = 0;
  float lastCallStart_ = 0, preferredTime_ = 0;
  float quietFrom_ = 0, quietUntil_ = 0;
};

}  // namespace corvantis
