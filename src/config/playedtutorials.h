// The tutorials that the player has seen or skipped. They are kept in the player's settings, from game to game.
#pragma once
#include <string>

namespace corvantis {

bool IsTutorialHasBeenStarted(const std::string& id);
void SetTutorialAsPlayed(const std::string& id);
// The same, unless the developers' settings want every tutorial again and again.
void AddTutorialToSkip(const std::string& id);

}  // namespace corvantis
