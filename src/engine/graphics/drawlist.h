// What a canvas wants drawn, in order from back to front, in canvas pixels (y up). The renderer joins
// neighbours that share a texture and a clip into one call.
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
  Rect rect;
  float radius = 0;
  Color fill = WHITE;
  float border = 0;  // width, drawn inside the rectangle
  Color borderColor = CLEAR;
  float softness = 0;  // blurs the edge outwards, for shadows
};

// A part of a ring, in degrees clockwise from the top.
struct DrawRing {
  Vector2 center;
  float radius = 0;  // to the outer edge
  float width = 0;
  float from = 0, to = 360;
  Color color = WHITE;
};

class DrawList {
 public:
  struct Batch {
    std::shared_ptr<Texture> texture;  // none: plain colour
    Rect clip;
    Matrix4 transform;
    uint32_t firstIndex = 0, indexCount = 0;
    uint32_t firstShape = 0, shapeCount = 0;  // boxes and rings; a batch holds either these or triangles
  };
  struct Shape {
    Rect rect;
    Vector4 values;  // box: radius, border, softness, 0; ring: width, from, to, 1
    Color fill, border;
  };

  static uint32_t Pack(const Color& color);

  // Everything added afterwards is cut at this rectangle (canvas pixels, before the transform's rotation).
  void PushClip(const Rect& clip);  // inside the clip that holds now
  void PopClip();
  // Applied to what is added afterwards, for elements that are scaled or turned.
  void SetTransform(const Matrix4& transform);

  void Triangles(const std::shared_ptr<Texture>& texture, std::span<const DrawVertex> vertices,
                 std::span<const uint32_t> indices);
  void Quad(const std::shared_ptr<Texture>& texture, const Rect& rect, const Rect& uv, const Color& color);
  void Box(const DrawBox& box);
  void Ring(const DrawRing& ring);
  void Clear();

  const std::vector<Batch>& Batches() const { return batches_; }
  const std::vector<DrawVertex>& Vertices() const { return vertices_; }
  const std::vector<uint32_t>& Indices() const { return indices_; }
  const std::vector<Shape>& Shapes() const { return shapes_; }

 private:
  Batch& BatchFor(const std::shared_ptr<Texture>& texture, bool shapes);

  std::vector<Batch> batches_;
  std::vector<DrawVertex> vertices_;
  std::vector<uint32_t> indices_;
  std::vector<Shape> shapes_;
  std::vector<Rect> clips_;
  Matrix4 transform_;
};

}  // namespace engine
