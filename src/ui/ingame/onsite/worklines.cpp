#include "ui/ingame/onsite/worklines.h"

#include <array>

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {
namespace {

constexpr float LINE_WIDTH = 5, MARGIN = 7, BELOW_MEMBER = 5;

}  // namespace

void WorkLines::Describe(engine::Members<WorkLines>& m) { m.Base<Graphic>(); }
REGISTER_TYPE(WorkLines);

void WorkLines::Show(std::vector<Line> lines) {
  std::erase_if(lines, [](const Line& line) { return !line.member || !line.item; });
  lines_ = std::move(lines);
  Object().SetActive(!lines_.empty());
  Redraw();
}

void WorkLines::Draw(engine::DrawList& list, const engine::DrawPlace& place) const {
  const engine::Rectangle& own = *engine::Rectangle::Of(Object());
  const auto placeOf = [&](const engine::Rectangle& tag) {
    const engine::Rect onScreen = tag.OnScreen();
    return engine::Rect::FromCorners(place.rect.Min() + own.FromCorner(onScreen.Min()),
                                     place.rect.Min() + own.FromCorner(onScreen.Max()));
  };
  for (const Line& line : lines_) {
    if (!line.member || !line.item) continue;
    const engine::Rect member = placeOf(*line.member), item = placeOf(*line.item);
    const float margin = place.rect.x + MARGIN, below = member.y - BELOW_MEMBER;
    const std::array<engine::Vector2, 5> points = {{{member.Center().x, member.y},
                                                    {member.Center().x, below},
                                                    {margin, below},
                                                    {margin, item.Center().y},
                                                    {item.x, item.Center().y}}};
    for (size_t i = 1; i < points.size(); ++i) list.Line(points[i - 1], points[i], LINE_WIDTH, place.Tint(GetColor()));
  }
}

}  // namespace corvantis
