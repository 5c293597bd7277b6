#include "ui/ingame/districts/districtpicture.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "core/math/vectors.h"
#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "engine/graphics/mesh.h"
#include "map/roads/navconnection.h"
#include "map/roads/navigation.h"
#include "ui/ingame/map/districtoutlines.h"

namespace corvantis {
namespace {

using engine::Vector2;

constexpr float MARGIN = 1.1f;
// The picture is drawn with the canvas, and is too small for more.
constexpr size_t MOST_STREETS = 1200;
constexpr float PIECES_ACROSS = 60;

std::vector<const NavConnection*> MainStreetsOf(const District& district) {
  std::vector<const NavConnection*> streets;
  for (const auto& road : district.NavConnections())
    if (!road->isReverse && road->roadClass >= 0) streets.push_back(road.get());
  std::ranges::stable_sort(streets, {}, &NavConnection::roadClass);
  streets.resize(std::min(streets.size(), MOST_STREETS));
  return streets;
}

std::vector<Vector2> CourseOf(const NavConnection& street, float shortestPiece) {
  const std::vector<CityPointNode*> nodes = Navigation::FollowConnection(street);
  std::vector<Vector2> course;
  for (const CityPointNode* node : nodes)
    if (const Vector2 point = ToVector2WithoutY(node->position);
        course.empty() || node == nodes.back() || Distance(point, course.back()) >= shortestPiece)
      course.push_back(point);
  return course;
}

}  // namespace

void DistrictPicture::Describe(engine::Members<DistrictPicture>& m) {
  m.Base<Graphic>()("fill", &DistrictPicture::fill_)("others", &DistrictPicture::others_);
  m("street", &DistrictPicture::street_);
}
REGISTER_TYPE(DistrictPicture);

void DistrictPicture::Show(const CityArea& city, const District& district) {
  outlines_ = district.shape.SelectionArea().rings;
  area_ = MeshInside(district.shape.SelectionArea());
  box_ = district.shape.SelectionArea().Bounds();
  otherOutlines_.clear();
  for (const auto& other : city.districts)
    if (other.get() != &district)
      std::ranges::copy(other->shape.SelectionArea().rings, std::back_inserter(otherOutlines_));
  streets_.clear();
  for (const NavConnection* street : MainStreetsOf(district))
    streets_.push_back(CourseOf(*street, std::max(box_.width, box_.height) / PIECES_ACROSS));
  Redraw();
}

void DistrictPicture::Draw(engine::DrawList& list, const engine::DrawPlace& place) const {
  if (!area_) return;
  const float scale = std::min(place.rect.width / box_.width, place.rect.height / box_.height) / MARGIN;
  const auto at = [&](Vector2 point) { return place.rect.Center() + (point - box_.Center()) * scale; };
  const auto line = [&](const Outline& points, bool closed, float width, const engine::Color& color) {
    for (size_t i = closed ? 0 : 1; i < points.size(); ++i)
      list.Line(at(points[i ? i - 1 : points.size() - 1]), at(points[i]), width, place.Tint(color));
  };
  list.PushClip(place.rect);
  for (const Outline& other : otherOutlines_) line(other, true, 1, others_);
  std::vector<engine::DrawVertex> vertices;
  for (const engine::Vector3 point : area_->positions)
    vertices.push_back({at(ToVector2WithoutY(point)), {}, list.Pack(place.Tint(fill_))});
  list.Triangles(nullptr, vertices, area_->indices);
  for (const Outline& street : streets_) line(street, false, 1, street_);
  for (const Outline& outline : outlines_) line(outline, true, 2, GetColor());
  list.PopClip();
}

}  // namespace corvantis
