/*
 * Turns words into glyphs with HarfBuzz and keeps the results by look and direction. On a miss,
 * Shape has ShapeNew cut the word into runs of one font face, ShapePart shapes each run, and
 * Breaks then marks where a line may end inside the word. The HarfBuzz buffer and the break
 * iterator are reused from word to word, so one cache must not be used by two threads at once.
 */
#include "engine/text/wordcache.h"

#include <hb.h>
#include <unicode/brkiter.h>

#include <algorithm>
#include <stdexcept>

#include "engine/text/utf8.h"

namespace engine {
namespace {

constexpr size_t MOST_WORDS = 20000;

// A word of nothing but these has no place inside where a line may end, so ShapeNew spares it the
// break iterator.
bool IsPlain(char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

// Marks and joiners stay in the font of the character before them.
bool IsAttached(char32_t codePoint) {
  return codePoint == 0x200D || u_getCombiningClass(codePoint) ||
         u_hasBinaryProperty(codePoint, UCHAR_VARIATION_SELECTOR);
}

}  // namespace

struct WordCache::Breaks {
  std::unique_ptr<icu::BreakIterator> iterator;

  // Needs the glyphs by rising index, because each search goes on from the last glyph found. In
  // "well-known" the iterator stops at byte 5, and the glyph of "k" is marked. A stop inside a
  // ligature, or at the end of the word, meets no glyph with that index and marks nothing.
  void Mark(std::string_view word, std::vector<ShapedGlyph>& glyphs) {
    UErrorCode status = U_ZERO_ERROR;
    if (!iterator) iterator.reset(icu::BreakIterator::createLineInstance(icu::Locale::getRoot(), status));
    icu::LocalUTextPointer text(utext_openUTF8(nullptr, word.data(), static_cast<int64_t>(word.size()), &status));
    if (U_FAILURE(status)) return;
    iterator->setText(text.getAlias(), status);
    auto glyph = glyphs.begin();
    for (int32_t at = iterator->next(); at != icu::BreakIterator::DONE; at = iterator->next()) {
      glyph =
          std::find_if(glyph, glyphs.end(), [&](const ShapedGlyph& g) { return g.index >= static_cast<uint32_t>(at); });
      if (glyph != glyphs.end() && glyph->index == static_cast<uint32_t>(at)) glyph->breaksBefore = true;
    }
  }
};

WordCache::WordCache(FontSet& fonts)
    : fonts_(fonts), buffer_(hb_buffer_create(), hb_buffer_destroy), breaks_(std::make_unique<Breaks>()) {}
WordCache::~WordCache() = default;

const std::vector<ShapedGlyph>& WordCache::Shape(std::string_view word, const FontLook& look, bool rightToLeft) {
  // Each look and direction has its own table: weight 3, italic, read from right to left gives 3 *
  // 8 + 4 + 1 = 29. The highest is 31, so another weight would need a larger array.
  Words& words = words_[static_cast<size_t>(look.weight) * 8 + look.italic * 4 + look.tabularDigits * 2 + rightToLeft];
  if (const auto known = words.find(word); known != words.end()) return known->second;
  // The count runs over all tables together, and they are emptied together. It starts again at 1
  // for the word that is about to be added.
  if (++count_ > MOST_WORDS) {
    for (Words& old : words_) old.clear();
    count_ = 1;
  }
  return words.emplace(word, ShapeNew(word, look, rightToLeft)).first->second;
}

std::vector<ShapedGlyph> WordCache::ShapeNew(std::string_view word, const FontLook& look, bool rightToLeft) {
  std::vector<ShapedGlyph> glyphs;
  const FontFace& wanted = fonts_.TextFace(look.weight, look.italic);
  const FontFace* face = nullptr;
  size_t first = 0;
  for (size_t position = 0; position < word.size();) {
    const size_t start = position;
    const char32_t codePoint = NextCodePoint(word, position);
    // A mark at the very start has no face to stay with and looks for its own.
    if (face && IsAttached(codePoint)) continue;
    const FontFace& next = fonts_.FaceFor(codePoint, wanted);
    if (face && face != &next) {
      ShapePart(word, first, start, *face, look, rightToLeft, glyphs);
      first = start;
    }
    face = &next;
  }
  if (face) ShapePart(word, first, word.size(), *face, look, rightToLeft, glyphs);
  if (!std::ranges::all_of(word, IsPlain)) breaks_->Mark(word, glyphs);
  return glyphs;
}

void WordCache::ShapePart(std::string_view word, size_t first, size_t end, const FontFace& face, const FontLook& look,
                          bool rightToLeft, std::vector<ShapedGlyph>& glyphs) {
  hb_buffer_t* buffer = buffer_.get();
  hb_buffer_clear_contents(buffer);
  // The whole word goes along as context, so that letters at the edge of a run still join as their
  // neighbours ask. It also makes the clusters count bytes from the start of the word, not of the
  // run.
  hb_buffer_add_utf8(buffer, word.data(), static_cast<int>(word.size()), static_cast<unsigned>(first),
                     static_cast<int>(end - first));
  hb_buffer_guess_segment_properties(buffer);
  hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  const hb_feature_t tabular{HB_TAG('t', 'n', 'u', 'm'), 1, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
  // The last argument is the number of features: with the flag off it is 0 and `tabular` isn't
  // read.
  hb_shape(face.shapes.get(), buffer, &tabular, look.tabularDigits);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    // HarfBuzz gives right-to-left glyphs from left to right as seen. Taken from the back, they
    // come in the order of reading, with the rising indices that Mark needs.
    const unsigned at = rightToLeft ? count - 1 - i : i;
    // Divided by the em, lengths don't depend on the size of the text, so one entry serves all
    // sizes.
    glyphs.push_back({.id = infos[at].codepoint,
                      .index = infos[at].cluster,
                      .advance = places[at].x_advance / face.em,
                      .offset = {places[at].x_offset / face.em, places[at].y_offset / face.em},
                      .face = face.number,
                      .breaksBefore = false});
  }
}

}  // namespace engine
