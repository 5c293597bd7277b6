#pragma once
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/base/math.h"
#include "map/roads/osmroutes.h"

namespace corvantis {

// Routes by the half world unit that their centres lie in: what shares one with a road can be reached.
class RoadBuckets {
 public:
  // The routes outlive it.
  explicit RoadBuckets(const OsmRoutes& routes);

  std::span<const OsmRoute* const> At(engine::Vector3 point) const;

  template <class Shapes>
  void RemoveUnconnected(Shapes& shapes) const {
    std::erase_if(shapes, [&](const auto& shape) { return At(shape->GetPoint()).empty(); });
  }

 private:
  std::unordered_map<int, std::vector<const OsmRoute*>> buckets_;
};

}  // namespace corvantis
