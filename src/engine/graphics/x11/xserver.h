// What SDL leaves to the X server's own library. The library's headers give words like None and Status a meaning of their own, so they stay in this folder.
#pragma once

namespace engine {

// Logs what the X server refuses. Otherwise it would end the program.
void SurviveXErrors();

}  // namespace engine
