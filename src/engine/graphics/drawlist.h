// What a canvas wants drawn, in order from back to front, in canvas pixels (y up). The renderer joins
// neighbours into one call as long as they show the same texture or none.
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace engine {

class Texture;

struct DrawVertex {
  Vector2 position;
  Vector2 uv;
  uint32_t color;  // as Pack gives it
};

// A box with round corners, drawn smooth at every size: panels, buttons, borders, shadows, discs.
struct DrawBox {
  Rect rect = {};
  float radius = 0;
  Color fill = WHITE;
  float border = 0;  // width, drawn inside the rectangle
  Color borderColor = CLEAR;
  float softness = 0;                          // blurs the edge, for shadows: as wide outwards as inwards
  std::shared_ptr<Texture> texture = nullptr;  // shown in the box and tinted by the fill: portraits, pictures of cards
  Rect uv{0, 0, 1, 1};
};

// A part of a ring, in degrees clockwise from the top. Its ends are round, unless it is filled to the centre.
struct DrawRing {
  Vector2 center = {};
  float radius = 0;  // to the outer edge
  float width = 0;
  float from = 0, to = 360;
  Color color = WHITE;
};

// A convex polygon with round corners: the shapes of the services.
struct DrawPolygon {
  std::span<const Vector2> points = {};  // 3 to 16, in either direction
  float radius = 0;
  Color fill = WHITE;
  float border = 0;  // as with boxes
  Color borderColor = CLEAR;
  float softness = 0;
};

class DrawList {
 public:
  enum class Kind : uint32_t { TRIANGLES, BOXES, RINGS, POLYGONS, LINES };
  struct Batch {
    std::shared_ptr<Texture> texture;  // none: plain colour
    Rect clip;                         // in canvas pixels, not turned by the transform
    Matrix4 transform;
    Kind kind;
    uint32_t first = 0, count = 0;  // of the list's indices, boxes, rings, …
  };
  // What was added, as it is kept: its texture is the batch's, and the points of all polygons lie in a row.
  struct KeptBox {
    Rect rect, uv;
    Color fill, borderColor;
    float radius, border, softness;
  };
  struct KeptRing {
    Rect rect;
    Color color;
    float width, from, to;
  };
  struct KeptPolygon {
    Rect rect;  // around its points
    Color fill, borderColor;
    float radius, border, softness;
    uint32_t firstPoint, pointCount;
  };
  struct KeptLine {
    Vector2 from, to;
    float width;
    Color color;
  };

  static uint32_t Pack(const Color& color);

  // Everything added afterwards is cut at this rectangle, inside the clip that holds now. It is given in the
  // same coordinates as what is drawn; under a transform that turns, its bounding box cuts.
  void PushClip(const Rect& clip);
  void PopClip();
  // Applied to what is added afterwards, for elements that are scaled or turned.
  void SetTransform(const Matrix4& transform);

  // Triangles are drawn where they are: letters and icons stay crisp when they start at whole screen pixels.
  void Triangles(const std::shared_ptr<Texture>& texture, std::span<const DrawVertex> vertices,
                 std::span<const uint32_t> indices);
  void Quad(const std::shared_ptr<Texture>& texture, const Rect& rect, const Rect& uv, const Color& color);
  // Boxes are moved to whole screen pixels, and their borders keep at least one, unless they are turned or soft.
  void Box(const DrawBox& box);
  void Ring(const DrawRing& ring);
  void Polygon(const DrawPolygon& polygon);
  // With round ends.
  void Line(Vector2 from, Vector2 to, float width, const Color& color);
  void Fade(float alpha);  // all that was added
  void Clear();
  bool Empty() const { return batches_.empty(); }
  // Holds everything that was added, cut as it is.
  const Rect& Extent() const { return extent_; }

  const std::vector<Batch>& Batches() const { return batches_; }
  const std::vector<DrawVertex>& Vertices() const { return vertices_; }
  const std::vector<uint32_t>& Indices() const { return indices_; }
  const std::vector<KeptBox>& Boxes() const { return boxes_; }
  const std::vector<KeptRing>& Rings() const { return rings_; }
  const std::vector<KeptPolygon>& Polygons() const { return polygons_; }
  const std::vector<KeptLine>& Lines() const { return lines_; }
  const std::vector<Vector2>& Points() const { return points_; }

 private:
  // False for what lies outside the clip.
  bool Reach(const Rect& bounds);
  // `end`: how many things of this kind there are before the new ones.
  Batch& BatchFor(const std::shared_ptr<Texture>& texture, Kind kind, size_t end);
  template <class Shape>
  void AddShape(std::vector<Shape>& shapes, const Shape& shape, Kind kind,
                const std::shared_ptr<Texture>& texture = {});

  std::vector<Batch> batches_;
  std::vector<DrawVertex> vertices_;
  std::vector<uint32_t> indices_;
  std::vector<KeptBox> boxes_;
  std::vector<KeptRing> rings_;
  std::vector<KeptPolygon> polygons_;
  std::vector<KeptLine> lines_;
  std::vector<Vector2> points_;
  std::vector<Rect> clips_;
  Matrix4 transform_;
  Rect extent_;
};

}  // namespace engine
