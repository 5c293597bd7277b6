#include "devtools/geometry/models/bridgeposmapper.h"

#include "core/math/vectors.h"
#include "map/data/osmline.h"

namespace corvantis {

BridgePosMapper::BridgePosMapper(const OsmLine& bridgeLine, std::shared_ptr<const IPosMapper> baseMapper,
                                 float altStart, float altEnd, float maxDelta)
    : baseMapper_(std::move(baseMapper)), maxDelta_(maxDelta) {
  start_ = baseMapper_->toWorldSpace(bridgeLine.y.at(0), bridgeLine.x.at(0), altStart);
  end_ = baseMapper_->toWorldSpace(bridgeLine.y.back(), bridgeLine.x.back(), altEnd);
}

engine::Vector3 BridgePosMapper::toWorldSpace(float lat, float lon, float altMeters) const {
  const engine::Vector3 own = baseMapper_->toWorldSpace(lat, lon, altMeters), flat = ToVector3WithoutY(own);
  const float behind = ManhattanDistanceTo(flat, ToVector3WithoutY(start_));
  const float ahead = ManhattanDistanceTo(flat, ToVector3WithoutY(end_));
  if (behind + ahead == 0) return flat;
  const float deck = engine::Lerp(start_.y, end_.y, behind / (behind + ahead));
  if (const engine::Vector3 ground = baseMapper_->toWorldSpace(lat, lon, 0); ground.y > deck) return ground;
  return deck - own.y > maxDelta_ ? own : engine::Vector3(own.x, deck, own.z);
}

}  // namespace corvantis
