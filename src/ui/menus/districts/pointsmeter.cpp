#include "ui/menus/districts/pointsmeter.h"

#include <algorithm>

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"

namespace corvantis {
namespace {

constexpr int MOST_CELLS = 30;  // more points share them
constexpr float CELL_GAP = 3, CELL_RADIUS = 3;
constexpr float STRIPE_STEP = 7, STRIPE_WIDTH = 3;

void Hatch(engine::DrawList& list, const engine::Rect& cell, const engine::Color& color) {
  list.PushClip(cell);
  for (float x = cell.x - cell.height; x < cell.x + cell.width; x += STRIPE_STEP)
    list.Line({x, cell.y}, {x + cell.height, cell.y + cell.height}, STRIPE_WIDTH, color);
  list.PopClip();
}

}  // namespace

void PointsMeter::Describe(engine::Members<PointsMeter>& m) {
  m.Base<Graphic>()("wantedColor", &PointsMeter::wantedColor_)("track", &PointsMeter::track_);
}
REGISTER_TYPE(PointsMeter);

void PointsMeter::Set(int all, int spent, int wanted) {
  Change(all_, all);
  Change(spent_, spent);
  Change(wanted_, wanted);
}

void PointsMeter::Draw(engine::DrawList& list, const engine::DrawPlace& place) const {
  const int cells = std::clamp(all_, 1, MOST_CELLS);
  const float step = (place.rect.width + CELL_GAP) / static_cast<float>(cells);
  for (int cell = 0; cell < cells; ++cell) {
    const int64_t point = int64_t{cell} * all_ / cells;
    const engine::Rect rect{place.rect.x + step * static_cast<float>(cell), place.rect.y, step - CELL_GAP,
                            place.rect.height};
    list.Box({.rect = rect, .radius = CELL_RADIUS, .fill = place.Tint(point < spent_ ? GetColor() : track_)});
    if (point >= spent_ && point < spent_ + wanted_) Hatch(list, rect, place.Tint(wantedColor_));
  }
}

}  // namespace corvantis
