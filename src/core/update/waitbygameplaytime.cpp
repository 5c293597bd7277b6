#include "core/update/waitbygameplaytime.h"

#include "core/update/runninggame.h"

namespace corvantis {

engine::Routine WaitByGameplayTime(float time) {
  for (bool waiting = true; waiting;) {
    time -= TheGame().GameTimeDelta();
    waiting = time > 0 && TheGame().IsOnDuty();
    co_await engine::NextFrame();
  }
}

}  // namespace corvantis
