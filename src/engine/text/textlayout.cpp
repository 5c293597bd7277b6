/*
 * Measures a shaped text, places it in a box and draws it. Fit picks the letter size, lets
 * TextLines break and cut the lines, and has Place turn them into letters with pen positions;
 * carets, links and drawing work on those, so they need a Fit first. Measuring doesn't: it breaks
 * the lines anew and changes nothing. Draw keeps its finished quads until the text is placed again
 * or is drawn with another corner, scale or tint.
 */
#include "engine/text/textlayout.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/text/fonts.h"
#include "engine/text/fontset.h"
#include "engine/text/glyphatlas.h"
#include "engine/text/quads.h"
#include "engine/text/textlines.h"
#include "engine/text/utf8.h"

namespace engine {
namespace {

using GlyphKind = TextContent::Kind;
using Glyph = TextContent::Glyph;

constexpr float SIZE_STEP = 0.25f;  // of automatic sizes

float AutomaticSize(const TextContent& content, Vector2 box) {
  const TextStyle& style = content.Style();
  if (style.maxSize <= 0) return style.size;
  // Searches by halves for the largest step that fits, which takes for granted that smaller
  // letters fit wherever larger ones do. From 10 to 12 there are 8 steps, so tooLarge starts at 9
  // and the first try is step 4, size 11. Step 0 is never tried: the smallest size is the answer
  // even when it doesn't fit.
  int fits = 0, tooLarge = static_cast<int>(std::max(0.0f, style.maxSize - style.minSize) / SIZE_STEP) + 1;
  while (tooLarge - fits > 1) {
    const int middle = (fits + tooLarge) / 2;
    (TextLines(content, style.minSize + middle * SIZE_STEP, box).FitTheBox() ? fits : tooLarge) = middle;
  }
  return style.minSize + fits * SIZE_STEP;
}

// Whole pixels, so that a box of this size is never a hair too small.
float RoundUp(float length) { return std::ceil(length - 0.01f); }

// Which part of the room that a text leaves free stands before it, counted from the left or the bottom.
float Share(HorizontalAlignment alignment) { return static_cast<float>(alignment) / 2; }
// Turned round because y runs upwards: the alignment with the value 0 gives 1, which leaves all
// the free room below the text.
float Share(VerticalAlignment alignment) { return 1 - static_cast<float>(alignment) / 2; }

}  // namespace

struct TextLayout::Drawing {
  Vector2 corner;
  float scale;
  Color tint;
  Quads quads;
};

TextLayout::TextLayout(Fonts& fonts, std::string text, const TextStyle& style)
    : content_(std::make_shared<TextContent>(fonts, std::move(text), style)) {}

float TextLayout::PreferredWidth() const {
  if (!content_) return 0;
  const TextStyle& style = content_->Style();
  // An empty box has no limits, so nothing wraps. An automatic size counts with its maximum here,
  // as Fit can still make it smaller.
  return RoundUp(TextLines(*content_, style.maxSize > 0 ? style.maxSize : style.size, {}).Width());
}

float TextLayout::PreferredHeight(float width) const {
  if (!content_ || content_->Text().empty()) return 0;
  const TextStyle& style = content_->Style();
  TextLines lines(*content_, style.maxSize > 0 ? style.maxSize : style.size, {width, 0});
  // Without this the lines beyond the style's maximum would count towards the height.
  lines.Cut();
  return RoundUp(lines.Height());
}

void TextLayout::Fit(Vector2 box) {
  // box_ starts at -1, so the first call for a real box is never taken for a repeated one.
  if (!content_ || box == box_) return;
  box_ = box;
  fontSize_ = AutomaticSize(*content_, box);
  TextLines lines(*content_, fontSize_, box);
  isCut_ = lines.Cut();
  // Has to be set before Place, which uses this width when the box has none.
  size_ = content_->Text().empty() ? Vector2() : Vector2(lines.Width(), lines.Height());
  Place(lines);
}

void TextLayout::Place(const TextLines& lines) {
  const TextStyle& style = content_->Style();
  const float height = lines.Height();
  const float width = box_.x > 0 ? box_.x : size_.x;
  // The upper edge of the first line. A text 40 high in a box of 100 with a share of 0.5 gives 40
  // + 60 * 0.5 = 70, which leaves 30 above and below.
  float top = height + (box_.y > 0 ? (box_.y - height) * Share(style.vertical) : 0);
  lines_.clear();
  letters_.clear();
  drawing_.reset();
  for (const TextLines::Line& line : lines.All()) {
    const Glyph& first = content_->At(line.first);
    const float margin = lines.Margin(line);
    const float room = width - 2 * margin - line.width;
    // The margin is taken off both sides before the rest is shared out. For a width of 200, a
    // margin of 10 and a line of 100, room is 80, and a centred line starts at 10 + 40 = 50.
    const float left = margin + room * Share(content_->FormatOf(first).alignment.value_or(style.horizontal));
    const float baseline = top - line.ascent;
    const std::vector<uint32_t> order = OrderOf(line.first, line.end, line.ellipsis);
    float pen = left;
    if (content_->BaseLevel() & 1) {  // blanks at the end hang out on the left
      pen += line.width;
      // line.width leaves out the blanks at the end, but order contains them. Going back from the
      // right edge by all advances starts the pen left of the line by just their width.
      for (const uint32_t number : order) pen -= lines.Advance(content_->At(number), 0);
    }
    for (const uint32_t number : order) {
      const float advance = lines.Advance(content_->At(number), pen - left);
      letters_.push_back({number, static_cast<uint32_t>(lines_.size()), {pen, baseline}, advance});
      pen += advance;
    }
    top -= line.Height();
    lines_.push_back({.first = first.index,
                      .end = content_->At(line.end).index,
                      .rect = {left, top, line.width, line.Height()},
                      .baseline = baseline});
  }
}

// Gives the glyph numbers from left to right. The ellipsis joins before the levels are gathered,
// so it is ordered with the rest, at the level of the whole text.
std::vector<uint32_t> TextLayout::OrderOf(size_t first, size_t end, size_t ellipsis) const {
  std::vector<uint32_t> order(end - first);
  std::iota(order.begin(), order.end(), static_cast<uint32_t>(first));
  if (ellipsis) order.push_back(static_cast<uint32_t>(ellipsis));
  if (!content_->RunsBothWays()) return order;
  std::vector<uint8_t> levels;
  for (const uint32_t number : order) levels.push_back(content_->At(number).level);
  // Blanks at the end stay there, whatever stands before them.
  for (size_t i = order.size(); i-- > 0 && content_->At(order[i]).kind == GlyphKind::BLANK;)
    levels[i] = content_->BaseLevel();
  OrderFromLeft(levels, order);
  return order;
}

// Lines run from top to bottom, so the first whose lower edge isn't above y is the one. Points
// above the text get the first line, points below it the last. There has to be a line; callers
// check that.
size_t TextLayout::LineAt(float y) const {
  const auto line = std::ranges::find_if(lines_, [&](const Line& l) { return l.rect.y <= y; });
  return std::min<size_t>(line - lines_.begin(), lines_.size() - 1);
}

// Glyphs with the same index belong together, so the text reaches to the next glyph with another
// index. An ellipsis has the index of the text's end and gives an empty text.
std::string_view TextLayout::TextOf(const Letter& letter) const {
  const std::string_view text = content_->Text();
  const size_t first = content_->At(letter.glyph).index;
  size_t next = letter.glyph;
  while (next < content_->Glyphs().size() && content_->At(next).index == first) ++next;
  return text.substr(first, next < content_->Glyphs().size() ? content_->At(next).index - first : text.npos);
}

bool TextLayout::RunsFromRight(const Letter& letter) const { return content_->At(letter.glyph).level & 1; }

std::string_view TextLayout::LinkAt(Vector2 point) const {
  for (const Letter& letter : letters_) {
    const Rect& line = lines_[letter.line].rect;
    // The whole height of the line counts, and blanks are letters here too, so a link of several
    // words has no gaps.
    if (!Rect{letter.pen.x, line.y, letter.advance, line.height}.Contains(point)) continue;
    const std::string_view link = content_->FormatOf(content_->At(letter.glyph)).link;
    if (!link.empty()) return link;
  }
  return {};
}

TextLayout::Caret TextLayout::CaretAt(size_t index) const {
  if (lines_.empty()) return {};
  // An index at which a line begins belongs to that line, not to the end of the one before.
  size_t line = lines_.size() - 1;
  while (line > 0 && lines_[line].first > index) --line;
  const Rect& rect = lines_[line].rect;
  Caret caret{{rect.x, rect.y}, rect.height};
  // The last letter that begins before the index or at it; a ligature is divided among its characters.
  const Letter* last = nullptr;
  for (const Letter& letter : letters_)
    if (letter.line == line && letter.advance > 0 && content_->At(letter.glyph).index <= index &&
        (!last || letter.glyph > last->glyph))
      last = &letter;
  if (!last) return caret;
  const std::string_view text = TextOf(*last);
  // One character into a ligature of three that is 30 wide, the caret stands 10 from its left
  // edge, or 20 if it runs from the right. An ellipsis has no characters; dividing by at least 1
  // puts the caret before it.
  const float passed = Length(text.substr(0, index - content_->At(last->glyph).index));
  const float part = passed / std::max<size_t>(Length(text), 1);
  caret.bottom.x = last->pen.x + last->advance * (RunsFromRight(*last) ? 1 - part : part);
  return caret;
}

size_t TextLayout::IndexAt(Vector2 point) const {
  if (lines_.empty()) return 0;
  const size_t line = LineAt(point.y);
  const Letter* nearest = nullptr;
  float least = 0;
  for (const Letter& letter : letters_) {
    // Letters without an advance can't be hit, and the division by the advance below relies on
    // that.
    if (letter.line != line || letter.advance <= 0) continue;
    // 0 inside the letter, otherwise the gap to its nearer edge. Points beside the line thus find
    // its outermost letter.
    const float distance = std::max({letter.pen.x - point.x, point.x - letter.pen.x - letter.advance, 0.0f});
    if (!nearest || distance < least) nearest = &letter, least = distance;
  }
  if (!nearest) return lines_[line].first;
  const std::string_view text = TextOf(*nearest);
  const float part = Clamp01((point.x - nearest->pen.x) / nearest->advance);
  const float passed = (RunsFromRight(*nearest) ? 1 - part : part) * Length(text);
  const size_t first = content_->At(nearest->glyph).index;
  const size_t index = first + Truncate(text, RoundToInt(passed)).size();
  // Behind the last blank of a wrapped line the caret would stand in the next one.
  return line + 1 < lines_.size() && index >= lines_[line + 1].first ? first : index;
}

void TextLayout::Draw(DrawList& list, Vector2 corner, float scale, const Color& tint) const {
  if (!content_) return;
  // A new Drawing replaces the old one instead of changing it, because copies of this layout may
  // share it.
  if (!drawing_ || drawing_->corner != corner || drawing_->scale != scale || drawing_->tint != tint) {
    const auto drawing = std::make_shared<Drawing>(Drawing{corner, scale, tint, Quads(letters_.size())});
    const float outline = content_->Style().outline;
    // Outlines of all letters go in first, or they would cover the faces of their neighbours.
    if (outline > 0) DrawLetters(drawing->quads, corner, scale, tint, outline * scale);
    DrawLetters(drawing->quads, corner, scale, tint, 0);
    drawing_ = drawing;
  }
  drawing_->quads.Draw(list);
}

void TextLayout::DrawLetters(Quads& quads, Vector2 corner, float scale, const Color& tint, float outline) const {
  const TextStyle& style = content_->Style();
  GlyphAtlas& letters = content_->GetFonts().Glyphs();
  for (const Letter& letter : letters_) {
    const Glyph& glyph = content_->At(letter.glyph);
    if (glyph.kind != GlyphKind::LETTER && glyph.kind != GlyphKind::SPRITE) continue;
    const TextFormat& format = content_->FormatOf(glyph);
    const float size = format.SizeAt(fontSize_);
    // Dividing by the scale takes the lift back to letters of full size: size 12 at scale 0.6
    // lifts by parts of 20.
    const Vector2 lift{0, format.lift * size / format.scale + format.offset.In(size, fontSize_)};
    const Vector2 pen = (corner + letter.pen + glyph.offset * size + lift) * scale;
    if (glyph.kind == GlyphKind::LETTER) {
      Color color = outline > 0 ? style.outlineColor : format.color.value_or(style.color);
      // The style's alpha fades the whole text. Its own colour contains it already; multiplying
      // that too would turn 0.5 into 0.25.
      if (format.color || outline > 0) color.a *= style.color.a;
      letters.Draw(quads, {glyph.face, glyph.id, size * scale, outline}, pen, scale, DrawList::Pack(color * tint));
    } else if (outline <= 0) {
      // Rounded in screen pixels and then divided back: a pen at 10.4 with scale 2 gives 5.
      const Vector2 from = Vector2{Round(pen.x), Round(pen.y)} / scale;
      const uint32_t color = DrawList::Pack(tint.WithAlpha(tint.a * style.color.a));
      quads.Add(content_->SpriteOf(glyph), from, from + Vector2{letter.advance, size}, color);
    }
  }
}

}  // namespace engine
