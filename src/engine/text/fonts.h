// The fonts of the interface and the pictures that texts can hold. Measures the same with or without a window.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>

#include "engine/base/math.h"

namespace engine {

class FontSet;
class GlyphAtlas;
class Texture;
class WordCache;

// A picture in a text, as high as the text's size.
struct InlineSprite {
  std::shared_ptr<Texture> texture;
  Rect uv;
  float aspect = 1;  // width by height
};
using SpriteLookup = std::function<std::optional<InlineSprite>(std::string_view name)>;

// Outlives every layout made with it. For the main thread.
class Fonts {
 public:
  // The data folder's "Fonts". Throws where the text fonts are missing.
  explicit Fonts(const std::filesystem::path& folder);
  ~Fonts();

  // Finds the pictures of <sprite name="…">; names that it doesn't know are looked up among the icons.
  void SetSprites(SpriteLookup lookup) { sprites_ = std::move(lookup); }

 private:
  friend class TextLayout;
  std::unique_ptr<FontSet> set_;
  std::unique_ptr<WordCache> words_;
  std::unique_ptr<GlyphAtlas> atlas_;
  SpriteLookup sprites_;
};

}  // namespace engine
