/*
 * Turns a text into one row of glyphs in units of the letter size. The constructor splits the text
 * into pieces, finds the writing directions and adds each piece as words, blanks, a sprite or a
 * length; Add gives every such glyph its byte index, format and level. Formats and directions have
 * to be in place before the first piece is added. A line end closes the row, and the ellipses are
 * kept apart from it.
 */
#include "engine/text/textcontent.h"

#include <algorithm>
#include <limits>

#include "engine/text/fonts.h"
#include "engine/text/wordcache.h"

namespace engine {
namespace {

constexpr float SPRITE_BOTTOM = -1 / 8.0f;  // as with icons: the middle of a capital letter is theirs

bool IsBlank(char c) { return c == ' ' || c == '\t'; }
bool IsControl(char c) { return static_cast<uint8_t>(c) < ' ' && c != '\t' && c != '\n'; }

}  // namespace

TextContent::TextContent(Fonts& fonts, std::string text, const TextStyle& style)
    : fonts_(fonts),
      text_(std::move(text)),
      style_(style),
      ascent_(fonts.Set().Ascent()),
      descent_(fonts.Set().Descent()) {
  if (style.size > 0 && style.lineHeight > 0) {
    // Half of the difference goes above the line and half below. With a line height of 30, a size
    // of 20, an ascent of 0.9 and a descent of 0.3, leading is 1.5 - 1.2 = 0.3, which makes them
    // 1.05 and 0.45. A negative leading moves the lines together.
    const float leading = style.lineHeight / style.size - ascent_ - descent_;
    ascent_ += leading / 2, descent_ += leading / 2;
  }

  Markup markup;
  if (style.markup)
    markup = ReadMarkup(text_);
  else
    markup.pieces.push_back({.source = text_});
  formats_ = std::move(markup.formats);
  if (formats_.empty()) formats_.emplace_back();
  directions_ = FindDirections(text_, markup.pieces);

  glyphs_.reserve(text_.size() + 1);
  for (const TextPiece& piece : markup.pieces) {
    switch (piece.kind) {
      case TextPiece::Kind::TEXT:
        AddText(piece);
        break;
      case TextPiece::Kind::SPRITE:
        AddSprite(piece);
        break;
      case TextPiece::Kind::SPACE:
      case TextPiece::Kind::POSITION:
        lengths_.push_back(piece.length);
        Add(piece, 0,
            {.kind = piece.kind == TextPiece::Kind::SPACE ? Kind::SPACE : Kind::POSITION,
             .id = static_cast<uint32_t>(lengths_.size() - 1)});
    }
  }
  // An empty last line gets its height from this format. The line end is added even to an empty
  // text, since TextLines walks on until it meets one.
  const uint16_t lastFormat = glyphs_.empty() ? 0 : glyphs_.back().format;
  glyphs_.push_back({.kind = Kind::LINE_END, .format = lastFormat, .index = static_cast<uint32_t>(text_.size())});
  if (style.ellipsis) AddEllipses();
}

// The piece's source has to be a view into text_, because the byte index comes from the distance
// between the two pointers.
void TextContent::Add(const TextPiece& piece, size_t index, Glyph glyph) {
  glyph.index = static_cast<uint32_t>(piece.source.data() - text_.data() + index);
  glyph.format = piece.format;
  glyph.level = directions_.At(glyph.index);
  // A line may end behind blanks, not before them.
  if (!glyphs_.empty() && glyphs_.back().kind == Kind::BLANK && glyph.kind != Kind::BLANK) glyph.breaksBefore = true;
  glyphs_.push_back(glyph);
}

void TextContent::AddText(const TextPiece& piece) {
  const std::string_view text = piece.source;
  const size_t start = text.data() - text_.data();
  for (size_t at = 0; at < text.size();) {
    const size_t first = at++;
    if (text[first] == '\n') {
      Add(piece, first, {.kind = Kind::LINE_END});
    } else if (IsBlank(text[first])) {
      AddWord(piece, first, at, Kind::BLANK);
    } else if (!IsControl(text[first])) {
      // A word also ends where the direction changes, so that each one is shaped in a single
      // direction. Bytes of the form 10xxxxxx continue a UTF-8 character and are taken without
      // asking for their direction, or a character could be torn apart.
      const auto continues = [&](size_t i) {
        return !IsBlank(text[i]) && !IsControl(text[i]) && text[i] != '\n' &&
               ((text[i] & 0xC0) == 0x80 || directions_.At(start + i) == directions_.At(start + first));
      };
      while (at < text.size() && continues(at)) ++at;
      AddWord(piece, first, at, Kind::LETTER);
    }
  }
}

void TextContent::AddWord(const TextPiece& piece, size_t first, size_t end, Kind kind) {
  const std::string_view word = kind == Kind::BLANK ? " " : piece.source.substr(first, end - first);
  // Advances are in parts of the size: a spacing of 2 at size 20 becomes 0.1. Glyphs without an
  // advance, such as combining marks, get none, or they would drift away from their letter.
  const float spacing = style_.size > 0 ? style_.letterSpacing / style_.size : 0;
  const bool rightToLeft = directions_.At(piece.source.data() - text_.data() + first) & 1;
  for (const ShapedGlyph& shaped : fonts_.Words().Shape(word, LookOf(formats_[piece.format]), rightToLeft))
    Add(piece, first + shaped.index,
        {.kind = kind,
         .face = shaped.face,
         .breaksBefore = shaped.breaksBefore,
         .id = shaped.id,
         .advance = shaped.advance > 0 ? shaped.advance + spacing : 0,
         .offset = shaped.offset});
}

void TextContent::AddSprite(const TextPiece& piece) {
  if (Sprite sprite = fonts_.FindSprite(piece.sprite)) {
    const float aspect = sprite.size.y > 0 ? sprite.size.x / sprite.size.y : 1;
    sprites_.push_back(std::move(sprite));
    Add(piece, 0,
        {.kind = Kind::SPRITE,
         .id = static_cast<uint32_t>(sprites_.size() - 1),
         .advance = aspect,
         .offset = {0, SPRITE_BOTTOM}});
  } else if (const uint32_t icon = fonts_.Set().Icons().GlyphNamed(piece.sprite)) {
    // An icon goes in as a letter, one size wide, and so takes the text's colour and outline,
    // which a sprite doesn't.
    Add(piece, 0, {.face = fonts_.Set().Icons().number, .id = icon, .advance = 1});
  } else {
    AddText(piece);  // so that the fault is seen
  }
}

FontLook TextContent::LookOf(const TextFormat& format) const {
  return {format.bold ? FontWeight::BOLD : style_.weight, style_.italic || format.italic, style_.tabularDigits};
}

void TextContent::AddEllipses() {
  // One for each format and in the same order, because EllipsisLike finds them by the format's
  // number.
  for (size_t i = 0; i < formats_.size(); ++i) {
    const ShapedGlyph& shaped = fonts_.Words().Shape("…", LookOf(formats_[i]))[0];
    ellipses_.push_back({.face = shaped.face,
                         .level = BaseLevel(),
                         .format = static_cast<uint16_t>(i),
                         .index = static_cast<uint32_t>(text_.size()),
                         .id = shaped.id,
                         .advance = shaped.advance});
  }
}

}  // namespace engine
