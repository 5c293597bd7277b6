/*
 * Holds a text's string and its layout and brings both up to date only when something asks for
 * them. The setters mark the layout as stale and announce new sizes and a redraw. Measuring and
 * drawing go through Made, which first has GetText look up the key and then builds the layout if
 * it is stale. The lookup and the count of languages are shared by all texts.
 */
#include "engine/ui/graphics/text.h"

#include <utility>
#include <vector>

#include "engine/base/type.h"
#include "engine/text/fonts.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

Text::Lookup lookup;
int languages = 1;  // how many there were so far

}  // namespace

void Text::Describe(Members<Text>& m) {
  m.Base<Graphic>()("text", &Text::key_)("style", &Text::style_)("shown", &Text::text_);
}
REGISTER_TYPE(Text);

Text::Text() : Graphic(false) { style_.vertical = VerticalAlignment::MIDDLE; }

void Text::SetLookup(Lookup newLookup) { lookup = std::move(newLookup); }
void Text::LookUpAgain() {
  ++languages;
  for (const Canvas* canvas : Canvas::Everywhere())
    for (Text* text : canvas->Object().GetAllInChildren<Text>(true))
      if (!text->key_.empty()) text->Remake();
}

const std::string& Text::GetText() const {
  // The count starts at 1 and only grows, so a language_ of 0 forces a lookup. The first call
  // swaps 0 for 1 and looks up, the next finds 1 and keeps the text.
  if (!key_.empty() && std::exchange(language_, languages) != languages) {
    text_ = lookup ? lookup(key_) : key_;
    made_ = false;
  }
  return text_;
}

void Text::SetText(std::string text) {
  // Dropped even if the text is the same, or the next change of language would replace it.
  key_.clear();
  if (text == text_) return;
  text_ = std::move(text);
  Remake();
}

void Text::SetKey(std::string keyOrText) {
  if (keyOrText.empty()) return SetText({});
  if (keyOrText == key_) return;
  key_ = std::move(keyOrText);
  language_ = 0;
  Remake();
}

void Text::SetColor(const Color& color) {
  if (GetColor() == color) return;
  Graphic::SetColor(color);
  // The layout carries the colour, but no size depends on it, so SizesChanged isn't called.
  made_ = false;
}

void Text::SetStyle(const TextStyle& style) {
  if (style_ == style) return;
  style_ = style;
  Remake();
}

void Text::SetSize(float size) {
  TextStyle style = style_;
  style.size = size;
  SetStyle(style);
}

void Text::MembersChanged() {
  language_ = 0;
  Remake();
}

void Text::Remake() {
  made_ = false;
  SizesChanged();
  Redraw();
}

TextLayout& Text::Made() const {
  // Comes before the check of made_, because a new lookup clears it.
  const std::string& text = GetText();
  if (!std::exchange(made_, true)) {
    TextStyle style = style_;
    style.color = GetColor();
    layout_ = TextLayout(Fonts::Current(), text, style);
  }
  return layout_;
}

float Text::PreferredWidth() const { return Made().PreferredWidth(); }
float Text::PreferredHeight(float width) const { return Made().PreferredHeight(width); }

const TextLayout& Text::Layout() const {
  TextLayout& layout = Made();
  // Fitted on each call, since the rectangle can change its size while the layout stays made.
  if (const Rectangle* rectangle = Rectangle::Of(Object())) layout.Fit(rectangle->Size());
  return layout;
}

void Text::Draw(DrawList& list, const DrawPlace& place) const {
  if (style_.ellipsis && place.rect.width <= 0) return;  // its neighbours have left it no room
  Layout().Draw(list, place.rect.Min(), place.scale, WHITE.WithAlpha(place.alpha));
}

LayoutSizes Text::Measure(Axis axis, float width) const {
  if (GetText().empty()) return {};
  // Whole pixels, so that a text never wraps in the width that it asked for itself.
  if (axis == Axis::HORIZONTAL) return {.preferred = std::ceil(PreferredWidth())};
  return {.preferred = std::ceil(PreferredHeight(width))};
}

}  // namespace engine
