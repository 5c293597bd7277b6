// A text as glyphs in the order of reading. Nothing here depends on the size of the letters or the room for them, so
// that a text is shaped once however often it is placed.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/text/directions.h"
#include "engine/text/markup.h"
#include "engine/text/textstyle.h"

namespace engine {

class Fonts;
struct FontLook;

class TextContent {
 public:
  enum class Kind : uint8_t { LETTER, BLANK, SPRITE, SPACE, POSITION, LINE_END };
  struct Glyph {
    Kind kind = Kind::LETTER;
    uint8_t face = 0;
    uint8_t level = 0;  // odd ones run from right to left
    bool breaksBefore = false;
    uint16_t format = 0;
    uint32_t index = 0;  // of its first byte in the text
    uint32_t id = 0;     // in the font; number of the sprite or length
    float advance = 0;   // both in parts of the size
    Vector2 offset = {};
  };

  TextContent(Fonts& fonts, std::string text, const TextStyle& style);
  TextContent(const TextContent&) = delete;
  TextContent& operator=(const TextContent&) = delete;

  Fonts& GetFonts() const { return fonts_; }
  const std::string& Text() const { return text_; }
  const TextStyle& Style() const { return style_; }
  const std::vector<Glyph>& Glyphs() const { return glyphs_; }  // the last one is a line end
  // Glyphs by number: behind those of the text stands a "…" for each format, if the style asks for it.
  const Glyph& At(size_t number) const {
    return number < glyphs_.size() ? glyphs_[number] : ellipses_[number - glyphs_.size()];
  }
  size_t EllipsisLike(const Glyph& glyph) const { return glyphs_.size() + glyph.format; }
  const TextFormat& FormatOf(const Glyph& glyph) const { return formats_[glyph.format]; }
  const Sprite& SpriteOf(const Glyph& glyph) const { return sprites_[glyph.id]; }
  const TextLength& LengthOf(const Glyph& glyph) const { return lengths_[glyph.id]; }
  // Of a line above and below its baseline, in parts of the size.
  float Ascent() const { return ascent_; }
  float Descent() const { return descent_; }
  uint8_t BaseLevel() const { return directions_.base; }
  bool RunsBothWays() const { return !directions_.levels.empty(); }

 private:
  void AddText(const TextPiece& piece);
  void AddWord(const TextPiece& piece, size_t first, size_t end, Kind kind);
  void AddSprite(const TextPiece& piece);
  void AddEllipses();
  void Add(const TextPiece& piece, size_t index, Glyph glyph);
  FontLook LookOf(const TextFormat& format) const;

  Fonts& fonts_;
  const std::string text_;
  const TextStyle style_;
  float ascent_, descent_;
  std::vector<TextFormat> formats_;
  std::vector<Glyph> glyphs_, ellipses_;
  std::vector<Sprite> sprites_;
  std::vector<TextLength> lengths_;
  Directions directions_;
};

}  // namespace engine
