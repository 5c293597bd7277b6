/*
 * Loads the fonts and finds one that has a given character. Each face is opened twice from the
 * same bytes, by HarfBuzz for shaping and by FreeType for outlines. The constructor adds the app's
 * own fonts through Add; FaceFor later adds installed ones, found through fontconfig, when a
 * character is in none of the faces it tries.
 */
#include "engine/text/fontset.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include <hb-ot.h>

#include <algorithm>
#include <stdexcept>
#include FT_FREETYPE_H

namespace engine {
namespace {

// Loaded in this order, so the regular face becomes faces_[0], from which the constructor takes
// the line's measures.
constexpr const char* TEXT_FILES[] = {"Inter-Regular.otf",      "Inter-Italic.otf",    "Inter-Medium.otf",
                                      "Inter-MediumItalic.otf", "Inter-SemiBold.otf",  "Inter-SemiBoldItalic.otf",
                                      "Inter-Bold.otf",         "Inter-BoldItalic.otf"};
constexpr const char* ICON_FILE = "materialdesignicons-webfont.ttf";
// A face's number is a uint8_t: 255 faces have the numbers 0 to 254.
constexpr size_t MOST_FACES = 255;

FT_Library OpenLibrary() {
  FT_Library library = nullptr;
  if (FT_Init_FreeType(&library)) throw std::runtime_error("FreeType doesn't start");
  return library;
}

}  // namespace

// Glyph 0 stands for a character that the font lacks, and callers test for it.
uint32_t FontFace::GlyphOf(char32_t codePoint) const {
  hb_codepoint_t glyph = 0;
  hb_font_get_nominal_glyph(shapes.get(), codePoint, &glyph);
  return glyph;
}

uint32_t FontFace::GlyphNamed(std::string_view name) const {
  hb_codepoint_t glyph = 0;
  hb_font_get_glyph_from_name(shapes.get(), name.data(), static_cast<int>(name.size()), &glyph);
  return glyph;
}

FontSet::FontSet(const std::filesystem::path& folder)
    : library_(OpenLibrary(), [](FT_Library library) { FT_Done_FreeType(library); }),
      installed_(nullptr, FcConfigDestroy) {
  const auto add = [&](const char* file) {
    if (!Add(folder / file)) throw std::runtime_error("can't read the font " + (folder / file).string());
  };
  std::ranges::for_each(TEXT_FILES, add);
  add(ICON_FILE);

  hb_font_extents_t extents;
  hb_font_get_h_extents(faces_[0].shapes.get(), &extents);
  // Divided by the em, so both are shares of the text's size: 900 of 1000 units give 0.9. HarfBuzz
  // counts the descender downwards as negative, hence the sign.
  ascent_ = extents.ascender / faces_[0].em;
  descent_ = -extents.descender / faces_[0].em;
}

// Gives the face already loaded for the same file and index, if there is one. Null means that the
// set is full or the file can't be read. fallbacks_ keeps pointers to the elements, so they must
// not move as faces_ grows.
const FontFace* FontSet::Add(const std::filesystem::path& file, int index) {
  const auto known =
      std::ranges::find_if(faces_, [&](const FontFace& face) { return face.file == file && face.index == index; });
  if (known != faces_.end()) return &*known;
  if (faces_.size() >= MOST_FACES) return nullptr;

  hb_blob_t* data = hb_blob_create_from_file_or_fail(file.c_str());
  if (!data) return nullptr;
  hb_face_t* shapes = hb_face_create(data, index);
  hb_blob_destroy(data);  // the face holds it
  FontFace face{.number = static_cast<uint8_t>(faces_.size()), .file = file, .index = index};
  face.em = static_cast<float>(hb_face_get_upem(shapes));
  face.shapes = {hb_font_create(shapes), hb_font_destroy};
  // The font holds the face, which holds the data, so the bytes below are still there.
  hb_face_destroy(shapes);

  unsigned length = 0;
  const char* bytes = hb_blob_get_data(data, &length);
  FT_Face outlines = nullptr;
  // FreeType reads the bytes in place instead of copying them, so they must last as long as
  // `outlines` is in use.
  if (FT_New_Memory_Face(library_.get(), reinterpret_cast<const FT_Byte*>(bytes), length, index, &outlines))
    return nullptr;
  face.outlines = {outlines, [](FT_Face old) { FT_Done_Face(old); }};
  return &faces_.emplace_back(std::move(face));
}

const FontFace& FontSet::FaceFor(char32_t codePoint, const FontFace& wanted) {
  if (wanted.GlyphOf(codePoint)) return wanted;
  // Remembers the answer for each character, a null as well, so the costly search for an installed
  // font runs once for each.
  const auto [entry, isNew] = fallbacks_.try_emplace(codePoint, nullptr);
  if (isNew) {
    const auto has = [&](const FontFace& face) { return face.GlyphOf(codePoint) != 0; };
    // Tries the faces from ICONS on, among them the installed ones that earlier characters brought
    // in.
    const auto found = std::find_if(faces_.begin() + ICONS, faces_.end(), has);
    entry->second = found != faces_.end() ? &*found : FindInstalled(codePoint);
  }
  return entry->second ? *entry->second : wanted;
}

const FontFace* FontSet::FindInstalled(char32_t codePoint) {
  // Reading the machine's list of fonts is slow, so it waits until a character first needs it.
  if (!installed_) installed_.reset(FcInitLoadConfigAndFonts());
  const std::unique_ptr<FcCharSet, void (*)(FcCharSet*)> characters(FcCharSetCreate(), FcCharSetDestroy);
  FcCharSetAddChar(characters.get(), codePoint);
  using Pattern = std::unique_ptr<FcPattern, void (*)(FcPattern*)>;
  const Pattern wanted(
      FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, "sans-serif", FC_SCALABLE, FcTypeBool, FcTrue, FC_COLOR,
                     FcTypeBool, FcFalse, FC_CHARSET, FcTypeCharSet, characters.get(), nullptr),
      FcPatternDestroy);
  // Fontconfig expects both substitutions before a match: first the user's rules, then defaults
  // for what is still open.
  FcConfigSubstitute(installed_.get(), wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());
  FcResult result;
  const Pattern match(FcFontMatch(installed_.get(), wanted.get(), &result), FcPatternDestroy);
  FcChar8* file = nullptr;
  int index = 0;
  if (!match || FcPatternGetString(match.get(), FC_FILE, 0, &file) != FcResultMatch) return nullptr;
  FcPatternGetInteger(match.get(), FC_INDEX, 0, &index);
  // The low 16 bits are the face within the file; fontconfig may put a variable font's named
  // instance above them, so 0x20001 becomes 1. `file` belongs to the match, which must live until
  // here.
  const FontFace* face = Add(reinterpret_cast<const char*>(file), index & 0xFFFF);
  return face && face->GlyphOf(codePoint) ? face : nullptr;  // the match is the nearest font, not one that must have it
}

}  // namespace engine
