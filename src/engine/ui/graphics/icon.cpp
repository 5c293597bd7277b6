/*
 * Shows an icon as a text layout holding a single sprite tag. The layout is built at the first
 * Draw and kept until name, size or colour changes, which the setters mark by clearing made_.
 */
#include "engine/ui/graphics/icon.h"

#include <utility>

#include "engine/base/type.h"
#include "engine/text/fonts.h"

namespace engine {

void Icon::Describe(Members<Icon>& m) { m.Base<Graphic>()("icon", &Icon::icon_)("size", &Icon::size_); }
REGISTER_TYPE(Icon);

// Measure depends on the size alone, so a new name needs only a redraw.
void Icon::SetName(std::string name) {
  if (icon_ == name) return;
  icon_ = std::move(name);
  made_ = false;
  Redraw();
}

void Icon::SetSize(float size) {
  if (size_ == size) return;
  size_ = size;
  made_ = false;
  SizesChanged();
  Redraw();
}

void Icon::SetColor(const Color& color) {
  if (GetColor() == color) return;
  Graphic::SetColor(color);
  made_ = false;
}

void Icon::MembersChanged() {
  made_ = false;
  Graphic::MembersChanged();
}

void Icon::Draw(DrawList& list, const DrawPlace& place) const {
  if (icon_.empty()) return;
  if (!std::exchange(made_, true)) {
    const TextStyle style{.size = size_, .lineHeight = size_, .color = GetColor(), .wrap = false};
    layout_ = TextLayout(Fonts::Current(), "<sprite name=\"" + icon_ + "\">", style);
    layout_.Fit({size_, size_});
  }
  const Vector2 corner = place.rect.Center() - Vector2{size_, size_} / 2;
  // The colour is already in the layout's style, so only the alpha of the groups around is applied
  // here.
  layout_.Draw(list, corner, place.scale, WHITE.WithAlpha(place.alpha));
}

LayoutSizes Icon::Measure(Axis, float) const { return {.minimum = size_, .preferred = size_}; }

}  // namespace engine
