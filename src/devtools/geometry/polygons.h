// A polygon of the map as a block: a roof at its height, and walls down from there. Any thread can make one.
#pragma once
#include "map/shapes/preparedmesh.h"

namespace corvantis {

class IPosMapper;
class OsmPolygon;

namespace Polygons {

enum class RoofType { NONE, FLAT, PYRAMID, GAMBLED, DOME };  // a dome is no part of the mesh: see Roofs::Dome

struct Config {
  float altZero = 0;  // of the walls' foot, in metres
  bool twoSidedWalls = false;
  RoofType roofType = RoofType::FLAT;
};

// Throws std::out_of_range for a polygon without world coordinates.
PreparedMesh GenerateMesh(const OsmPolygon& build, const IPosMapper& posMapper, const Config& config = {});

}  // namespace Polygons
}  // namespace corvantis
