// The weather in the top bar. It lights up when the conditions that incidents depend on have changed.
#include <set>

#include "duty/gamemanager.h"
#include "engine/ui/graphics/icon.h"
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
  }

 private:
  void Show(const WeatherForecast& weather, int slot) override;
  bool HaveConditionsChanged(int slot);

  engine::Ref<engine::Icon> weatherIcon_;
  engine::Ref<ShineOverlay> shine_;
  std::set<IncidentTagType> conditions_;
};
REGISTER_TYPE(WeatherBar);

void WeatherBar::Show(const WeatherForecast& weather, int slot) {
  const WeatherTexts::Look look = WeatherTexts::GetWeatherUIInfo(IconNow(weather, slot), weather.temperature[slot]);
  const std::string temperature = WeatherTexts::GetTemperature(weather.temperature[slot]);
  weatherIcon_->SetName(look.icon);
  SetText(Object(), "temperatureText", temperature);
  SetText(Object(), "weatherText", temperature + ", " + look.name);
  SetText(Object(), "windText", WeatherTexts::GetWind(weather, slot));
  if (HaveConditionsChanged(slot) && slot > 0) shine_->Play();
}

bool WeatherBar::HaveConditionsChanged(int slot) {
  std::set<IncidentTagType> now;
  for (const auto& [condition, strength] : GameManager::instance->dutyConditions.GetModifiers(slot))
    if (!IsPartOfShift(condition)) now.insert(condition);
  return std::exchange(conditions_, now) != now;
}

}  // namespace corvantis
