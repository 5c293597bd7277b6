// The tops of blocks.
#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "map/shapes/preparedmesh.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

class OsmPolygon;

namespace Roofs {

using Ring = std::vector<engine::Vector3>;

// The outline's points, then those of each hole: the order in which a stored triangulation counts.
Ring Join(Ring outer, std::span<const Ring> holes);

// By the stored triangles; where there are none, it is cut here.
PreparedMesh Flat(const Ring& outer, std::span<const Ring> holes, std::span<const int32_t> tri);
PreparedMesh Pyramidal(const Ring& outer);
// The ridge runs along the longest side.
PreparedMesh Gabled(const Ring& outer);

// A model in the middle of the roof, as large as fits.
engine::SceneObject* Dome(const OsmPolygon& build, engine::SceneObject& parent);
bool IsDome(std::string_view roofShape);

}  // namespace Roofs
}  // namespace corvantis
