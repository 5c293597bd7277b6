#pragma once

namespace engine {

class Console;

// Those with which a script acts as the player would: it points, presses, types and waits.
void AddPlayerCommands(Console& console);

}  // namespace engine
