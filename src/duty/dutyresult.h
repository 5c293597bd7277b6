#pragma once
#include <string>
#include <string_view>

#include "engine/base/enumerators.h"

namespace corvantis {

class LevelData;

enum class DutySummaryState { NONE, REGULAR, GAMEOVER, CONGRATS };
ENUMERATORS(DutySummaryState, NONE, REGULAR, GAMEOVER, CONGRATS)

// Whether the game goes on after a duty, and if not, why.
struct DutyResult {
  DutySummaryState state = DutySummaryState::REGULAR;
  std::string reason;  // for the player
};

// To be called once the duty is counted and its objectives are judged. It rewards a victory, too: a campaign opens the
// last career stage for all games and earns its achievement, a scenario earns its medal.
DutyResult JudgeDuty(const LevelData& level, bool isGameOver, std::string_view gameOverReasonKey);

}  // namespace corvantis
