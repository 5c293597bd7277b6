/*
 * Draws into a texture, with several samples a pixel if wanted. With them, drawing goes to the
 * renderbuffers of framebuffer_, and Finish averages the samples into resolvedFramebuffer_, which
 * holds the texture; otherwise resolvedFramebuffer_ is drawn into directly and Finish has nothing
 * to do. CopyToWindow and Read call Finish themselves, but any other use of the texture needs it
 * first. Only the constructor restores a framebuffer binding, so call Bind again before drawing
 * on.
 */
#include "engine/graphics/gl/rendertarget.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace engine {
namespace {

void CheckComplete() {
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
    throw std::runtime_error("The graphics driver can't draw into a texture of this size");
}

// With 0 samples this is ordinary storage.
CardObject CreateRenderbuffer(CardObjects& objects, GLenum format, int width, int height, int samples) {
  CardObject buffer = objects.Create(CardKind::RENDERBUFFER);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer.Name());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
  return buffer;
}

}  // namespace

RenderTarget::RenderTarget(CardObjects& objects, int width, int height, int samples) : width_(width), height_(height) {
  GLint before = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
  texture_ = objects.Create(CardKind::TEXTURE);
  glBindTexture(GL_TEXTURE_2D, texture_.Name());
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  // The default filter wants smaller levels, which this texture lacks; it would be incomplete
  // without this line.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  resolvedFramebuffer_ = objects.Create(CardKind::FRAMEBUFFER);
  glBindFramebuffer(GL_FRAMEBUFFER, resolvedFramebuffer_.Name());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_.Name(), 0);

  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  samples = std::min(samples, most);
  isMultisampled_ = samples > 1;
  depth_ = CreateRenderbuffer(objects, GL_DEPTH24_STENCIL8, width, height, isMultisampled_ ? samples : 0);
  if (isMultisampled_) {
    // Checks the framebuffer that holds the texture, before another one is bound in its place.
    CheckComplete();
    color_ = CreateRenderbuffer(objects, GL_RGBA8, width, height, samples);
    framebuffer_ = objects.Create(CardKind::FRAMEBUFFER);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_.Name());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color_.Name());
  }
  // Goes to the framebuffer bound last, which is the one that will be drawn into. Its colour and
  // depth need equal sample counts.
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_.Name());
  CheckComplete();

  // It may be shown before anything was drawn.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  Finish();
  glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
}

void RenderTarget::Bind() {
  glBindFramebuffer(GL_FRAMEBUFFER, isMultisampled_ ? framebuffer_.Name() : resolvedFramebuffer_.Name());
}

void RenderTarget::Finish() {
  if (!isMultisampled_) return;
  // A scissor left on would cut the copy as well.
  glDisable(GL_SCISSOR_TEST);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_.Name());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, resolvedFramebuffer_.Name());
  glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void RenderTarget::CopyToWindow(int width, int height) {
  // Samples can't be averaged and scaled in one copy, so they are resolved at their own size first
  // and fitted to the window below.
  Finish();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, resolvedFramebuffer_.Name());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, width_, height_, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Picture RenderTarget::Read() {
  Finish();
  Picture picture(width_, height_);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, resolvedFramebuffer_.Name());
  glPixelStorei(GL_PACK_ALIGNMENT, 4);
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());

  const size_t row = static_cast<size_t>(width_) * 4;
  // OpenGL delivers the bottom row first. With an odd height the middle row stays where it is.
  for (int y = 0; y < height_ / 2; ++y)
    std::swap_ranges(picture.At(0, y), picture.At(0, y) + row, picture.At(0, height_ - 1 - y));
  // Divides the colour by alpha again, rounding to nearest: 64 at alpha 128 gives (64 * 255 + 64)
  // / 128 = 128. Alpha 0 would divide by zero, 255 would change nothing, and a colour greater than
  // its alpha is held at 255.
  for (size_t i = 0; i < picture.pixels.size(); i += 4) {
    const int alpha = picture.pixels[i + 3];
    if (alpha == 0 || alpha == 255) continue;
    for (int c = 0; c < 3; ++c)
      picture.pixels[i + c] = static_cast<uint8_t>(std::min(255, (picture.pixels[i + c] * 255 + alpha / 2) / alpha));
  }
  return picture;
}

}  // namespace engine
