// A part of a texture: what an atlas gives for a name, what an image or a sprite in the world shows.
#pragma once
#include <memory>

#include "engine/base/math.h"

namespace engine {

class Texture;

struct Sprite {
  std::shared_ptr<Texture> texture = nullptr;
  Rect uv{0, 0, 1, 1};
  Vector2 size = {};  // of the picture, in its pixels

  explicit operator bool() const { return texture != nullptr; }
};

}  // namespace engine
