#include "engine/text/glyphatlas.h"

#include <ft2build.h>

#include <algorithm>
#include <cmath>

#include "engine/text/fontset.h"
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace engine {
namespace {

constexpr float LARGEST = 1000;  // in pixels
constexpr float LARGE = 40;      // from here on letters stand on whole pixels sideways too
constexpr int SIZES_A_PIXEL = 4;
constexpr int PLACES_A_PIXEL = 4;  // sideways, so that small letters keep their distances
constexpr int EDGE = 1;
constexpr size_t MOST_PAGES = 8;
constexpr float ICON_DESCENT = 1 / 8.0f;

FT_Pos ToFreeType(float pixels) { return std::lround(pixels * 64); }

// With an empty edge, so that turned letters are smooth too.
Picture WhiteWithAlpha(const FT_Bitmap& bitmap) {
  Picture picture(static_cast<int>(bitmap.width) + 2 * EDGE, static_cast<int>(bitmap.rows) + 2 * EDGE);
  for (size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i] = i % 4 == 3 ? 0 : 255;
  for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
    for (int x = 0; x < static_cast<int>(bitmap.width); ++x)
      picture.At(x + EDGE, y + EDGE)[3] = bitmap.buffer[y * bitmap.pitch + x];
  return picture;
}

}  // namespace

void GlyphAtlas::Draw(DrawList& list, const LetterLook& letter, Vector2 pen, float scale, uint32_t color) {
  const bool isSmall = letter.size < LARGE && letter.face != fonts_.Icons().number;
  const int places = isSmall ? PLACES_A_PIXEL : 1;
  const float x = Round(pen.x * places);
  const float left = std::floor(x / places);
  const Image& image = Find(letter, static_cast<int>(x - left * places));
  if (!image.sprite) return;
  if (image.sprite.texture != texture_) Flush(list);
  texture_ = image.sprite.texture;

  const Vector2 from = (Vector2{left, Round(pen.y)} + image.corner) / scale;
  const Vector2 to = from + image.sprite.size / scale;
  const Rect& uv = image.sprite.uv;
  const auto first = static_cast<uint32_t>(vertices_.size());
  vertices_.push_back({from, uv.Min(), color});
  vertices_.push_back({{to.x, from.y}, {uv.Right(), uv.y}, color});
  vertices_.push_back({to, uv.Max(), color});
  vertices_.push_back({{from.x, to.y}, {uv.x, uv.Top()}, color});
  for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(first + corner);
}

void GlyphAtlas::Flush(DrawList& list) {
  if (!indices_.empty()) list.Triangles(texture_, vertices_, indices_);
  vertices_.clear();
  indices_.clear();
}

const GlyphAtlas::Image& GlyphAtlas::Find(const LetterLook& letter, int place) {
  const auto size = static_cast<uint64_t>(std::clamp(letter.size, 1.0f, LARGEST) * SIZES_A_PIXEL + 0.5f);
  const uint64_t key =
      letter.glyph | size << 32 | static_cast<uint64_t>(place) << 48 | static_cast<uint64_t>(letter.face) << 56;
  const auto known = images_.find(key);
  if (known != images_.end()) return known->second;

  if (atlas_.PageCount() > MOST_PAGES) atlas_ = Atlas(), images_.clear();
  const float pixels = static_cast<float>(size) / SIZES_A_PIXEL, fraction = static_cast<float>(place) / PLACES_A_PIXEL;
  return images_.emplace(key, Render(fonts_.Face(letter.face), letter.glyph, pixels, fraction)).first->second;
}

GlyphAtlas::Image GlyphAtlas::Render(const FontFace& face, uint32_t glyph, float pixels, float fraction) {
  FT_Face font = face.outlines.get();
  const bool isIcon = &face == &fonts_.Icons();
  // Letters are hinted upwards only; icons would lose their shape, they are moved to whole pixels instead.
  if (FT_Set_Char_Size(font, 0, ToFreeType(pixels), 0, 0) ||
      FT_Load_Glyph(font, glyph, isIcon ? FT_LOAD_NO_HINTING : FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) ||
      font->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
    return {};
  const float below = ICON_DESCENT * pixels;
  FT_Outline_Translate(&font->glyph->outline, ToFreeType(fraction), isIcon ? ToFreeType(below - Round(below)) : 0);
  if (FT_Render_Glyph(font->glyph, FT_RENDER_MODE_NORMAL) || !font->glyph->bitmap.rows) return {};
  const int bottom = font->glyph->bitmap_top - static_cast<int>(font->glyph->bitmap.rows);
  return {atlas_.Add(WhiteWithAlpha(font->glyph->bitmap)),
          {static_cast<float>(font->glyph->bitmap_left - EDGE), static_cast<float>(bottom - EDGE)}};
}

}  // namespace engine
