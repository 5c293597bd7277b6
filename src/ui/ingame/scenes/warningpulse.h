#pragma once

namespace corvantis {

// The pulses of a ring whose scene is about to time out: the less time is left, the faster and closer they come.
class WarningPulse {
 public:
  // With the share of the warning time that is left; from 1 on there are none. Returns the ring's alpha.
  float Advance(float realSeconds, float warningShare);

 private:
  float done_ = 0;    // of the running pulse; 1 when it is over
  float paused_ = 0;  // seconds since then
};

}  // namespace corvantis
