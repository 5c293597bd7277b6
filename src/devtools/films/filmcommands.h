#pragma once

namespace corvantis {

// The console commands with which the scripts in tools/films shoot their footage.
void AddFilmCommands();

}  // namespace corvantis
