// Which districts of a city touch. Groups that touch no others are linked to the nearest, so that all can be reached.
#pragma once
#include <memory>
#include <vector>

#include "core/math/polygon.h"

namespace corvantis {

class DistrictBounds;
class OsmPolygon;
class WebMercatorMapper;

// For each district, the indexes of its neighbours.
using DistrictNeighbours = std::vector<std::vector<size_t>>;

DistrictNeighbours FindNeighbours(const std::vector<std::shared_ptr<DistrictBounds>>& areas);

// The parts of a district. Leaves their world coordinates alone, which a running game may be using.
Polygon OutlineOf(const DistrictBounds& district, const WebMercatorMapper& mapper);
Polygon OutlineOf(const std::vector<std::shared_ptr<OsmPolygon>>& parts, const WebMercatorMapper& mapper);

}  // namespace corvantis
