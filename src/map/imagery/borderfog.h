// Lets the map fade into bare land over the ring of tiles around the playable area.
#pragma once

namespace engine {
class SceneObject;
}

namespace corvantis {

// To an object at the area's north-west corner. Sizes are world units.
void AddBorderFog(engine::SceneObject& object, float width, float height, float ring);

}  // namespace corvantis
