// For an object and what is below it.
#pragma once

namespace engine {
class SceneObject;
}

namespace corvantis {

// At the end of the frame, as all that is destroyed.
void RemoveAllChildren(engine::SceneObject& object);
// Its own layer too.
void SetLayerRecursively(engine::SceneObject& object, int layer);

}  // namespace corvantis
