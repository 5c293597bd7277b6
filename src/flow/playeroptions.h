// Puts the player's stored options in force. Those that aren't named here are read where they are needed.
#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

struct GraphicsOptions;

// A size or a scale on the command line holds over the stored one.
void ApplyPlayerOptionsAtStart();
// The window and the scale are left alone unless their options differ from those before.
void ApplyPlayerOptions(const GraphicsOptions& before);
// For the next start. The player may have maximized it by its own button.
void StoreWindowMode();

int InterfacePercent();  // the stored scale, whatever its file says
// The stored one, unless the player has dragged the window's edge or the desktop has no room for that.
engine::Vector2Int CurrentWindowSize();
// To choose from, largest first; the stored and the current one are among them.
std::vector<engine::Vector2Int> WindowSizes();

}  // namespace corvantis
