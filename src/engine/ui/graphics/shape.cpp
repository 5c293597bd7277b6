/*
 * Draws a circle, shield, hexagon or diamond in the largest square in the middle of its rectangle.
 * The circle is a box with the greatest radius; the others are polygons scaled from fixed
 * outlines.
 */
#include "engine/ui/graphics/shape.h"

#include <vector>

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace engine {
namespace {

// In a box of 100, from the top left.
const std::vector<Vector2>& PointsOf(ShapeKind kind) {
  static const std::vector<Vector2> shield{{50, 3},  {93, 16}, {93, 50}, {86, 71}, {70, 87},
                                           {50, 98}, {30, 87}, {14, 71}, {7, 50},  {7, 16}};
  static const std::vector<Vector2> hexagon{{50, 2}, {93, 26}, {93, 74}, {50, 98}, {7, 74}, {7, 26}};
  static const std::vector<Vector2> diamond{{50, 2}, {98, 50}, {50, 98}, {2, 50}};
  // Any other kind gets the diamond; Draw handles the circle before it asks for points.
  return kind == ShapeKind::SHIELD ? shield : kind == ShapeKind::HEXAGON ? hexagon : diamond;
}

// The share of the side by which corners are rounded: 2 for a side of 50.
constexpr float CORNER = 0.04f;

}  // namespace

void Shape::Describe(Members<Shape>& m) {
  m.Base<Graphic>()("kind", &Shape::kind_)("border", &Shape::border_)("borderColor", &Shape::borderColor_);
}
REGISTER_TYPE(Shape);

void Shape::SetKind(ShapeKind kind) { Change(kind_, kind); }

void Shape::SetBorder(float width, const Color& color) {
  Change(border_, width);
  Change(borderColor_, color);
}

void Shape::Draw(DrawList& list, const DrawPlace& place) const {
  const float side = std::min(place.rect.width, place.rect.height);
  const Vector2 corner = place.rect.Center() - Vector2{side, side} / 2;
  const Color fill = place.Tint(GetColor()), border = place.Tint(borderColor_);
  if (kind_ == ShapeKind::CIRCLE) {
    list.Box({.rect = {corner.x, corner.y, side, side},
              .radius = side / 2,
              .fill = fill,
              .border = border_,
              .borderColor = border});
    return;
  }
  std::vector<Vector2> points = PointsOf(kind_);
  // The outlines count down from the top but the screen counts up, so y is turned over. With a
  // side of 50, the point 50, 3 lands 25 to the right of the corner and 48.5 above it.
  for (Vector2& point : points) point = corner + Vector2{point.x, 100 - point.y} * (side / 100);
  list.Polygon({.points = points, .radius = side * CORNER, .fill = fill, .border = border_, .borderColor = border});
}

}  // namespace engine
