// How a text looks and what it does when its box is small. Lengths are canvas pixels.
#pragma once
#include <cstdint>

#include "engine/base/enumerators.h"
#include "engine/base/math.h"

namespace engine {

template <class T>
class Members;

enum class FontWeight : uint8_t { REGULAR, MEDIUM, SEMI_BOLD, BOLD };
ENUMERATORS(FontWeight, REGULAR, MEDIUM, SEMI_BOLD, BOLD)
enum class HorizontalAlignment : uint8_t { LEFT, CENTER, RIGHT };
ENUMERATORS(HorizontalAlignment, LEFT, CENTER, RIGHT)
enum class VerticalAlignment : uint8_t { TOP, MIDDLE, BOTTOM };
ENUMERATORS(VerticalAlignment, TOP, MIDDLE, BOTTOM)

struct TextStyle {
  static constexpr const char* typeName = "TextStyle";
  static void Describe(Members<TextStyle>& members);
  FontWeight weight = FontWeight::REGULAR;
  bool italic = false;
  float size = 14;
  float lineHeight = 0;     // at this size; 0 as the font has it
  float letterSpacing = 0;  // more room after each character, at this size
  Color color = WHITE;
  float outline = 0;  // width around the letters, for texts on the map
  Color outlineColor = BLACK;
  HorizontalAlignment horizontal = HorizontalAlignment::LEFT;
  VerticalAlignment vertical = VerticalAlignment::TOP;

  bool markup = true;          // reads tags; a text field shows them instead
  bool tabularDigits = false;  // every digit as wide as "0"
  bool wrap = true;
  bool ellipsis = false;  // "…" where the text leaves its box; otherwise it runs over
  int maxLines = 0;       // 0: no limit
  float minSize = 0;      // with a maximum: the largest size between them that fits the box,
  float maxSize = 0;      // in place of `size`

  bool operator==(const TextStyle&) const = default;
};

}  // namespace engine
