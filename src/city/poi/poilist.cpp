/*
 * Pairs a list of map objects with a spatial index over their points. The index answers with
 * positions in the list, so the two must keep the same order.
 */
#include "city/poi/poilist.h"

#include "map/iobjectonmap.h"

namespace corvantis {
namespace {

std::vector<engine::Vector3> PointsOf(const MapObjects& objects) {
  std::vector<engine::Vector3> points;
  for (const MapObject& object : objects) points.push_back(object->GetPoint());
  return points;
}

}  // namespace

// The index reads the member, since the parameter has been moved from; objects_ must therefore be
// initialised first.
PoiList::PoiList(MapObjects objects) : objects_(std::move(objects)), index_(PointsOf(objects_)) {}

std::vector<engine::Vector3> PoiList::Points() const { return PointsOf(objects_); }

MapObject PoiList::Nearest(engine::Vector3 point) const { return At(index_.Nearest(point)); }

MapObject PoiList::NearestWithAddress(engine::Vector3 point) const {
  return At(index_.Nearest(point, [&](int i) { return !objects_[i]->GetAddress().empty(); }));
}

std::vector<int> PoiList::InRange(engine::Vector3 point, float range) const {
  const float reach = range + 0.001f;  // rounding must not move the square's edge inwards
  std::vector<int> found = index_.Within({point.x - reach, point.z - reach, 2 * reach, 2 * reach});
  // The index finds a square, of which the circle is kept: for range 5, a place 4 off in both x
  // and z has 32 against 25 and is dropped.
  std::erase_if(found, [&](int i) { return (objects_[i]->GetPoint() - point).SquaredLength() > range * range; });
  return found;
}

}  // namespace corvantis
