#pragma once

namespace corvantis {

// The console's commands that change a running game. Cheats are offered after "EnableCheats", or at once where the
// settings ask for the developers' commands.
void AddGameCommands();

}  // namespace corvantis
