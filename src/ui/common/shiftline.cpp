#include "ui/common/shiftline.h"

#include <algorithm>

#include "engine/ui/graphics/bar.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"
#include "ui/common/shifttime.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

constexpr float STEPS = 1440;  // the line is drawn anew only so often

// Of several services the first counts.
constexpr std::pair<SceneType, const char*> TICK_COLORS[] = {{SceneType::SCENARIO_EVENT, "story"},
                                                             {SceneType::FIRE, "fire"},
                                                             {SceneType::MEDICAL, "medical"},
                                                             {SceneType::POLICE, "police"},
                                                             {SceneType::UNKNOWN, "quietText"}};

engine::Color TickColor(SceneType type) {
  const auto* row = std::ranges::find_if(TICK_COLORS, [&](const auto& one) { return HasAll(type, one.first); });
  return StyleColor(row->second);
}

void PutAlong(engine::Rectangle& mark, float part) {
  const float x = std::clamp(part, 0.0f, 1.0f);
  mark.SetAnchors({x, mark.AnchorMin().y}, {x, mark.AnchorMax().y});
}

}  // namespace

void ShiftLine::Describe(engine::Members<ShiftLine>& m) {
  m.Base<Component>()("passed", &ShiftLine::passed_)("now", &ShiftLine::now_);
  m("hourTemplate", &ShiftLine::hourTemplate_)("tickTemplate", &ShiftLine::tickTemplate_);
}
REGISTER_TYPE(ShiftLine);

void ShiftLine::SetHours(bool isNight) {
  SetText(Object(), "firstHour", isNight ? "20" : "08");
  SetText(Object(), "lastHour", isNight ? "08" : "20");
  const auto hours = Repeat(*hourTemplate_, ShiftTime::HOURS + 1);
  for (int hour = 0; hour <= ShiftTime::HOURS; ++hour) {
    engine::Rectangle& mark = *engine::Rectangle::Of(*hours[hour]);
    PutAlong(mark, static_cast<float>(hour) / ShiftTime::HOURS);
    mark.SetSize(engine::Axis::VERTICAL, hour % 3 == 0 ? 14 : 8);
  }
}

void ShiftLine::SetProgress(float part) {
  part = engine::Round(std::min(part, 1.0f) * STEPS) / STEPS;
  if (part == passed_->Filled()) return;
  passed_->SetFilled(part);
  PutAlong(*now_, part);
}

void ShiftLine::SetTicks(const std::vector<ShiftTick>& ticks) {
  Repeat(*tickTemplate_, ticks, [](engine::SceneObject& mark, const ShiftTick& tick) {
    PutAlong(*engine::Rectangle::Of(mark), tick.part);
    mark.Get<engine::Graphic>()->SetColor(TickColor(tick.type));
  });
}

}  // namespace corvantis
