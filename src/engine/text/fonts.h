// The fonts of the interface and the pictures that texts can hold. Measures the same with or without a window.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string_view>

#include "engine/graphics/sprite.h"

namespace engine {

class FontSet;
class GlyphAtlas;
class WordCache;

using SpriteLookup = std::function<Sprite(std::string_view name)>;

// Outlives every layout made with it. For the main thread.
class Fonts {
 public:
  // The data folder's "Fonts". Throws std::runtime_error where one is missing.
  explicit Fonts(const std::filesystem::path& folder);
  ~Fonts();
  Fonts(const Fonts&) = delete;
  Fonts& operator=(const Fonts&) = delete;
  static Fonts& Current();  // the ones made last

  // Finds the pictures of <sprite name="…">, as high as the text is large. Names for which it gives an empty
  // sprite are looked up among the icons.
  void SetSprites(SpriteLookup lookup) { sprites_ = std::move(lookup); }
  Sprite FindSprite(std::string_view name) const { return sprites_ ? sprites_(name) : Sprite(); }

  FontSet& Set() { return *set_; }
  WordCache& Words() { return *words_; }
  GlyphAtlas& Glyphs() { return *glyphs_; }

 private:
  std::unique_ptr<FontSet> set_;
  std::unique_ptr<WordCache> words_;
  std::unique_ptr<GlyphAtlas> glyphs_;
  SpriteLookup sprites_;
};

}  // namespace engine
