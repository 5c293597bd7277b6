#pragma once
#include "core/geo/bbox.h"
#include "core/geo/iposmapper.h"

namespace corvantis {

// The city's mapper, from Mercator metres. Its origin is the north-west corner of the tile grid,
// so that the whole map has x >= 0 and z <= 0.
class WebMercatorMapper : public IPosMapper {
 public:
  WebMercatorMapper(float zeroY, float zeroX, int zoom, float quadSize);

  engine::Vector3 toWorldSpace(float y, float x, float altMeters) const override;
  engine::Vector2 toWorldSpace(engine::Vector2 p) const;  // the result's y is the world's z
  engine::Vector2 ToWorldSpace(engine::Vector3 position) const override;
  engine::Vector2 ToWorldSpace(engine::Vector2 p) const;
  Bbox WorldBboxToWorldUnitsBbox(const Bbox& worldBbox) const;

 private:
  float x0, y0;
  float res;       // metres in a tile
  float quadSize;  // world units in a tile
};

}  // namespace corvantis
