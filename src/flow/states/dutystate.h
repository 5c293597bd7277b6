#pragma once
#include "flow/states/gamestate.h"
#include "game/gamemanager.h"

namespace corvantis {

// It stays the current state when the duty is over: the game manager returns to management by itself.
class DutyState final : public GameState {
 public:
  void OnStateEnter() override { GameManager::instance->StartDuty(); }
};

}  // namespace corvantis
