// Lets the map fade into bare land around what is known of it.
#pragma once
#include "engine/base/math.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

// The area lies on the ground of the object's space, in x and z. The fog closes within `fade` around it.
void AddBorderFog(engine::SceneObject& object, const engine::Rect& area, float fade);

}  // namespace corvantis
