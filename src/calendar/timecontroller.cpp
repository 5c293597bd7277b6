/*
 * Keeps the one game clock: its speed, its pauses and the time of the current duty. Wishes for a
 * speed go through TrySetTimeSpeed, which may refuse them, and end in SetTimeSpeed, the one place
 * where the speed changes. StoppedClock goes past the refusals, while PassingPause makes an
 * ordinary wish and uses the count of pauses to tell its own from a later one.
 */
#include "calendar/timecontroller.h"

#include <algorithm>
#include <utility>

#include "config/config.h"
#include "config/dificultysconfig.h"
#include "config/gameconfig.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"

namespace corvantis {
namespace {

// Shared by the functions below. SetTimeSpeed keeps the speeds and the pauses in step, so they
// shouldn't be written elsewhere.
struct State {
  TimeSpeeds current = TimeSpeeds::PAUSE;
  float timeSpeed = 0;                     // the multiplier of the current speed
  TimeSpeeds last = TimeSpeeds::PAUSE;     // before the latest change
  TimeSpeeds running = TimeSpeeds::PAUSE;  // the latest that was no pause
  // Follows `current` only after the handlers of TimeSpeedChanged have run, so the two may differ
  // during that event.
  bool paused = false;
  int pauses = 1;  // so far, the first one included
  float dutyTime = 0, timeSinceDutyStart = 0;
};

State state;

float MultiplierOf(TimeSpeeds speed) {
  switch (speed) {
    case TimeSpeeds::PAUSE:
      return 0;
    case TimeSpeeds::ONE:
      return 1;
    case TimeSpeeds::TWO:
      return TimeController::GTS_TO_REAL_TIME;
    case TimeSpeeds::THREE:
      return 10;
    case TimeSpeeds::FOUR:
      return 20;
    case TimeSpeeds::FIVE:
      return 300;
    case TimeSpeeds::MANAGEMENT:
      return Config::instance().devConfig.game->managementSpeed;
  }
  // Reached only by a value outside the enumerators, which then stands still.
  return 0;
}

}  // namespace

GameEvent<TimeSpeeds> TimeController::TimeSpeedChanged{"TimeSpeedChanged"};
GameEvent<TimeSpeeds> TimeController::ShownSpeedChanged{"ShownSpeedChanged"};
GameEvent<bool&> TimeController::HasConversation{"HasConversation"};
GameEvent<bool&> TimeController::IsViewOnly{"IsViewOnly"};

// A frame of 0.02 seconds at TWO passes 0.02 * 5 = 0.1 game seconds, and none in a pause.
float TimeController::GameTimeDelta() { return engine::TheClock().FrameTime() * state.timeSpeed; }
float TimeController::TimeSpeed() { return state.timeSpeed; }
TimeSpeeds TimeController::CurrentTimeSpeed() { return state.current; }
bool TimeController::Paused() { return state.paused; }

float TimeController::DutyTime() { return state.dutyTime; }
void TimeController::SetDutyTime(float seconds) { state.dutyTime = seconds; }
float TimeController::TimeSinceDutyStart() { return state.timeSinceDutyStart; }
void TimeController::SetTimeSinceDutyStart(float seconds) { state.timeSinceDutyStart = seconds; }
// Stays at 0 in overtime, when the time since the start exceeds the duty time.
float TimeController::DutyTimeLeft() { return std::max(state.dutyTime - state.timeSinceDutyStart, 0.0f); }

bool TimeController::IsInSecondHalf() { return DutyTimeLeft() <= DutyTime() / 2; }

// Both limits are excluded: of 400 seconds, 100 and 300 are outside. With a duty time of 0 the
// share is infinite or no number, and the answer is false.
bool TimeController::IsInMidDuty() {
  const float share = state.timeSinceDutyStart / state.dutyTime;
  return share > 0.25f && share < 0.75f;
}

void TimeController::SetTimeSpeed1() { TrySetTimeSpeed(TimeSpeeds::ONE); }
void TimeController::SetTimeSpeed2() { TrySetTimeSpeed(TimeSpeeds::TWO); }
void TimeController::SetTimeSpeed3() { TrySetTimeSpeed(TimeSpeeds::THREE); }
void TimeController::SetTimeSpeed4() { TrySetTimeSpeed(TimeSpeeds::FOUR); }
void TimeController::SetTimeSpeed5() { TrySetTimeSpeed(TimeSpeeds::FIVE); }
void TimeController::SetDeploymentTimeSpeed() { TrySetTimeSpeed(TimeSpeeds::MANAGEMENT); }
void TimeController::SetCallSpeed() { TrySetTimeSpeed(TimeSpeeds::ONE); }
void TimeController::SetLastTimeSpeed() { TrySetTimeSpeed(state.last); }
void TimeController::PauseGame() { TrySetTimeSpeed(TimeSpeeds::PAUSE); }

// Does nothing while the clock runs, since the last speed would then replace the one in use.
void TimeController::UnPauseGame() {
  if (state.current == TimeSpeeds::PAUSE) SetLastTimeSpeed();
}

// Without a level there is no difficulty to forbid the pause, so it is toggled all the same. The
// shown speed is raised even where nothing changed.
void TimeController::TogglePause() {
  const LevelData* level = LevelDataHelper::GetLevelData();
  if (!level)
    engine::LogWarning("levelData == null");
  else if (Config::instance().devConfig.game->dificultyConfig->GetDificulty(level->dificulty).noActivePause)
    return UpdateUIChangeSpped();
  if (state.paused)
    UnPauseGame();
  else
    PauseGame();
  UpdateUIChangeSpped();
}

// These two ask nobody, so they work during a call too.
void TimeController::StopGame() { SetTimeSpeed(TimeSpeeds::PAUSE); }
void TimeController::UnStopGame() { SetTimeSpeed(state.last); }

// Multipliers are compared, not names: a second pause is no change, which keeps `last` at the
// speed to return to. Speeds with equal multipliers count as the same.
void TimeController::TrySetTimeSpeed(TimeSpeeds speed) {
  if (speed != TimeSpeeds::ONE && engine::Ask(HasConversation))
    engine::Log("CAN'T CHANGE TIME SPEED DURING A CALL");
  else if (engine::Ask(IsViewOnly))
    engine::Log("cant change time speed on management viewonly mode");
  else if (state.timeSpeed != MultiplierOf(speed))
    SetTimeSpeed(speed);
}

void TimeController::SetTimeSpeed(TimeSpeeds speed) {
  // Has to come before the new speed is stored. Setting the same speed twice makes `last` equal to
  // it, so after two pauses in a row UnPauseGame would only pause again.
  state.last = state.current;
  state.current = speed;
  // Counts the step into a pause, not a pause set again, because PassingPause knows its pause by
  // this number.
  if (speed == TimeSpeeds::PAUSE && state.last != speed) ++state.pauses;
  // The current speed comes second and so wins. In a pause, `running` holds the speed that was
  // left.
  for (const TimeSpeeds shown : {state.last, state.current})
    if (shown != TimeSpeeds::PAUSE) state.running = shown;
  state.timeSpeed = MultiplierOf(speed);
  TimeSpeedChanged(speed);
  // A handler may have changed the speed again.
  state.paused = state.current == TimeSpeeds::PAUSE;
  engine::Log("Time speed set to " + engine::NameOf(speed));
  UpdateUIChangeSpped();
}

void TimeController::UpdateUIChangeSpped() {
  // Relies on the order of the enumerators. FIVE and MANAGEMENT have no display of their own and
  // show as FOUR.
  const bool slow = state.running >= TimeSpeeds::ONE && state.running <= TimeSpeeds::THREE;
  ShownSpeedChanged(state.paused ? TimeSpeeds::PAUSE : slow ? state.running : TimeSpeeds::FOUR);
}

// Only the first of several notes whether the clock ran; a second one usually finds it stopped by
// the first. If it has been started meanwhile, it is stopped again.
StoppedClock::StoppedClock() {
  const bool isRunning = !TimeController::Paused();
  if (alive_++ == 0) wasRunning_ = isRunning;
  if (isRunning) TimeController::StopGame();
}

// The last to go starts the clock, whichever was made first. It leaves a clock alone that somebody
// has already started.
StoppedClock::~StoppedClock() {
  if (--alive_ == 0 && wasRunning_ && TimeController::Paused()) TimeController::UnStopGame();
}

// The count moves only if the pause was granted and the clock was running. Otherwise number_ isn't
// set, and End has no pause to lift.
void PassingPause::Begin() {
  const int before = state.pauses;
  TimeController::PauseGame();
  if (state.pauses != before) number_ = state.pauses;
}

void PassingPause::End() {
  // Say Begin made pause 4. If the player resumes and pauses again, the count is 5 and the clock
  // stays paused. If he only resumes, the numbers match, but UnPauseGame finds no pause. A number
  // of 0 matches nothing, as the count starts at 1 and only grows.
  if (std::exchange(number_, 0) == state.pauses) TimeController::UnPauseGame();
}

}  // namespace corvantis
