// Lines in space that stay smooth at every height of the camera: roads, borders, routes. A line is as wide as
// its width in the world, but never thinner than its width in pixels; corners are filled.
#pragma once
#include <cstdint>
#include <limits>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace engine {

class Texture;
struct CardLines;

struct LineWidth {
  float units = 0;   // in the world
  float pixels = 1;  // on the screen, at least
};

// How the lines of a mesh are drawn. Lengths are screen pixels.
struct LineStyle {
  Color color = WHITE;  // times the lines' own
  float widen = 0;      // added to the width
  float casing = 0;     // a rim on each side, under all lines of the mesh
  Color casingColor = BLACK;
  // Both 0: not dashed. Dashes keep their place on the ground while the camera zooms, so their length changes in
  // steps; a dash and its gap are never shorter than the period, in world units.
  float dash = 0, gap = 0, period = 0;
  float dashOffset = 0;  // moves dashes and texture along the line, in world units
  float softness = 0;    // fades the edges over this width, for glows
  bool roundEnds = true;
  bool adds = false;  // adds light instead of covering
  float from = 0;     // shows only this part of each line, in world units from its start
  float to = std::numeric_limits<float>::max();
  std::shared_ptr<Texture> texture = nullptr;  // repeated along the line, as long as its shape asks
};

class LineMesh {
 public:
  LineMesh() = default;
  LineMesh(const LineMesh&) = delete;
  LineMesh& operator=(const LineMesh&) = delete;

  // Points that follow each other at the same place count once. A closed line needs no last point.
  void Add(std::span<const Vector3> points, LineWidth width, const Color& color = WHITE, bool closed = false);
  void Clear();
  const Bounds& GetBounds() const { return bounds_; }
  size_t SegmentCount() const { return segments_; }
  uint64_t Revision() const { return revision_; }

  struct Point {
    Vector3 position;
    float along;          // distance from the line's start
    float units, pixels;  // width; less than no pixels: a neighbour that only shapes a corner or an end
    uint32_t color;
    float loop = 0;  // the whole length of a closed line, which whole dashes fill
  };
  const std::vector<Point>& Points() const { return points_; }

 private:
  friend class MeshStore;
  std::vector<Point> points_;
  size_t segments_ = 0;
  Bounds bounds_;
  uint64_t revision_ = 0;
  std::shared_ptr<CardLines> card_;
};

}  // namespace engine
