// The weather in the top bar: the wind, the sky or the rain, as the player switches. It lights up when the conditions
// that incidents depend on have changed.
#include <set>

#include "core/audio/buttonassignment.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/icon.h"
#include "game/gamemanager.h"
#include "ui/common/weathertexts.h"
#include "ui/common/weatherwidget.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/shineoverlay.h"

namespace corvantis {

class WeatherBar final : public WeatherWidget {
 public:
  static constexpr const char* typeName = "WeatherBar";
  static void Describe(engine::Members<WeatherBar>& m) {
    m.Base<Component>()("weatherIcon", &WeatherBar::weatherIcon_)("shine", &WeatherBar::shine_);
    m("weatherModeToggle", &WeatherBar::modeToggle_)("modes", &WeatherBar::modes_);
  }

 private:
  void Created() override;
  void Show(const WeatherForecast& weather, int slot) override;
  void ToggleWeatherUI();
  bool HaveConditionsChanged(int slot);

  engine::Ref<engine::Icon> weatherIcon_;
  engine::Ref<ShineOverlay> shine_;
  engine::Ref<engine::Button> modeToggle_;
  std::vector<engine::Ref<engine::SceneObject>> modes_;  // one is shown
  size_t currentMode_ = 0;
  std::set<IncidentTagType> conditions_;
};
REGISTER_TYPE(WeatherBar);

void WeatherBar::Created() {
  WeatherWidget::Created();
  ButtonAssignment::Assign(*modeToggle_, [this] { ToggleWeatherUI(); });
}

void WeatherBar::ToggleWeatherUI() {
  modes_[currentMode_]->SetActive(false);
  currentMode_ = (currentMode_ + 1) % modes_.size();
  modes_[currentMode_]->SetActive(true);
}

void WeatherBar::Show(const WeatherForecast& weather, int slot) {
  using namespace WeatherTexts;
  const Look look = GetWeatherUIInfo(IconsOf(weather)[slot]);
  const std::string temperature = GetTemperature(weather.temperature[slot]);
  const float wind = weather.windSpeed[slot];
  weatherIcon_->SetName(look.icon);
  SetText(Object(), "temperatureText", temperature);
  SetText(Object(), "weatherText", temperature + ", " + look.name);
  SetText(Object(), "rainText", GetRain(weather, slot));
  SetText(Object(), "windText",
          IsNoticeable(wind) ? GetWindTextBasedOnSpeed(wind, weather.storm[slot]) : "text.descriptions.Windless");
  SetText(Object(), "windDirection", IsNoticeable(wind) ? GetWindDescription(wind, weather.windDir[slot]) : "");
  if (slot > 0 && HaveConditionsChanged(slot)) shine_->Play();
}

bool WeatherBar::HaveConditionsChanged(int slot) {
  std::set<IncidentTagType> now;
  for (const auto& [condition, strength] : GameManager::instance->dutyConditions.GetModifiers(slot))
    now.insert(condition);
  return std::exchange(conditions_, now) != now;
}

}  // namespace corvantis
