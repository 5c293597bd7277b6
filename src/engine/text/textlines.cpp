/*
 * Breaks a row of glyphs into lines and shortens what the box or the style has no room for. The
 * constructor calls Take for each line and Measure for its height, starting where the line before
 * left off. After that the lines can be asked whether they fit, or Cut can drop and shorten them,
 * which changes the results of Width and Height.
 */
#include "engine/text/textlines.h"

#include <algorithm>
#include <limits>

namespace engine {
namespace {

using GlyphKind = TextContent::Kind;

constexpr float TOLERANCE = 0.05f;  // what sums and scales may lose, in pixels

}  // namespace

TextLines::TextLines(const TextContent& content, float size, Vector2 box) : content_(content), size_(size), box_(box) {
  // Ends because the last glyph is a line end and Take moves on by at least one glyph each time.
  for (size_t next = 0; next < content.Glyphs().size(); next = lines_.back().next) {
    lines_.push_back(Take(next));
    Measure(lines_.back());
  }
}

float TextLines::Margin(const Line& line) const {
  return content_.FormatOf(content_.At(line.first)).margin.In(size_, box_.x);
}

float TextLines::Advance(const TextContent::Glyph& glyph, float from) const {
  const float own = content_.FormatOf(glyph).SizeAt(size_);
  switch (glyph.kind) {
    case GlyphKind::LINE_END:
      return 0;
    case GlyphKind::SPACE:
      return content_.LengthOf(glyph).In(own, box_.x);
    case GlyphKind::POSITION:
      // A position is counted from the line's start, so the pen may also move back: to 50 from 70
      // is -20.
      return content_.LengthOf(glyph).In(own, box_.x) - from;
    default:
      return glyph.advance * own;
  }
}

// Blanks move the pen but neither widen the line nor overflow it. With letters of 10, a blank of 5
// and a box of 40, "ab cd" reaches 45 at the d, so the line goes back to the break before the c,
// with width 20.
TextLines::Line TextLines::Take(size_t first) const {
  Line line{.first = first};
  const bool wraps = box_.x > 0 && content_.Style().wrap;
  const float limit = wraps ? box_.x - 2 * Margin(line) + TOLERANCE : std::numeric_limits<float>::infinity();
  size_t lastBreak = first;
  float pen = 0, widthAtBreak = 0;
  for (size_t i = first;; ++i) {
    const TextContent::Glyph& glyph = content_.Glyphs()[i];
    if (glyph.kind == GlyphKind::LINE_END) {
      line.end = i, line.next = i + 1;
      return line;
    }
    if (glyph.breaksBefore) lastBreak = i, widthAtBreak = line.width;
    pen += Advance(glyph, pen);
    if (glyph.kind == GlyphKind::BLANK) continue;
    // The first glyph stays even if it is too wide, or the line would be empty and the next one
    // begin at the same place. Without a break behind the line's start, the word is split before
    // this glyph.
    if (pen > limit && i > first) {
      line.splitsWord = lastBreak == first;
      if (!line.splitsWord) line.width = widthAtBreak;
      line.end = line.next = line.splitsWord ? i : lastBreak;
      return line;
    }
    line.width = pen;
  }
}

void TextLines::Measure(Line& line) const {
  int measured = -1;
  // An empty line still measures one glyph, its line end, and so keeps a height.
  for (size_t i = line.first; i < std::max(line.end, line.first + 1); ++i) {
    const TextContent::Glyph& glyph = content_.Glyphs()[i];
    if (glyph.kind == GlyphKind::SPRITE) {
      // A sprite of size 16 with an offset of -1/8 reaches 2 below the baseline and 14 above.
      const float size = content_.FormatOf(glyph).SizeAt(size_), below = -glyph.offset.y * size;
      line.ascent = std::max(line.ascent, size - below);
      line.descent = std::max(line.descent, below);
      continue;
    }
    if (glyph.format == measured) continue;
    measured = glyph.format;
    const float own = content_.FormatOf(glyph).SizeAt(size_);
    line.ascent = std::max(line.ascent, content_.Ascent() * own);
    line.descent = std::max(line.descent, content_.Descent() * own);
  }
}

float TextLines::Width() const {
  float width = 0;
  for (const Line& line : lines_) width = std::max(width, line.width + 2 * Margin(line));
  return width;
}

float TextLines::Height() const {
  float height = 0;
  for (const Line& line : lines_) height += line.Height();
  return height;
}

// A size at which a word has to be split counts as too large, even if the lines have room.
bool TextLines::FitTheBox() const {
  const int most = content_.Style().maxLines;
  return (most <= 0 || lines_.size() <= static_cast<size_t>(most)) && (box_.x <= 0 || Width() <= box_.x + TOLERANCE) &&
         (box_.y <= 0 || Height() <= box_.y + TOLERANCE) &&
         std::ranges::none_of(lines_, [](const Line& line) { return line.splitsWord; });
}

size_t TextLines::CountShown() const {
  const TextStyle& style = content_.Style();
  size_t count = lines_.size();
  if (style.maxLines > 0) count = std::min(count, static_cast<size_t>(style.maxLines));
  // Only a style with an ellipsis drops lines for lack of height; otherwise they run out of the
  // box. One line stays in any case.
  if (!style.ellipsis || box_.y <= 0) return count;
  float height = 0;
  for (size_t i = 0; i < count; ++i)
    if ((height += lines_[i].Height()) > box_.y + TOLERANCE) return std::max<size_t>(i, 1);
  return count;
}

bool TextLines::Cut() {
  const auto hidden = lines_.begin() + CountShown();
  // Hidden lines that are empty or hold only blanks are no loss and bring no ellipsis.
  bool isCut = std::any_of(hidden, lines_.end(), [](const Line& line) { return line.width > 0; });
  lines_.erase(hidden, lines_.end());
  if (!content_.Style().ellipsis) return isCut;
  if (isCut) Shorten(lines_.back());
  for (Line& line : lines_) {
    // Catches lines that are too wide, as when the style doesn't wrap. The last line may have its
    // ellipsis already.
    if (box_.x <= 0 || line.ellipsis || line.width + 2 * Margin(line) <= box_.x + TOLERANCE) continue;
    Shorten(line);
    isCut = true;
  }
  return isCut;
}

// Keeps the glyphs that fit beside the ellipsis: with letters and ellipsis of 10 in a box of 50,
// four letters stay. If none fits, the ellipsis stands alone.
void TextLines::Shorten(Line& line) const {
  const size_t end = line.end;
  line.ellipsis = content_.EllipsisLike(content_.At(line.first));
  const float ellipsis = Advance(content_.At(line.ellipsis), 0);
  const float limit =
      box_.x > 0 ? box_.x - 2 * Margin(line) - ellipsis + TOLERANCE : std::numeric_limits<float>::infinity();
  float pen = 0;
  line.end = line.first, line.width = ellipsis;
  for (size_t i = line.first; i < end; ++i) {
    const TextContent::Glyph& glyph = content_.Glyphs()[i];
    pen += Advance(glyph, pen);
    if (pen > limit) break;
    // Skipped so that the ellipsis follows the last visible glyph directly, in that glyph's
    // format.
    if (glyph.kind == GlyphKind::BLANK) continue;
    line.end = i + 1, line.width = pen + ellipsis;
    line.ellipsis = content_.EllipsisLike(glyph);
  }
}

}  // namespace engine
