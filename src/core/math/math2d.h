#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class Polygon;

class Math2d {
 public:
  // Leaves out points that lie within `e` of the line through the rest, and every point that was there before:
  // a closed ring comes back open. A tolerance of 0 or less keeps all points.
  static std::vector<engine::Vector2> SimplifyCurvePoints(const std::vector<engine::Vector2>& points, float e);
  // Thins outlines of more than 16,000 points, with growing tolerance, and lays them on the ground.
  static std::vector<engine::Vector3> RecursiveSimplification(std::vector<engine::Vector3> points,
                                                              float simplification);

  // Whether a corner of the second lies in the first.
  static bool PolygonPolygonIntersection(const Polygon& polygon1, const Polygon& polygon2);

  // A key for positions within the same half unit.
  static int GetPlaneIndex(engine::Vector3 position);
  // The cell's column times 100,000 plus its row, counted southwards.
  static int GetPlaneIndex(engine::Vector3 position, float cellSize);
};

}  // namespace corvantis
