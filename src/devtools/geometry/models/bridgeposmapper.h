#pragma once
#include <memory>

#include "core/geo/iposmapper.h"

namespace corvantis {

class OsmLine;

// Lifts points onto the deck of a bridge, unless the ground is higher or the deck more than `maxDelta` above them.
class BridgePosMapper final : public IPosMapper {
 public:
  // The altitudes of the deck's two ends are metres. Throws std::out_of_range for a line without points.
  BridgePosMapper(const OsmLine& bridgeLine, std::shared_ptr<const IPosMapper> baseMapper, float altStart, float altEnd,
                  float maxDelta);

  engine::Vector3 toWorldSpace(float lat, float lon, float altMeters) const override;

 private:
  std::shared_ptr<const IPosMapper> baseMapper_;
  engine::Vector3 start_, end_;
  float maxDelta_;
};

}  // namespace corvantis
