// Reads the tags of a text. What can't be read as a tag is text.
#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/text/textstyle.h"

namespace engine {

struct TextLength {
  enum class Unit : uint8_t { PIXELS, EM, PERCENT };
  float value = 0;
  Unit unit = Unit::PIXELS;

  float In(float em, float whole) const {
    return value * (unit == Unit::EM ? em : unit == Unit::PERCENT ? whole / 100 : 1);
  }
};

// What the tags around a piece of text ask for.
struct TextFormat {
  bool bold = false, italic = false;
  TextLength size{100, TextLength::Unit::PERCENT};  // of the style's
  float scale = 1, lift = 0;                        // of raised and lowered text; lift in parts of the size
  TextLength offset, margin;
  std::optional<HorizontalAlignment> alignment;
  std::optional<Color> color;
  std::string_view link;

  float SizeAt(float styleSize) const;
};

struct TextPiece {
  enum class Kind : uint8_t { TEXT, SPRITE, SPACE, POSITION };
  Kind kind = Kind::TEXT;
  uint16_t format = 0;
  std::string_view source = {};  // the tag itself for all but text
  std::string_view sprite = {};
  TextLength length = {};
};

struct Markup {
  std::vector<TextFormat> formats;
  std::vector<TextPiece> pieces;
};

// "#RRGGBB", "#RRGGBBAA", the same without "#", or a name.
std::optional<Color> ReadColor(std::string_view text);

// The result refers to the text.
Markup ReadMarkup(std::string_view text);

}  // namespace engine
