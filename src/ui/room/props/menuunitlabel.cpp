#include "ui/room/props/menuunitlabel.h"

#include "engine/base/clock.h"
#include "engine/ui/rectangle.h"
#include "ui/room/props/decorationchance.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr float LOWEST_VOICE_BAR = 1, HIGHEST_VOICE_BAR = 20, BURST_HEIGHT = 15;
constexpr int BURST_REACH = 5;
constexpr float MOST_TALKATIVE = 0.3f;

}  // namespace

void MenuUnitLabel::Describe(engine::Members<MenuUnitLabel>& m) {
  using L = MenuUnitLabel;
  m.Base<Component>()("voiceBar", &L::voiceBar_)("barCount", &L::barCount_)("falloff", &L::falloff_)("prob", &L::prob_);
}
REGISTER_TYPE(MenuUnitLabel);

void MenuUnitLabel::Started() {
  voiceBars_ = Repeat(*voiceBar_, barCount_);
  heights_.assign(voiceBars_.size(), LOWEST_VOICE_BAR);
  hash_ = static_cast<int>(std::hash<std::string>()(Object().name) % 100);
}

void MenuUnitLabel::Update() {
  engine::RandomSource& chance = DecorationChance();
  if (hash_ == static_cast<int64_t>(engine::TheClock().Time() * 1000) % 100)
    prob_ = std::pow(chance.Value(), 2.0f) * MOST_TALKATIVE;
  if (chance.Value() < prob_) Burst(heights_, chance.Below(barCount_));
  for (size_t i = 0; i < heights_.size(); ++i) {
    heights_[i] = std::max(heights_[i] - falloff_ * engine::TheClock().FrameTime(), LOWEST_VOICE_BAR);
    engine::Rectangle::Of(*voiceBars_[i])->SetSize(engine::Axis::VERTICAL, heights_[i]);
  }
}

void MenuUnitLabel::Burst(std::span<float> heights, int middle) {
  const int last = std::min(middle + BURST_REACH, static_cast<int>(heights.size()) - 1);
  for (int i = std::max(middle - BURST_REACH, 0); i <= last; ++i) {
    const float along = static_cast<float>(i - middle + BURST_REACH) / (2 * BURST_REACH);
    heights[i] = std::min(heights[i] + BURST_HEIGHT * std::sin(along * engine::PI), HIGHEST_VOICE_BAR);
  }
}

}  // namespace corvantis
