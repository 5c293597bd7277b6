#pragma once
#include <functional>
#include <string>

namespace corvantis {

// Saves the running game's management first. A duty can't be saved, and saving may fail: then the player is asked.
// Without a game it leaves at once.
void LeaveGame(const std::string& confirmKey, std::function<void()> leave);

}  // namespace corvantis
