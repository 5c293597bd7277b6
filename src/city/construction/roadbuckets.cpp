/*
 * Hashes each road by the plane index of its centre, so that a lookup for a point reads one bucket
 * instead of all roads.
 */
#include "city/construction/roadbuckets.h"

#include "core/math/math2d.h"
#include "map/data/osmroute.h"

namespace corvantis {

RoadBuckets::RoadBuckets(const OsmRoutes& routes) {
  for (const auto& route : routes) buckets_[Math2d::GetPlaneIndex(route->GetPoint())].push_back(route.get());
}

std::span<const OsmRoute* const> RoadBuckets::At(engine::Vector3 point) const {
  const auto bucket = buckets_.find(Math2d::GetPlaneIndex(point));
  if (bucket == buckets_.end()) return {};
  return bucket->second;
}

}  // namespace corvantis
