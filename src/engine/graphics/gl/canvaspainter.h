// Draws canvas geometry. Large boxes have a program of their own, which reads no texture, and so have rings and
// polygons: what they compute would cost every pixel of the rest too.
#pragma once
#include "engine/graphics/canvasgeometry.h"
#include "engine/graphics/gl/program.h"
#include "engine/graphics/gl/texturestore.h"
#include "engine/graphics/renderer.h"

namespace engine {

class CanvasPainter {
 public:
  CanvasPainter(CardObjects& objects, TextureStore& textures);

  void Upload(const CanvasGeometry& geometry);
  // Some runs of what was uploaded last.
  void Draw(const CanvasGeometry& geometry, size_t firstRun, size_t endRun, const Matrix4& matrix,
            Renderer::Statistics& statistics);

 private:
  struct Look {
    Program program;
    GLint matrix;
    explicit Look(const std::string& options);
  };

  const Look& LookOf(const CanvasGeometry::Run& run) const;

  TextureStore& textures_;
  Look pictured_{"#define PICTURED\n"}, plain_{""}, curved_{"#define CURVED\n"};
  CardObject array_, vertices_, indices_, records_, recordTexture_;
};

}  // namespace engine
