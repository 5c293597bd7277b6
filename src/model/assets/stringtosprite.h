#pragma once
#include <filesystem>
#include <string_view>

#include "engine/graphics/atlas.h"

namespace corvantis {

// Pictures by name: "Vehicles/ve_polcar". They are all read at the start, so that no frame waits for one.
class StringToSprite {
 public:
  // The PNG files in a folder below the root, named by their paths without the ending. A broken one is logged.
  void LoadFolder(const std::filesystem::path& root, const std::filesystem::path& folder);
  // In the place of one that has this name.
  void Add(std::string_view name, const engine::Picture& picture) { atlas_.Add(name, picture); }

  // Empty for an unknown name.
  engine::Sprite GetSprite(std::string_view name) const { return atlas_.Find(name); }
  bool SpriteContains(std::string_view name) const { return static_cast<bool>(GetSprite(name)); }

 private:
  engine::Atlas atlas_{2048, engine::Texture::Filter::MIPMAPS};
};

}  // namespace corvantis
