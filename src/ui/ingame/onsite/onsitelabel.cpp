#include "ui/ingame/onsite/onsitelabel.h"

#include <array>

#include "catalogue/assets/workicons.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/bar.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/rectangle.h"
#include "onsite/items/onsiteitemobject.h"
#include "ui/ingame/onsite/onsitelook.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

// Below, above, right, left, the corners, and then beyond one or two rows of people: the earlier the better.
// clang-format off
constexpr std::array<engine::Vector2, 16> LABEL_SIDES = {{
    {0, -1}, {0, 1}, {1, 0}, {-1, 0}, {0.6f, -1}, {0.6f, 1}, {-0.6f, -1}, {-0.6f, 1},
    {1, -1}, {1, 1}, {-1, -1}, {-1, 1}, {0, -2.1f}, {0, 2.1f}, {0, -2.8f}, {0, 2.8f}}};
// clang-format on
constexpr float LABEL_GAP = 4;
// In square pixels that it would hide.
constexpr float COST_OF_WORSE_SIDE = 20, COST_OF_DISTANCE = 400, COST_OF_MOVING = 200;
constexpr float MOST_HIDDEN = 300, LITTLE_HIDDEN = 100;

float CostOfSide(size_t side) {
  return side * COST_OF_WORSE_SIDE + (std::max(1.f, std::abs(LABEL_SIDES[side].y)) - 1) * COST_OF_DISTANCE;
}

float AreaShared(const engine::Rect& a, const engine::Rect& b) {
  const engine::Rect shared = a.Intersection(b);
  return a.Overlaps(b) ? shared.width * shared.height : 0;
}

float AreaHidden(const engine::Rect& label, const std::vector<engine::Rect>& taken) {
  float area = 0;
  for (const engine::Rect& other : taken) area += AreaShared(label, other);
  return area;
}

engine::Rect MovedInto(const engine::Rect& view, engine::Rect label) {
  label.x = std::max(view.x, std::min(label.x, view.Right() - label.width));
  label.y = std::max(view.y, std::min(label.y, view.Top() - label.height));
  return label;
}

}  // namespace

void OnsiteLabel::Describe(engine::Members<OnsiteLabel>& m) { m.Base<Component>()("bar", &OnsiteLabel::bar_); }
REGISTER_TYPE(OnsiteLabel);

void OnsiteLabel::Show(const OnsiteItemObject& item) {
  const auto& work = item.onsiteWork;
  hasBar_ = work && (work->Progress() > 0 || work->type == WorkType::FIRE);
  const engine::Color color = hasBar_ ? StyleColor(GetWorkIcon(work->type).color) : engine::CLEAR;
  SetText(Object(), "title", hasBar_ || !item.person ? WorkTitle(item) : ItemLook::Of(item).state);
  SetText(Object(), "value", hasBar_ ? ProgressText(item) : "");
  Object().Get<engine::Box>()->SetBorder(hasBar_ ? 1.5f : 0, color);
  bar_->Object().SetActive(hasBar_);
  bar_->SetColor(color);
  bar_->SetFilled(hasBar_ ? work->Progress() : 0);
}

void OnsiteLabel::Place(const engine::Rect& token, const engine::Rect& view, std::vector<engine::Rect>& taken) {
  engine::Rectangle& place = *engine::Rectangle::Of(Object());
  const engine::Vector2 half = place.Size() / 2;
  const auto rectAt = [&](size_t side) {
    const engine::Vector2 middle = token.Center() + LABEL_SIDES[side] * (token.Grown(LABEL_GAP).Size() / 2 + half);
    return MovedInto(view, engine::Rect::FromCorners(middle - half, middle + half));
  };
  std::array<float, LABEL_SIDES.size()> costs;
  for (size_t side = 0; side < costs.size(); ++side)
    costs[side] = AreaHidden(rectAt(side), taken) + CostOfSide(side) + (side == side_ ? 0 : COST_OF_MOVING);
  side_ = std::ranges::min_element(costs) - costs.begin();
  const engine::Rect label = rectAt(side_);
  place.SetPosition(label.Min() - view.Min());
  isSeen_ = hasBar_ || AreaHidden(label, taken) < (isSeen_ ? MOST_HIDDEN : LITTLE_HIDDEN);
  Object().Get<engine::CanvasGroup>()->SetAlpha(isSeen_ ? 1 : 0);
  if (isSeen_) taken.push_back(label.Grown(LABEL_GAP));
}

}  // namespace corvantis
