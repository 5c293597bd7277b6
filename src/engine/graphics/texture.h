// A picture that can be drawn. It knows nothing of the graphics card: the renderer takes what changed
// when it first draws with it, so textures work the same without a window.
#pragma once
#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/graphics/picture.h"

namespace engine {

class Texture {
 public:
  enum class Filter { SMOOTH, MIPMAPS, NEAREST };

  explicit Texture(Picture picture, Filter filter = Filter::SMOOTH, bool repeats = false)
      : picture_(std::move(picture)), filter_(filter), repeats_(repeats) {}
  ~Texture() {
    if (release_) release_();
  }
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return picture_.width; }
  int Height() const { return picture_.height; }
  Filter GetFilter() const { return filter_; }
  bool Repeats() const { return repeats_; }
  const Picture& Pixels() const { return picture_; }

  // For atlases that grow: change pixels, then say which rows changed.
  Picture& Change(int firstRow, int rows) {
    const int first = changedRows_ ? std::min(changedFrom_, firstRow) : firstRow;
    const int end = changedRows_ ? std::max(changedFrom_ + changedRows_, firstRow + rows) : firstRow + rows;
    changedFrom_ = first, changedRows_ = end - first;
    return picture_;
  }

 private:
  friend class Renderer;
  Picture picture_;
  Filter filter_;
  bool repeats_;
  int changedFrom_ = 0, changedRows_ = 0;
  uint32_t handle_ = 0;            // the renderer's, 0 until it was drawn
  std::function<void()> release_;  // gives the handle back
};

}  // namespace engine
