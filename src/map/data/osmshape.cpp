#include "map/data/osmshape.h"

#include <algorithm>

namespace corvantis {

void OsmShape::Describe(engine::Members<OsmShape>& m) {
  m("id", &OsmShape::id)("x", &OsmShape::x)("y", &OsmShape::y)("tri", &OsmShape::tri)("lengthM", &OsmShape::lengthM);
}

engine::Vector3 OsmShape::GetPoint() const {
  if (center_ || worldCoordinates.empty()) return center_.value_or(engine::Vector3());
  engine::Vector3 sum(0, worldCoordinates.front().y, 0);
  for (const engine::Vector3& point : worldCoordinates)
    sum = {sum.x + point.x, std::min(sum.y, point.y), sum.z + point.z};
  const float count = static_cast<float>(worldCoordinates.size());
  center_ = {sum.x / count, sum.y, sum.z / count};
  return *center_;
}

std::string OsmShape::GetName() const { return "osmShape_" + std::to_string(id); }

void OsmShape::CleanStaticLocal() {
  x = {}, y = {}, tri = {};
  worldCoordinates = {};
}

}  // namespace corvantis
