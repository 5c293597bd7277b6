/*
 * Plays a whole duty in the player's place, frame by frame: calls are answered in each frame,
 * while reports and then orders wait until 20 game seconds have passed since the last look.
 */
#include "devtools/autoplay/standin.h"

#include "calendar/timecontroller.h"
#include "calls/callwindow.h"
#include "devtools/autoplay/calltaker.h"
#include "devtools/autoplay/dutyplayer.h"
#include "game/gamemanager.h"

namespace corvantis {

engine::Routine StandInForPlayer(GameManager& game) {
  CallTaker callTaker(*game.callWindow);
  DutyPlayer player(game);
  for (float nextLook = 0; game.IsOnDuty();) {
    callTaker.AnswerCalls();
    if (!game.callWindow->AnyCallIsPlaying() && TimeController::CurrentTimeSpeed() != TimeSpeeds::FOUR)
      TimeController::SetTimeSpeed4();
    // The first look comes at once, since nextLook starts at 0.
    if (TimeController::TimeSinceDutyStart() >= nextLook) {
      nextLook = TimeController::TimeSinceDutyStart() + DutyPlayer::SECONDS_BETWEEN_LOOKS;
      player.ReportCalls();
      player.SendSquads();
    }
    co_await engine::NextFrame();
  }
}

}  // namespace corvantis
