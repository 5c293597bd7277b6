#pragma once

namespace engine {
class SceneObject;
}

namespace corvantis {

class OsmPolygon;

namespace ConstructionAreaBuilder {

// The cranes of a large site, if it has any. A site always gets the same ones.
void BuildConstructionArea(const OsmPolygon& poly, engine::SceneObject& parent);

}  // namespace ConstructionAreaBuilder
}  // namespace corvantis
