// Draws canvas geometry: one program for boxes, rings, polygons, pictures and letters.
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
  TextureStore& textures_;
  Program program_;
  GLint matrix_;
  CardObject array_, vertices_, indices_, records_, recordTexture_;
};

}  // namespace engine
