#pragma once
#include <memory>
#include <vector>

#include "core/math/pointindex.h"

namespace corvantis {

class IObjectOnMap;
using MapObject = std::shared_ptr<IObjectOnMap>;
using MapObjects = std::vector<MapObject>;

// Objects in their order, with an index of where they are.
class PoiList {
 public:
  explicit PoiList(MapObjects objects = {});

  const MapObjects& Objects() const { return objects_; }
  std::vector<engine::Vector3> Points() const;
  // The first of equally near ones; null where there is none.
  MapObject Nearest(engine::Vector3 point) const;
  MapObject NearestWithAddress(engine::Vector3 point) const;
  // Their places in the list, rising; those at exactly that distance included.
  std::vector<int> InRange(engine::Vector3 point, float range) const;

 private:
  MapObject At(int index) const { return index < 0 ? nullptr : objects_[index]; }

  MapObjects objects_;
  PointIndex index_;
};

}  // namespace corvantis
