// Many small pictures on few textures, found by name, so that they are drawn together.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/graphics/picture.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace engine {

class Atlas {
 public:
  explicit Atlas(int pageSize = 1024, Texture::Filter filter = Texture::Filter::SMOOTH)
      : pageSize_(pageSize), filter_(filter) {}

  // Those that fill most of a page, or more, get a texture of their own. A name added again shows the new picture.
  Sprite Add(std::string_view name, const Picture& picture);
  // Without a name: for glyphs and others that keep their sprite themselves.
  Sprite Add(const Picture& picture);
  // An empty sprite when there is none.
  Sprite Find(std::string_view name) const;
  size_t PageCount() const { return pages_.size() + ownTextures_; }
  // The pixels that a picture of this size takes where all are like it: rows and pages are seldom full.
  static int64_t RoomFor(int width, int height, int pageSize);

 private:
  // The lower edge of the room that is left, from left to right.
  struct Step {
    int x, y, width;
  };
  struct Page {
    std::shared_ptr<Texture> texture;
    std::vector<Step> steps;
  };
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };

  static std::optional<Vector2Int> Place(Page& page, int width, int height);

  int pageSize_;
  Texture::Filter filter_;
  std::vector<Page> pages_;
  size_t ownTextures_ = 0;
  std::unordered_map<std::string, Sprite, Hash, std::equal_to<>> names_;
};

}  // namespace engine
