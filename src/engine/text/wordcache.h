// Words as glyphs. Texts change often, their words seldom: a word is shaped once for every look it has.
#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/fontset.h"

struct hb_buffer_t;

namespace engine {

struct FontLook {
  FontWeight weight = FontWeight::REGULAR;
  bool italic = false;
  bool tabularDigits = false;
};

// Lengths are parts of the text's size.
struct ShapedGlyph {
  uint32_t id;
  uint32_t index;  // of its first byte in the word
  float advance;
  Vector2 offset;
  uint8_t face;
  bool breaksBefore;  // a line may end before it
};

class WordCache {
 public:
  explicit WordCache(FontSet& fonts);
  ~WordCache();

  // In the order of reading. Stays until the next call.
  const std::vector<ShapedGlyph>& Shape(std::string_view word, const FontLook& look, bool rightToLeft = false);

 private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  using Words = std::unordered_map<std::string, std::vector<ShapedGlyph>, Hash, std::equal_to<>>;
  struct Breaks;

  std::vector<ShapedGlyph> ShapeNew(std::string_view word, const FontLook& look, bool rightToLeft);
  void ShapePart(std::string_view word, size_t first, size_t end, const FontFace& face, const FontLook& look,
                 bool rightToLeft, std::vector<ShapedGlyph>& glyphs);

  FontSet& fonts_;
  std::array<Words, 32> words_;  // by look and direction
  size_t count_ = 0;
  std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer_;
  std::unique_ptr<Breaks> breaks_;
};

}  // namespace engine
