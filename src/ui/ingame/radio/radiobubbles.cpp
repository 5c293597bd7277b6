#include "ui/ingame/radio/radiobubbles.h"

#include <algorithm>

#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "ui/ingame/map/mappin.h"
#include "ui/toolkit/lists/repeat.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr double BUBBLE_SECONDS = 3.5;

}  // namespace

void RadioBubbles::Describe(engine::Members<RadioBubbles>& m) {
  m.Base<Component>()("bubbleTemplate", &RadioBubbles::bubbleTemplate_);
}
REGISTER_TYPE(RadioBubbles);

void RadioBubbles::Created() {
  if (!GameManager::instance) return;
  GameManager::instance->radio->Said.Add(this, &RadioBubbles::ShowRadioTooltip);
  GameManager::instance->DutyEnded.Add(this, [this] { bubbles_.clear(), Refill(); });
}

void RadioBubbles::ShowRadioTooltip(const RadioReport& report) {
  if (!report.message->useTooltip || !report.unit) return;
  const auto own =
      std::ranges::find_if(bubbles_, [&](const Bubble& bubble) { return bubble.report.unit == report.unit; });
  if (own != bubbles_.end() && own->report.stays && !report.stays) return;
  (own == bubbles_.end() ? bubbles_.emplace_back() : *own) = {report, engine::TheClock().Time() + BUBBLE_SECONDS};
  Refill();
}

void RadioBubbles::Update() {
  const auto isOver = [](Bubble& bubble) {
    if (!bubble.report.unit) return true;
    if (bubble.report.stays && !bubble.report.stays()) bubble.report.stays = nullptr;
    return !bubble.report.stays && engine::TheClock().Time() > bubble.until;
  };
  if (std::erase_if(bubbles_, isOver) > 0) Refill();
  for (size_t i = 0; i < bubbles_.size(); ++i)
    if (const Unit* unit = bubbles_[i].report.unit) shown_[i]->Get<MapPin>()->place = unit->Position();
}

void RadioBubbles::Refill() {
  shown_ = Repeat(*bubbleTemplate_, bubbles_.size());
  for (size_t i = 0; i < bubbles_.size(); ++i) SetText(*shown_[i], "message", bubbles_[i].report.text);
}

}  // namespace corvantis
