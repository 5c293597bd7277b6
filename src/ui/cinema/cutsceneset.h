#pragma once
#include <memory>

namespace engine {
class SceneObject;
class Texture;
}  // namespace engine

namespace corvantis {

// Builds what a cut-scene plays in, with its camera, below `set`. `gameView` is the game's last frame, for the
// operator's screens; null where nothing is drawn.
void BuildCutsceneSet(engine::SceneObject& set, std::shared_ptr<engine::Texture> gameView);

}  // namespace corvantis
