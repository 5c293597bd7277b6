#pragma once
#include <string>

#include "engine/base/enumerators.h"

namespace corvantis {

enum class DutySummaryState { NONE, REGULAR, GAMEOVER, CONGRATS };
ENUMERATORS(DutySummaryState, NONE, REGULAR, GAMEOVER, CONGRATS)

// Whether the game goes on after a duty, and if not, why.
struct DutyResult {
  DutySummaryState state = DutySummaryState::REGULAR;
  std::string reason;  // for the player
};

}  // namespace corvantis
