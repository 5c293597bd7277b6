/*
 * Builds the font set first, as the word cache and the glyph atlas are made from it, and makes the
 * newest Fonts the current one.
 */
#include "engine/text/fonts.h"

#include "engine/text/fontset.h"
#include "engine/text/glyphatlas.h"
#include "engine/text/wordcache.h"

namespace engine {
namespace {

Fonts* current = nullptr;

}  // namespace

Fonts::Fonts(const std::filesystem::path& folder)
    : set_(std::make_unique<FontSet>(folder)),
      words_(std::make_unique<WordCache>(*set_)),
      glyphs_(std::make_unique<GlyphAtlas>(*set_)) {
  current = this;
}

Fonts::~Fonts() {
  // A newer one may have taken over and must stay current.
  if (current == this) current = nullptr;
}

// Needs a Fonts that is still alive.
Fonts& Fonts::Current() { return *current; }

}  // namespace engine
