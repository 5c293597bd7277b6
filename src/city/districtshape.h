#pragma once
#include "core/math/polygon.h"

namespace corvantis {

class DistrictBounds;

// Where a district lies. The polygons are on the ground: their y is the world's z.
class DistrictShape {
 public:
  // The bounds have their world coordinates.
  explicit DistrictShape(const DistrictBounds& bounds);

  const Polygon& RenderedArea() const { return renderedArea_; }    // the outline to draw
  const Polygon& SelectionArea() const { return selectionArea_; }  // a coarser one, which tells what lies inside
  bool Contains(engine::Vector2 point) const;

  float Area() const { return area_; }
  engine::Vector2 Centroid() const { return centroid_; }        // may lie outside
  engine::Vector3 CenterPoint() const { return centerPoint_; }  // lies inside: the place for its name

 private:
  Polygon renderedArea_, selectionArea_;
  engine::Rect box_;
  float area_;
  engine::Vector2 centroid_;
  engine::Vector3 centerPoint_;
};

// The place for its name: its middle, unless that lies outside.
engine::Vector3 PointInside(const Polygon& area);

}  // namespace corvantis
