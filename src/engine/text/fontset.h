// Font files: which one has a character, and its glyphs.
#pragma once
#include <cstdint>
#include <deque>
#include <filesystem>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "engine/text/textstyle.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct _FcConfig;
struct hb_font_t;

namespace engine {

struct FontFace {
  uint8_t number = 0;  // in the set
  std::filesystem::path file;
  int index = 0;  // in the file
  float em = 1;   // units of the font in one text size
  std::unique_ptr<hb_font_t, void (*)(hb_font_t*)> shapes{nullptr, nullptr};
  std::unique_ptr<FT_FaceRec_, void (*)(FT_FaceRec_*)> outlines{nullptr, nullptr};

  // 0 where there is none.
  uint32_t GlyphOf(char32_t codePoint) const;
  uint32_t GlyphNamed(std::string_view name) const;
};

class FontSet {
 public:
  explicit FontSet(const std::filesystem::path& folder);

  const FontFace& TextFace(FontWeight weight, bool italic) const {
    return faces_[static_cast<size_t>(weight) * 2 + italic];
  }
  const FontFace& Icons() const { return faces_[ICONS]; }
  const FontFace& Face(uint8_t number) const { return faces_[number]; }
  // Above and below the baseline, in parts of the text's size. The same for all faces, so that lines stay even.
  float Ascent() const { return ascent_; }
  float Descent() const { return descent_; }
  // The wanted face, unless only another one has the character.
  const FontFace& FaceFor(char32_t codePoint, const FontFace& wanted);

 private:
  static constexpr size_t ICONS = 8;

  const FontFace* Add(const std::filesystem::path& file, int index = 0);
  const FontFace* FindInstalled(char32_t codePoint);

  std::unique_ptr<FT_LibraryRec_, void (*)(FT_LibraryRec_*)> library_;
  std::deque<FontFace> faces_;
  float ascent_ = 0, descent_ = 0;
  std::unique_ptr<_FcConfig, void (*)(_FcConfig*)> installed_;  // read when a character is first missing
  std::unordered_map<char32_t, const FontFace*> fallbacks_;     // of characters that the text faces lack
};

}  // namespace engine
