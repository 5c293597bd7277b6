/*
 * Draws a sprite whole, rounded or in nine slices. The sprite is either given directly or found by
 * name through the application's finder, at the first Draw or Measure that needs it. Setting one
 * way replaces the other, and a changed size is passed on to the layout.
 */
#include "engine/ui/graphics/image.h"

#include <array>
#include <utility>
#include <vector>

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace engine {
namespace {

Image::Finder finder;

// The largest rectangle of the picture's proportions in the middle.
Rect Fitting(const Rect& rect, Vector2 size) {
  if (size.x <= 0 || size.y <= 0) return rect;
  // The tighter side decides: a picture of 50 by 50 in a rectangle of 200 by 100 is scaled by 2,
  // not 4, and gets 50 free on either side.
  const float scale = std::min(rect.width / size.x, rect.height / size.y);
  const Vector2 fitted = size * scale, corner = rect.Center() - fitted / 2;
  return {corner.x, corner.y, fitted.x, fitted.y};
}

// A part of the rectangle, given in fractions of it.
Rect Part(const Rect& rect, const Rect& part) {
  return {rect.x + part.x * rect.width, rect.y + part.y * rect.height, part.width * rect.width,
          part.height * rect.height};
}

}  // namespace

void Image::Describe(Members<Image>& m) {
  m.Base<Graphic>()("sprite", &Image::spriteName_)("keepsAspect", &Image::keepsAspect_)("radius", &Image::radius_);
  m("slices", &Image::slices_)("picture", &Image::sprite_);
}
REGISTER_TYPE(Image);

void Image::SetFinder(Finder newFinder) { finder = std::move(newFinder); }

const Sprite& Image::GetSprite() const {
  // A search that brings no sprite is repeated at the next call, so a picture may turn up later.
  if (!sprite_ && !spriteName_.empty() && finder) sprite_ = finder(spriteName_);
  return sprite_;
}

void Image::SetSprite(const Sprite& sprite) {
  // A named sprite may not have been looked up yet, so its size can't be compared and counts as
  // changed. The exchange stands first because the name must be cleared in either case.
  const bool sameSize = std::exchange(spriteName_, {}).empty() && sprite_.size == sprite.size;
  sprite_ = sprite;
  if (!sameSize) SizesChanged();
  Redraw();
}

void Image::SetSprite(std::string_view name) {
  if (!name.empty() && spriteName_ == name) return;
  // This clears the name, so the new one is stored afterwards. An empty name gets here too and
  // removes a sprite that was set without one.
  SetSprite(Sprite());
  spriteName_ = name;
  SizesChanged();
}

void Image::MembersChanged() {
  // The name may be new, so its sprite is looked up again. One without a name couldn't be found
  // again and stays.
  if (!spriteName_.empty()) sprite_ = {};
  Graphic::MembersChanged();
}

void Image::SetRadius(float radius) { Change(radius_, radius); }

void Image::Draw(DrawList& list, const DrawPlace& place) const {
  const Sprite& sprite = GetSprite();
  if (!sprite) return;
  const Color color = place.Tint(GetColor());
  // Slices take the whole rectangle; keepsAspect_ and radius_ don't count for them.
  if (slices_ != Vector4{}) return DrawSliced(list, place.OnPixels(place.rect), color);
  const Rect rect = place.OnPixels(keepsAspect_ ? Fitting(place.rect, sprite.size) : place.rect);
  if (radius_ > 0)
    list.Box({.rect = rect, .radius = radius_, .fill = color, .texture = sprite.texture, .uv = sprite.uv});
  else
    list.Quad(sprite.texture, rect, sprite.uv, color);
}

void Image::DrawSliced(DrawList& list, const Rect& rect, const Color& color) const {
  const auto [left, bottom, right, top] = slices_;
  // Borders shrink together when the rectangle is smaller than both.
  const float fitX = std::min(1.0f, rect.width / std::max(left + right, 1.0f));
  // With borders of 10 and 10 in a height of 15 this is 0.75, so each gets 7.5. The lower limit of
  // 1 avoids dividing by 0.
  const float fitY = std::min(1.0f, rect.height / std::max(bottom + top, 1.0f));
  const Vector2 size{std::max(sprite_.size.x, 1.0f), std::max(sprite_.size.y, 1.0f)};
  const std::array<float, 4> x{0, left * fitX, rect.width - right * fitX, rect.width};
  const std::array<float, 4> y{0, bottom * fitY, rect.height - top * fitY, rect.height};
  // Not shrunk by the fit: a smaller border still shows its whole part of the picture.
  const std::array<float, 4> u{0, left / size.x, 1 - right / size.x, 1}, v{0, bottom / size.y, 1 - top / size.y, 1};
  for (size_t row = 0; row < 3; ++row)
    for (size_t column = 0; column < 3; ++column) {
      const Rect shown{rect.x + x[column], rect.y + y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      if (shown.width <= 0 || shown.height <= 0) continue;
      list.Quad(sprite_.texture, shown,
                Part(sprite_.uv, {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}), color);
    }
}

LayoutSizes Image::Measure(Axis axis, float) const {
  const Vector2 size = GetSprite().size;
  return {.preferred = axis == Axis::HORIZONTAL ? size.x : size.y};
}

}  // namespace engine
