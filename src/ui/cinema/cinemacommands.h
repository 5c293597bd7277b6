#pragma once

namespace corvantis {

// Console commands that show films and cut-scenes, also where nobody watches.
void AddCinemaCommands();

}  // namespace corvantis
