/*
 * Draws letters as quads from pictures that FreeType makes when they are first needed. Draw splits
 * the pen into whole pixels and a quarter step, Find looks up the rounded look, and Render makes
 * what is missing. atlas_ holds the pictures, images_ says where they are, and both are emptied
 * together. What Find returns holds until the next call, which may empty them.
 */
#include "engine/text/glyphatlas.h"

#include <ft2build.h>

#include <algorithm>
#include <cmath>

#include "engine/text/fontset.h"
#include "engine/text/quads.h"
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

namespace engine {
namespace {

constexpr float LARGEST = 1000;  // in pixels
constexpr float LARGE = 40;      // from here on letters stand on whole pixels sideways too
constexpr float WIDEST_OUTLINE = 100;
constexpr int STEPS_A_PIXEL = 4;   // of sizes
constexpr int PLACES_A_PIXEL = 4;  // sideways, so that small letters keep their distances
constexpr int EDGE = 1;
constexpr size_t MOST_PAGES = 8;
constexpr float ICON_DESCENT = 1 / 8.0f;

FT_Pos ToFreeType(float pixels) { return std::lround(pixels * 64); }

// With an empty edge, so that turned letters are smooth too.
Picture WhiteWithAlpha(const FT_Bitmap& bitmap) {
  Picture picture(static_cast<int>(bitmap.width) + 2 * EDGE, static_cast<int>(bitmap.rows) + 2 * EDGE);
  // The clear pixels are white as well, so that smoothing between pixels doesn't darken the edges.
  for (size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i] = i % 4 == 3 ? 0 : 255;
  for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
    for (int x = 0; x < static_cast<int>(bitmap.width); ++x)
      picture.At(x + EDGE, y + EDGE)[3] = bitmap.buffer[y * bitmap.pitch + x];
  return picture;
}

void Grow(FT_Glyph& shape, float by) {
  FT_Stroker stroker = nullptr;
  if (FT_Stroker_New(shape->library, &stroker)) return;
  FT_Stroker_Set(stroker, ToFreeType(by), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  // Takes the outer border only and replaces `shape` by it, freeing the old one. If that fails,
  // the shape stays as it was.
  FT_Glyph_StrokeBorder(&shape, stroker, false, true);
  FT_Stroker_Done(stroker);
}

}  // namespace

void GlyphAtlas::Draw(Quads& quads, const LetterLook& letter, Vector2 pen, float scale, uint32_t color) {
  const bool isSmall = letter.size < LARGE && letter.face != fonts_.Icons().number;
  const int places = isSmall ? PLACES_A_PIXEL : 1;
  const float x = Round(pen.x * places);
  // A small letter at 10.3 gets x = 41, left = 10 and place 1, a quarter pixel. Rounding down
  // keeps the place from 0 to 3 left of zero too.
  const float left = std::floor(x / places);
  const Image& image = Find(letter, static_cast<int>(x - left * places));
  if (!image.sprite) return;
  const Vector2 from = Vector2{left, Round(pen.y)} + image.corner;
  quads.Add(image.sprite, from / scale, (from + image.sprite.size) / scale, color);
}

const GlyphAtlas::Image& GlyphAtlas::Find(const LetterLook& letter, int place) {
  const int size = RoundToInt(std::clamp(letter.size, 1.0f, LARGEST) * STEPS_A_PIXEL);
  const int outline = RoundToInt(std::clamp(letter.outline, 0.0f, WIDEST_OUTLINE) * STEPS_A_PIXEL);
  // Each part gets 12 bits and must stay below 4096: the largest size is 1000 * 4 = 4000. That
  // leaves the upper 16 bits for the glyph.
  uint64_t key = letter.glyph;
  for (const int part : {size, outline, place, static_cast<int>(letter.face)}) key = key << 12 | part;
  const auto known = images_.find(key);
  if (known != images_.end()) return known->second;

  if (atlas_.PageCount() > MOST_PAGES) atlas_ = Atlas(), images_.clear();
  constexpr float STEP = 1.0f / STEPS_A_PIXEL;
  const LetterLook rounded{letter.face, letter.glyph, size * STEP, outline * STEP};
  return images_.emplace(key, Render(rounded, static_cast<float>(place) / PLACES_A_PIXEL)).first->second;
}

// An empty image stands for failures and blanks alike; Find keeps it too, so that the glyph isn't
// tried again. A resolution of 0 means 72 dots per inch to FreeType, at which points are pixels.
GlyphAtlas::Image GlyphAtlas::Render(const LetterLook& letter, float fraction) {
  FT_Face font = fonts_.Face(letter.face).outlines.get();
  const bool isIcon = letter.face == fonts_.Icons().number;
  // Letters are hinted upwards only; icons would lose their shape, they are moved to whole pixels instead.
  if (FT_Set_Char_Size(font, 0, ToFreeType(letter.size), 0, 0) ||
      FT_Load_Glyph(font, letter.glyph, isIcon ? FT_LOAD_NO_HINTING : FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) ||
      font->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
    return {};
  // At size 18 this is 2.25, so the icon moves up by 0.25, and an edge that far below the baseline
  // comes to lie on a whole pixel.
  const float below = ICON_DESCENT * letter.size;
  FT_Outline_Translate(&font->glyph->outline, ToFreeType(fraction), isIcon ? ToFreeType(below - Round(below)) : 0);

  FT_Glyph shape = nullptr;
  if (FT_Get_Glyph(font->glyph, &shape)) return {};
  if (letter.outline > 0) Grow(shape, letter.outline);
  FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true);
  // Owned only now, since growing and rendering put other glyphs into `shape`. Rendering may fail
  // and leave an outline, hence the check.
  const std::unique_ptr<FT_GlyphRec, void (*)(FT_Glyph)> owner(shape, FT_Done_Glyph);
  if (shape->format != FT_GLYPH_FORMAT_BITMAP) return {};
  const auto* image = reinterpret_cast<FT_BitmapGlyph>(shape);
  if (!image->bitmap.rows || !image->bitmap.width) return {};
  const int bottom = image->top - static_cast<int>(image->bitmap.rows);
  return {atlas_.Add(WhiteWithAlpha(image->bitmap)),
          {static_cast<float>(image->left - EDGE), static_cast<float>(bottom - EDGE)}};
}

}  // namespace engine
