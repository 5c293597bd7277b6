// The test player at the controls of a running game, for the rest of its duty and at the highest speed.
#pragma once
#include "engine/base/routine.h"

namespace corvantis {

class GameManager;

engine::Routine StandInForPlayer(GameManager& game);

}  // namespace corvantis
