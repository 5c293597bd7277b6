// Something to draw into: the screen of the frame, or a texture. Colours in it are premultiplied.
#pragma once
#include "engine/graphics/gl/cardobject.h"
#include "engine/graphics/picture.h"

namespace engine {

class RenderTarget {
 public:
  RenderTarget(CardObjects& objects, int width, int height, int samples);

  void Bind();
  // Brings what was drawn into the texture; binds other framebuffers.
  void Finish();
  const CardObject& Texture() const { return texture_; }
  // To the window's own buffer.
  void CopyToWindow(int width, int height);
  Picture Read();

  int Width() const { return width_; }
  int Height() const { return height_; }

  bool hasDepth = true;  // false: none was written since it was cleared

 private:
  int width_, height_;
  bool isMultisampled_ = false;
  CardObject framebuffer_, color_, depth_;  // drawn into
  CardObject resolvedFramebuffer_, texture_;
};

}  // namespace engine
