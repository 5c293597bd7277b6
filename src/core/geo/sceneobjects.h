#pragma once

namespace engine {
class SceneObject;
}

namespace corvantis {

// At the end of the frame, as all that is destroyed.
void RemoveAllChildren(engine::SceneObject& object);
// The object and everything below it.
void SetLayerRecursively(engine::SceneObject& object, int layer);

}  // namespace corvantis
