#pragma once
#include "core/update/gameevent.h"
#include "engine/base/enumerators.h"

namespace corvantis {

// ONE is the speed of a call, TWO that of a duty, MANAGEMENT that between duties; only developers ask for FIVE.
enum class TimeSpeeds { PAUSE, ONE, TWO, THREE, FOUR, FIVE, MANAGEMENT };
ENUMERATORS(TimeSpeeds, PAUSE, ONE, TWO, THREE, FOUR, FIVE, MANAGEMENT)

// The game clock. Everything simulated counts game seconds; the interface goes on in real ones. It keeps its speed from
// one game to the next.
class TimeController {
 public:
  static constexpr float GTS_TO_REAL_TIME = 5;  // the multiplier of TWO

  static float GameTimeDelta();  // game seconds of this frame
  static float TimeSpeed();      // game seconds a second
  static TimeSpeeds CurrentTimeSpeed();
  static bool Paused();

  // Who runs the duty counts the time since its start; it goes on in overtime.
  static float DutyTime();  // how long a duty lasts
  static void SetDutyTime(float seconds);
  static float TimeSinceDutyStart();
  static void SetTimeSinceDutyStart(float seconds);
  static float DutyTimeLeft();
  static bool IsInMidDuty();  // past the first quarter and before the last
  static bool IsInSecondHalf();

  // Wishes: refused during a call, unless for its own speed, and while the management screen only shows.
  static void SetTimeSpeed1();
  static void SetTimeSpeed2();
  static void SetTimeSpeed3();
  static void SetTimeSpeed4();
  static void SetTimeSpeed5();
  static void SetDeploymentTimeSpeed();
  static void SetCallSpeed();
  static void SetLastTimeSpeed();
  static void PauseGame();
  static void UnPauseGame();
  static void TogglePause();  // the player's own, which some difficulties don't allow

  // Handlers still find Paused() as it was before.
  static GameEvent<TimeSpeeds> TimeSpeedChanged;
  // The speed to show: PAUSE or ONE to FOUR. Raised after a refused pause too, so that a pressed button comes up again.
  static GameEvent<TimeSpeeds> ShownSpeedChanged;
  static void UpdateUIChangeSpped();

  // Asked before a wish is granted; who has a reason against it sets the answer.
  static GameEvent<bool&> HasConversation;  // the call window
  static GameEvent<bool&> IsViewOnly;       // the management screen

 private:
  friend class StoppedClock;
  static void StopGame();
  static void UnStopGame();
  static void TrySetTimeSpeed(TimeSpeeds speed);
  static void SetTimeSpeed(TimeSpeeds speed);
};

// Time stands still as long as one of these lives, whatever is going on. A pause from before is left as it is: stopped
// again, it couldn't be ended.
class StoppedClock {
 public:
  StoppedClock();
  ~StoppedClock();
  StoppedClock(const StoppedClock&) = delete;
  StoppedClock& operator=(const StoppedClock&) = delete;

 private:
  static inline int alive_ = 0;
  static inline bool wasRunning_ = false;  // before the first
};

// A pause that a call refuses and the player may end. Its own end leaves the clock standing where that stood before, or
// where the player has paused it since.
class PassingPause {
 public:
  void Begin();
  void End();

 private:
  int number_ = 0;
};

}  // namespace corvantis
