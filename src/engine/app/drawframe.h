#pragma once
#include "engine/graphics/picture.h"

namespace engine {

class Renderer;

// All cameras in their order, then the canvases.
void DrawFrame(Renderer& renderer);
// The screen as it is now, drawn anew; for the end of a frame. Empty in headless runs.
Picture PhotographScreen();

}  // namespace engine
