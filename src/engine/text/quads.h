// Rectangles of pictures, kept ready for a draw list.
#pragma once
#include <memory>
#include <vector>

#include "engine/graphics/drawlist.h"
#include "engine/graphics/sprite.h"

namespace engine {

class Quads {
 public:
  explicit Quads(size_t expected) : expected_(expected) {}
  void Add(const Sprite& sprite, Vector2 from, Vector2 to, uint32_t color);
  void Draw(DrawList& list) const;

 private:
  // Neighbours on the same texture.
  struct Part {
    std::shared_ptr<Texture> texture;
    std::vector<DrawVertex> vertices;
  };
  size_t expected_;
  std::vector<Part> parts_;
};

}  // namespace engine
