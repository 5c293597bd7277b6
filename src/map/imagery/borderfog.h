// Lets the map fade into bare land around what is known of it.
#pragma once
#include <cstdint>

#include "engine/base/math.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

// Both areas lie on the ground of the object's space, in x and z. The fog begins outside the clear one, hides all
// outside the other, and covers what lies below the sorting layer.
void AddBorderFog(engine::SceneObject& object, const engine::Rect& clear, const engine::Rect& closed,
                  int16_t sortingLayer);

}  // namespace corvantis
