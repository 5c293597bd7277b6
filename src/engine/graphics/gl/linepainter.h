// Draws line meshes. Every segment is a rectangle on the screen in which the shader measures the distance to the
// line, so widths and edges are exact at every height of the camera.
#pragma once
#include "engine/graphics/camera.h"
#include "engine/graphics/gl/meshstore.h"
#include "engine/graphics/gl/program.h"
#include "engine/graphics/gl/texturestore.h"
#include "engine/graphics/renderer.h"

namespace engine {

class LinePainter {
 public:
  LinePainter(CardObjects& objects, TextureStore& textures, MeshStore& meshes);

  // `pixelsPerUnit`: where the lines are, for dashes.
  void Draw(LineMesh& lines, const LineStyle& style, const Matrix4& transform, const Camera& camera,
            float pixelsPerUnit, Renderer::Statistics& statistics);

 private:
  void BindCorners(size_t count);

  TextureStore& textures_;
  MeshStore& meshes_;
  Program program_;
  CardObject array_, indices_;
  size_t indexCount_ = 0;
  struct {
    GLint matrix, view, color, casingColor, widths, dashes, part, scales, texture, isCasing;
  } at_;
};

}  // namespace engine
