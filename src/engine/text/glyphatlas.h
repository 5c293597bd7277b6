// Letters as pictures, drawn once for each size at which they are seen.
#pragma once
#include <cstdint>
#include <unordered_map>

#include "engine/graphics/atlas.h"

namespace engine {

class FontSet;
class Quads;

struct LetterLook {
  uint8_t face;
  uint32_t glyph;
  float size;         // both in screen pixels
  float outline = 0;  // above 0 the letter grows by this much
};

class GlyphAtlas {
 public:
  explicit GlyphAtlas(FontSet& fonts) : fonts_(fonts) {}

  // The pen is in screen pixels; `scale` is the number of them in a pixel of the quads.
  void Draw(Quads& quads, const LetterLook& letter, Vector2 pen, float scale, uint32_t color);

 private:
  struct Image {
    Sprite sprite;   // none for letters that show nothing
    Vector2 corner;  // its bottom left, from the pen
  };

  const Image& Find(const LetterLook& letter, int place);
  Image Render(const LetterLook& letter, float fraction);

  FontSet& fonts_;
  Atlas atlas_;
  std::unordered_map<uint64_t, Image> images_;
};

}  // namespace engine
