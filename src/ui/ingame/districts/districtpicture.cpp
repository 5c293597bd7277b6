#include "ui/ingame/districts/districtpicture.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "core/geo/earclipper.h"
#include "core/geo/vectors.h"
#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace corvantis {

void DistrictPicture::Describe(engine::Members<DistrictPicture>& m) {
  m.Base<Graphic>()("fill", &DistrictPicture::fill_)("others", &DistrictPicture::others_);
}
REGISTER_TYPE(DistrictPicture);

void DistrictPicture::Show(const CityArea& city, const District& district) {
  const auto onGround = EarClipper::Clockwise(district.shape.SelectionArea().rings.front());
  const std::vector<int> corners = EarClipper::Triangulate(onGround);
  outline_ = ToVector2ArrayWithoutY(onGround);
  triangles_.assign(corners.begin(), corners.end());
  otherOutlines_.clear();
  engine::Vector2 least = outline_.front(), most = least;
  for (const auto& each : city.districts) {
    const Outline& outline = each->shape.SelectionArea().rings.front();
    if (each.get() != &district) otherOutlines_.push_back(outline);
    for (const engine::Vector2 point : outline) {
      least = {std::min(least.x, point.x), std::min(least.y, point.y)};
      most = {std::max(most.x, point.x), std::max(most.y, point.y)};
    }
  }
  cityBox_ = engine::Rect::FromCorners(least, most);
  Redraw();
}

void DistrictPicture::Draw(engine::DrawList& list, const engine::DrawPlace& place) const {
  if (outline_.empty()) return;
  const float scale = std::min(place.rect.width / cityBox_.width, place.rect.height / cityBox_.height);
  const auto at = [&](engine::Vector2 point) { return place.rect.Center() + (point - cityBox_.Center()) * scale; };
  const auto border = [&](const Outline& outline, float width, const engine::Color& color) {
    for (size_t i = 0; i < outline.size(); ++i)
      list.Line(at(outline[i]), at(outline[(i + 1) % outline.size()]), width, place.Tint(color));
  };
  for (const Outline& other : otherOutlines_) border(other, 1, others_);
  std::vector<engine::DrawVertex> vertices;
  for (const engine::Vector2 point : outline_) vertices.push_back({at(point), {}, list.Pack(place.Tint(fill_))});
  list.Triangles(nullptr, vertices, triangles_);
  border(outline_, 2, GetColor());
}

}  // namespace corvantis
