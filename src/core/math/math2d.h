#pragma once
#include <span>
#include <vector>

#include "core/geo/bbox.h"
#include "engine/base/math.h"

namespace corvantis {

class Polygon;

class Math2d {
 public:
  // To the segment between the two.
  static float PointLineDistance(engine::Vector2 point, engine::Vector2 a, engine::Vector2 b);
  struct FarthestPoint {
    int Index = 0;
    float Distance = 0;
  };
  // Of a curve, from the straight way between its ends: the first of the farthest. The start where all lie on it.
  static FarthestPoint GetFarthestPoint(std::span<const engine::Vector2> points);
  // Leaves out points that lie within `e` of the line through the rest, and every point that was there before:
  // a closed ring comes back open. A negative tolerance keeps all points.
  static std::vector<engine::Vector2> SimplifyCurvePoints(const std::vector<engine::Vector2>& points, float e);
  // Thins outlines of more than 16,000 points, with growing tolerance, and lays them on the ground.
  static std::vector<engine::Vector3> RecursiveSimplification(std::vector<engine::Vector3> points,
                                                              float simplification);

  // Whether a corner of the second lies in the first.
  static bool PolygonPolygonIntersection(const Polygon& polygon1, const Polygon& polygon2);
  // Boxes that only touch don't intersect.
  static bool BboxBboxIntersection(const Bbox& bbox1, const Bbox& bbox2);

  // A key for positions within the same half unit.
  static int GetPlaneIndex(engine::Vector3 position);
  // The cell's column times 100,000 plus its row, counted southwards.
  static int GetPlaneIndex(engine::Vector3 position, float cellSize);

  // Where a place on the canvas, given as a fraction of its size, lies on the target.
  static engine::Vector2 GetRelativeTexCoord(const engine::Rect& canvas, const engine::Rect& target,
                                             engine::Vector2 canvasUv);
};

}  // namespace corvantis
