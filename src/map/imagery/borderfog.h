// Lets the map fade into bare land around what is known of it.
#pragma once
#include <cstdint>

#include "engine/base/math.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

// The area lies on the ground of the object's space, in x and z. The fog closes within `fade` around it, and covers
// what lies below the sorting layer.
void AddBorderFog(engine::SceneObject& object, const engine::Rect& area, float fade, int16_t sortingLayer);

}  // namespace corvantis
