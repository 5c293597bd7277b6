/*
 * Finds the direction of each character with ICU's bidirectional algorithm and puts the items of a
 * line into visual order. FindDirections gathers the visible characters as UTF-16, notes the byte
 * each came from, and carries the levels back to those bytes. Text without any right-to-left
 * character skips all that and gets empty levels.
 */
#include "engine/text/directions.h"

#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>

#include <algorithm>
#include <memory>

#include "engine/text/utf8.h"

namespace engine {
namespace {

bool RunsFromRight(char32_t codePoint) {
  const UCharDirection direction = u_charDirection(static_cast<UChar32>(codePoint));
  return direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
}

bool HasPartFromRight(std::string_view text) {
  // Hebrew, the first of them, begins at U+0590, whose UTF-8 starts with the byte D6. Bytes that
  // continue a character are below C0, so most Western text is done without decoding.
  const auto mayBegin = [](char c) { return static_cast<uint8_t>(c) >= 0xD6; };  // the scripts in question lie above
  if (std::ranges::none_of(text, mayBegin)) return false;
  for (size_t position = 0; position < text.size();)
    if (RunsFromRight(NextCodePoint(text, position))) return true;
  return false;
}

}  // namespace

Directions FindDirections(std::string_view text, const std::vector<TextPiece>& pieces) {
  Directions result;
  if (!HasPartFromRight(text)) return result;

  // What stands in tags doesn't count; a picture does, as a neutral character.
  std::u16string characters;
  // Holds one entry for each UTF-16 unit. A character beyond U+FFFF takes two units, and both
  // point to its first byte.
  std::vector<uint32_t> indices;
  const auto append = [&](char32_t codePoint, size_t index) {
    UChar units[2];
    int32_t count = 0;
    U16_APPEND_UNSAFE(units, count, codePoint);
    characters.append(units, count);
    indices.insert(indices.end(), count, static_cast<uint32_t>(index));
  };
  for (const TextPiece& piece : pieces) {
    const size_t start = piece.source.data() - text.data();
    if (piece.kind != TextPiece::Kind::TEXT) append(0xFFFC, start);
    for (size_t position = 0; piece.kind == TextPiece::Kind::TEXT && position < piece.source.size();) {
      const size_t index = start + position;
      append(NextCodePoint(piece.source, position), index);
    }
  }

  const std::unique_ptr<UBiDi, void (*)(UBiDi*)> bidi(ubidi_open(), ubidi_close);
  UErrorCode status = U_ZERO_ERROR;
  // The first character with a clear direction decides that of the whole text; without one it is
  // left to right.
  ubidi_setPara(bidi.get(), characters.data(), static_cast<int32_t>(characters.size()), UBIDI_DEFAULT_LTR, nullptr,
                &status);
  const UBiDiLevel* levels = ubidi_getLevels(bidi.get(), &status);
  if (U_FAILURE(status)) return result;
  result.base = ubidi_getParaLevel(bidi.get());
  // Tags and the later bytes of a character keep the base level, so a character's level must be
  // read at its first byte.
  result.levels.assign(text.size(), result.base);
  for (size_t i = 0; i < indices.size(); ++i) result.levels[indices[i]] = levels[i];
  return result;
}

void OrderFromLeft(const std::vector<uint8_t>& levels, std::vector<uint32_t>& items) {
  std::vector<int32_t> order(levels.size());
  // Tells for each place from the left which item belongs there: levels 0, 1, 1, 0 turn a b c d
  // into a c b d. There must be one level for each item.
  ubidi_reorderVisual(levels.data(), static_cast<int32_t>(levels.size()), order.data());
  const std::vector<uint32_t> before = items;
  for (size_t i = 0; i < items.size(); ++i) items[i] = before[order[i]];
}

}  // namespace engine
