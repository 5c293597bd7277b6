// What SDL leaves to the X server's own library. Where another system shows the window, both do nothing. The library's
// headers give words like None and Status a meaning of their own, so they stay in this folder.
#pragma once

struct SDL_Window;

namespace engine {

// Logs what the X server refuses. Otherwise it would end the program.
void SurviveXErrors();

// The SDL_Keymods that sticky keys hold, after they were tapped, for the next key or click.
int StickyModifiersOfX(SDL_Window* window);

}  // namespace engine
