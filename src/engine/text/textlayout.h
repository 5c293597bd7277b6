// A text ready to be measured, placed in a box and drawn.
// Positions count from the bottom left corner of the box, y up; indices are bytes of the text.
//
// Tags: <b> <i> <size=20> <size=120%> <color=red> <color=#RRGGBB[AA]> <align=center> <sup> <sub> <link="id">
// <sprite name="shield"> <voffset=0.3em> <margin=1em>, and without an end <pos=50%> <space=1em>.
// Unknown ones stay text.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/textstyle.h"

namespace engine {

class DrawList;
class Fonts;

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

  TextLayout() = default;
  TextLayout(Fonts& fonts, std::string text, const TextStyle& style);

  // On as many lines as the text has itself.
  float PreferredWidth() const;
  // Wrapped at this width, if the style wraps.
  float PreferredHeight(float width) const;

  // Places the text; do so before what stands below. A side of 0 is without limit. Cheap when nothing changed.
  void Fit(Vector2 box);

  Vector2 Size() const { return size_; }        // of the placed text
  float FontSize() const { return fontSize_; }  // the automatic one, where the style asks for it
  bool IsCut() const { return isCut_; }         // not all of it is shown
  const std::vector<Line>& Lines() const { return lines_; }

  // The id of the link at this point, or an empty text.
  std::string_view LinkAt(Vector2 point) const;
  Caret CaretAt(size_t index) const;
  size_t IndexAt(Vector2 point) const;

  // `scale` is the number of screen pixels in one canvas pixel: glyphs are drawn for it and stand on whole ones.
  void Draw(DrawList& list, Vector2 corner, float scale = 1, const Color& tint = WHITE) const;

 private:
  Vector2 size_;
  float fontSize_ = 0;
  bool isCut_ = false;
  std::vector<Line> lines_;
};

}  // namespace engine
