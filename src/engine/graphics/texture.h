// A picture that can be drawn. It knows nothing of the graphics card: the renderer takes what changed
// when it next draws with it, so textures work the same without a window.
// Texture coordinates start at the bottom left of the picture.
#pragma once
#include <algorithm>
#include <memory>

#include "engine/base/math.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/revision.h"
#include "engine/graphics/sprite.h"

namespace engine {

struct CardTexture;

class Texture {
 public:
  enum class Filter { SMOOTH, MIPMAPS, NEAREST };

  explicit Texture(Picture picture, Filter filter = Filter::SMOOTH, bool repeats = false)
      : width_(picture.width),
        height_(picture.height),
        picture_(std::move(picture)),
        filter_(filter),
        repeats_(repeats) {}
  // One that a camera draws into. Its pixels are on the graphics card only: Renderer::Read fetches them.
  Texture(int width, int height) : width_(width), height_(height), target_(true) {}
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }
  bool IsTarget() const { return target_; }
  Filter GetFilter() const { return filter_; }
  bool Repeats() const { return repeats_; }
  const Picture& Pixels() const { return picture_; }
  uint64_t Revision() const { return revision_; }
  // The coordinates of a part that is given as pictures are: in pixels, from the top left.
  Rect Part(int x, int y, int width, int height) const {
    return {static_cast<float>(x) / width_, 1 - static_cast<float>(y + height) / height_,
            static_cast<float>(width) / width_, static_cast<float>(height) / height_};
  }

  // For atlases that grow: change pixels, then say which rows changed.
  Picture& Change(int firstRow, int rows) {
    const int first = changedRows_ ? std::min(changedFrom_, firstRow) : firstRow;
    const int end = changedRows_ ? std::max(changedFrom_ + changedRows_, firstRow + rows) : firstRow + rows;
    changedFrom_ = first, changedRows_ = end - first;
    revision_ = NewRevision();
    return picture_;
  }

 private:
  friend class TextureStore;
  int width_, height_;
  Picture picture_;
  Filter filter_ = Filter::SMOOTH;
  bool repeats_ = false, target_ = false;
  int changedFrom_ = 0, changedRows_ = 0;
  uint64_t revision_ = NewRevision();
  std::shared_ptr<CardTexture> card_;  // the renderer's, none until it was drawn
};

// For a picture that has no place in an atlas.
inline Sprite SpriteOf(Picture picture) {
  const Vector2 size(static_cast<float>(picture.width), static_cast<float>(picture.height));
  return {.texture = std::make_shared<Texture>(std::move(picture), Texture::Filter::MIPMAPS), .size = size};
}

}  // namespace engine
