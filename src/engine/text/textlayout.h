// A text ready to be measured, placed in a box and drawn.
// Positions count from the bottom left corner of the box, y up; indices are bytes of the text.
//
// Tags: <b> <i> <size=20> <size=120%> <color=red> <color=#RRGGBB[AA]> <align=center> <sup> <sub> <link="id">
// <voffset=0.3em> <margin=1em>; without an end <sprite name="shield"> <pos=50%> <space=1em>. Unknown ones stay text.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/textstyle.h"

namespace engine {

class DrawList;
class Fonts;
class Quads;
class TextContent;
class TextLines;

class TextLayout {
 public:
  struct Line {
    size_t first = 0, end = 0;  // the line's part of the text
    Rect rect;
    float baseline = 0;
  };
  struct Caret {
    Vector2 bottom;
    float height = 0;
  };

  TextLayout() = default;  // without a text
  TextLayout(Fonts& fonts, std::string text, const TextStyle& style);

  // On as many lines as the text has itself.
  float PreferredWidth() const;
  // Wrapped at this width, if the style wraps.
  float PreferredHeight(float width) const;

  // Places the text; what stands below is about that. A side of 0 is without limit. Cheap when nothing changed.
  void Fit(Vector2 box);

  Vector2 Size() const { return size_; }        // of the placed text
  float FontSize() const { return fontSize_; }  // the automatic one, where the style asks for it
  bool IsCut() const { return isCut_; }         // not all of it is shown
  const std::vector<Line>& Lines() const { return lines_; }

  // The id of the link at this point, or an empty text.
  std::string_view LinkAt(Vector2 point) const;
  Caret CaretAt(size_t index) const;
  size_t IndexAt(Vector2 point) const;

  // `scale` is the number of screen pixels in one canvas pixel: letters are drawn for it and stand on whole ones.
  // Cheapest where it was drawn last.
  void Draw(DrawList& list, Vector2 corner, float scale = 1, const Color& tint = WHITE) const;

 private:
  struct Drawing;
  struct Letter {
    uint32_t glyph;  // in the content
    uint32_t line;
    Vector2 pen;
    float advance;
  };

  void Place(const TextLines& lines);
  std::vector<uint32_t> OrderOf(size_t first, size_t end, size_t ellipsis) const;
  size_t LineAt(float y) const;
  std::string_view TextOf(const Letter& letter) const;
  bool RunsFromRight(const Letter& letter) const;
  void DrawLetters(Quads& quads, Vector2 corner, float scale, const Color& tint, float outline) const;

  std::shared_ptr<const TextContent> content_;
  Vector2 box_{-1, -1}, size_;
  float fontSize_ = 0;
  bool isCut_ = false;
  std::vector<Line> lines_;
  std::vector<Letter> letters_;  // line by line, from left to right
  mutable std::shared_ptr<const Drawing> drawing_;
};

}  // namespace engine
