/*
 * Cuts a text into pieces, each with the number of the format that holds for it. Reader walks from
 * one < to the next; ReadTag decides whether a tag stands there, and Handle opens or closes it or
 * adds a piece for it. open_ holds the open tags, from which AddPiece builds a format when a piece
 * needs a new one. Pieces and formats point into the text, which must outlive them.
 */
#include "engine/text/markup.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/text/number.h"
#include "engine/text/utf8.h"

namespace engine {
namespace {

// Further opening tags vanish from the text and change nothing.
constexpr size_t MOST_OPEN_TAGS = 64;
// Must fit the 16 bits of TextPiece::format. Once it is reached, later pieces share the last
// format.
constexpr size_t MOST_FORMATS = 60000;
constexpr float LONGEST = 10000;
constexpr float LARGEST_SIZE = 500;  // letters, in pixels
constexpr float SMALL = 0.6f, RAISED = 0.4f, LOWERED = -0.15f;

enum class Tag { BOLD, ITALIC, SIZE, COLOR, ALIGN, RAISE, LOWER, LINK, OFFSET, MARGIN, SPRITE, SPACE, POSITION };

template <class T>
using Named = std::pair<std::string_view, T>;

constexpr Named<Tag> TAGS[] = {{"b", Tag::BOLD},        {"i", Tag::ITALIC},      {"size", Tag::SIZE},
                               {"color", Tag::COLOR},   {"align", Tag::ALIGN},   {"sup", Tag::RAISE},
                               {"sub", Tag::LOWER},     {"link", Tag::LINK},     {"voffset", Tag::OFFSET},
                               {"margin", Tag::MARGIN}, {"sprite", Tag::SPRITE}, {"space", Tag::SPACE},
                               {"pos", Tag::POSITION}};
constexpr Named<uint32_t> COLORS[] = {{"white", 0xFFFFFF},  {"black", 0x000000},     {"grey", 0x808080},
                                      {"gray", 0x808080},   {"red", 0xFF0000},       {"green", 0x00FF00},
                                      {"blue", 0x0000FF},   {"lightblue", 0xADD8E6}, {"yellow", 0xFFEB04},
                                      {"orange", 0xFF8000}, {"purple", 0xA020F0}};

template <class T, size_t N>
std::optional<T> Find(const Named<T> (&names)[N], std::string_view name) {
  for (const auto& [known, value] : names)
    if (known == name) return value;
  return {};
}

std::optional<TextLength> ReadLength(std::string_view text) {
  TextLength length;
  if (text.ends_with('%')) {
    length.unit = TextLength::Unit::PERCENT;
    text.remove_suffix(1);
  } else if (text.ends_with("em")) {
    length.unit = TextLength::Unit::EM;
    text.remove_suffix(2);
  } else if (text.ends_with("px")) {
    text.remove_suffix(2);
  }
  const auto value = ToNumber<float>(text);
  // std::from_chars also reads "inf" and "nan", and std::clamp would let a NaN through.
  if (!value || !std::isfinite(*value)) return {};
  length.value = std::clamp(*value, -LONGEST, LONGEST);
  return length;
}

// The value of a tag: <size=20>, <link="a b">, <sprite name="shield">.
std::string_view ValueOf(std::string_view tag) {
  const size_t equals = tag.find('=');
  if (equals == tag.npos) return {};
  tag.remove_prefix(equals + 1);
  if (!tag.starts_with('"')) return tag;
  tag.remove_prefix(1);
  return tag.substr(0, tag.find('"'));
}

struct TagText {
  Tag tag = Tag::BOLD;
  bool closes = false;
  std::string_view value;
  TextLength length;
  Color color;
  HorizontalAlignment alignment = HorizontalAlignment::LEFT;
};

// `source` stands between "<" and ">".
std::optional<TagText> ReadTag(std::string_view source) {
  TagText result;
  if (source.starts_with('/')) result.closes = true, source.remove_prefix(1);
  const auto tag = Find(TAGS, source.substr(0, source.find_first_of("= ")));
  if (!tag) return {};
  result.tag = *tag;
  if (result.closes) return result;

  result.value = ValueOf(source);
  // An unreadable value makes the whole tag unreadable, and the Reader then leaves it in the text.
  const auto keep = [&](const auto& read, auto& place) -> std::optional<TagText> {
    if (!read) return {};
    place = *read;
    return result;
  };
  switch (*tag) {
    case Tag::SIZE:
    case Tag::OFFSET:
    case Tag::MARGIN:
    case Tag::SPACE:
    case Tag::POSITION:
      return keep(ReadLength(result.value), result.length);
    case Tag::COLOR:
      return keep(ReadColor(result.value), result.color);
    case Tag::ALIGN:
      return keep(EnumeratorNamed<HorizontalAlignment>(ToUpper(result.value)), result.alignment);
    default:
      return result;
  }
}

// Called for the open tags from the outermost inwards, so an inner size or color replaces the
// outer one; sizes don't multiply.
void Apply(const TagText& tag, TextFormat& format) {
  switch (tag.tag) {
    case Tag::BOLD:
      format.bold = true;
      break;
    case Tag::ITALIC:
      format.italic = true;
      break;
    case Tag::SIZE:
      format.size = tag.length;
      break;
    case Tag::COLOR:
      format.color = tag.color;
      break;
    case Tag::ALIGN:
      format.alignment = tag.alignment;
      break;
    case Tag::LINK:
      format.link = tag.value;
      break;
    case Tag::OFFSET:
      format.offset = tag.length;
      break;
    case Tag::MARGIN:
      format.margin = tag.length;
      break;
    case Tag::RAISE:
    case Tag::LOWER:
      // The lift comes before the scale, as it counts in the size around the tag: one sup in
      // another lifts by 0.4 + 0.4 * 0.6 = 0.64 and scales to 0.36.
      format.lift += (tag.tag == Tag::RAISE ? RAISED : LOWERED) * format.scale;
      format.scale *= SMALL;
      break;
    default:
      break;
  }
}

class Reader {
 public:
  Markup Read(std::string_view text) {
    size_t textStart = 0;
    for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
      const size_t end = text.find_first_of("<>", at + 1);
      if (end == text.npos) break;
      // Another < comes before any >, so this one is plain text; the search goes on at the next.
      if (text[end] == '<') continue;
      const auto tag = ReadTag(text.substr(at + 1, end - at - 1));
      // textStart stays where it is, so an unknown tag becomes part of the next text piece.
      if (!tag) continue;
      // The text before the tag must be added first, while the old format still holds.
      AddPiece({.source = text.substr(textStart, at - textStart)});
      Handle(*tag, text.substr(at, end + 1 - at));
      textStart = end + 1;
    }
    AddPiece({.source = text.substr(textStart)});
    return std::move(result_);
  }

 private:
  void Handle(const TagText& tag, std::string_view source) {
    if (tag.closes) {
      const auto last = std::find_if(open_.rbegin(), open_.rend(), [&](const TagText& o) { return o.tag == tag.tag; });
      if (last == open_.rend()) return;
      // The base() of a reverse iterator lies one element behind it, hence the next. Only the
      // innermost tag of the kind goes, so tags may overlap: closing a b around an open i leaves
      // the i open.
      open_.erase(std::next(last).base());
      formatChanged_ = true;
    } else if (tag.tag == Tag::SPRITE) {
      AddPiece({.kind = TextPiece::Kind::SPRITE, .source = source, .sprite = tag.value});
    } else if (tag.tag == Tag::SPACE) {
      AddPiece({.kind = TextPiece::Kind::SPACE, .source = source, .length = tag.length});
    } else if (tag.tag == Tag::POSITION) {
      AddPiece({.kind = TextPiece::Kind::POSITION, .source = source, .length = tag.length});
    } else if (open_.size() < MOST_OPEN_TAGS) {
      open_.push_back(tag);
      formatChanged_ = true;
    }
  }

  void AddPiece(TextPiece piece) {
    // Nothing between two tags makes no piece, and so no format either: a b followed at once by an
    // i costs one format.
    if (piece.source.empty()) return;
    if (formatChanged_ && result_.formats.size() < MOST_FORMATS) {
      TextFormat format;
      for (const TagText& tag : open_) Apply(tag, format);
      result_.formats.push_back(format);
      formatChanged_ = false;
    }
    piece.format = static_cast<uint16_t>(result_.formats.size() - 1);
    result_.pieces.push_back(piece);
  }

  Markup result_;
  std::vector<TagText> open_;
  // True at first, so that the first piece makes format 0 and size() - 1 can't fall below zero.
  bool formatChanged_ = true;
};

}  // namespace

std::optional<Color> ReadColor(std::string_view text) {
  if (const auto named = Find(COLORS, text)) return Color::Hex(*named);
  if (text.starts_with('#')) text.remove_prefix(1);
  uint32_t value = 0;
  for (const char c : text) {
    const char* digits = "0123456789abcdefABCDEF";
    const size_t digit = std::string_view(digits).find(c);
    if (digit == std::string_view::npos) return {};
    // A capital A is found at 16, and 16 - 6 = 10. In a text that is too long the first digits are
    // shifted out, but its length is refused below.
    value = value << 4 | static_cast<uint32_t>(digit < 16 ? digit : digit - 6);
  }
  if (text.size() == 6) return Color::Hex(value);
  // "FF000080" is red with an alpha of 128 / 255, about 0.5.
  if (text.size() == 8) return Color::Hex(value >> 8, (value & 255) / 255.0f);
  return {};
}

float TextFormat::SizeAt(float styleSize) const {
  // Em and percent both refer to the style's size: 150% of 20 is 30, and 18 in raised text.
  return std::clamp(size.In(styleSize, styleSize), 0.0f, LARGEST_SIZE) * scale;
}

Markup ReadMarkup(std::string_view text) { return Reader().Read(text); }

}  // namespace engine
