// What a tester would otherwise click through. The routines outlive scenes, so the scene loader runs them; they
// throw where the game doesn't go on.
#pragma once
#include <filesystem>

#include "engine/base/routine.h"

namespace corvantis {

// Waits for the game that was asked for in this frame, and presses Start. It may end in the menu instead.
engine::Routine EnterLoadedGame();
bool IsGameRunning();

void FinishDutyWithAddReputation();
// Ends in the management after so many duties.
engine::Routine SwitchDuties(int target);
engine::Routine LoadAndLeaveGame(std::filesystem::path save, int times, float pause);

}  // namespace corvantis
