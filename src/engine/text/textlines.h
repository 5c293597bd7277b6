// Where the lines of a text end, for letters of one size in one box.
#pragma once
#include <cstddef>
#include <vector>

#include "engine/text/textcontent.h"

namespace engine {

class TextLines {
 public:
  struct Line {
    size_t first = 0, end = 0;  // glyphs
    size_t next = 0;            // where the next line begins
    size_t ellipsis = 0;        // the glyph shown behind the end, or 0
    float width = 0;            // without blanks at its end
    float ascent = 0, descent = 0;
    bool splitsWord = false;

    float Height() const { return ascent + descent; }
  };

  // `size` is that of the style's letters. A side of the box that is 0 is without limit.
  TextLines(const TextContent& content, float size, Vector2 box);

  const std::vector<Line>& All() const { return lines_; }
  float Width() const;
  float Height() const;
  bool FitTheBox() const;
  // Leaves out what the style doesn't want to show. True when something is lost.
  bool Cut();

  // At both sides of the line.
  float Margin(const Line& line) const;
  // How far the glyph moves the pen that stands at `from`.
  float Advance(const TextContent::Glyph& glyph, float from) const;

 private:
  Line Take(size_t first) const;
  void Measure(Line& line) const;
  size_t CountShown() const;
  void Shorten(Line& line) const;

  const TextContent& content_;
  const float size_;
  const Vector2 box_;
  std::vector<Line> lines_;
};

}  // namespace engine
