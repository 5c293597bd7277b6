#pragma once
#include "devtools/commands/gamecommand.h"

namespace corvantis {

// All rows of the table, whoever they are offered to.
GameCommands AllGameCommands();

// Gives the console those that are the player's, or all where the settings ask for the developers' commands.
void AddGameCommands();

}  // namespace corvantis
