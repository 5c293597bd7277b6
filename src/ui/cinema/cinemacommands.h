#pragma once
#include <string>
#include <vector>

namespace corvantis {

// Console commands that show films and cut-scenes, also where nobody watches.
void AddCinemaCommands();

std::vector<std::string> CutsceneNames();

}  // namespace corvantis
