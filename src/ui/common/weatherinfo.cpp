// The weather now, its forecast as three charts, and a warning: <include layout="WeatherInfo"/>
#include "calendar/weatherkind.h"
#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "engine/text/utf8.h"
#include "engine/ui/graphics/icon.h"
#include "ui/common/weathertexts.h"
#include "ui/common/weatherwidget.h"
#include "ui/toolkit/barchart.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/shineoverlay.h"

namespace corvantis {
namespace {

float WindArrowSize(float speed) { return speed > 10 ? 15 : speed > 5 ? 12 : 9; }

// The points of the compass are written as within a sentence.
std::string AsSentence(std::string_view text) {
  const std::string_view first = engine::Truncate(text, 1);
  return engine::ToUpper(first).append(text.substr(first.size()));
}

}  // namespace

class WeatherInfo final : public WeatherWidget {
 public:
  static constexpr const char* typeName = "WeatherInfo";
  static void Describe(engine::Members<WeatherInfo>& m) {
    m.Base<Component>()("temperatureGraph", &WeatherInfo::temperatureGraph_)("windGraph", &WeatherInfo::windGraph_);
    m("precipitationGraph", &WeatherInfo::precipitationGraph_)("alertPanel", &WeatherInfo::alertPanel_);
  }

 private:
  void Show(const WeatherForecast& weather, int slot) override;
  void ShowValues(const WeatherForecast& weather, int slot);
  void ShowCharts(const WeatherForecast& weather, int slot);
  void ShowAlert(const WeatherForecast& weather, int slot);
  static std::vector<ChartBar> Bars(const WeatherForecast::Series& series, int slot, float (*inUnits)(float),
                                    std::string_view format);

  engine::Ref<BarChart> temperatureGraph_, precipitationGraph_, windGraph_;
  engine::Ref<engine::SceneObject> alertPanel_;
};
REGISTER_TYPE(WeatherInfo);

void WeatherInfo::Show(const WeatherForecast& weather, int slot) {
  ShowValues(weather, slot);
  ShowCharts(weather, slot);
  ShowAlert(weather, slot);
}

void WeatherInfo::ShowValues(const WeatherForecast& weather, int slot) {
  using namespace WeatherTexts;
  for (const char* series : {"temperature", "precipitation", "wind"})
    SetText(Object(), std::string(series) + "Title", WeatherStaticTranslate(series));
  SetText(Object(), "temperatureValue",
          GetTemperature(weather.temperature[slot]) + ", " + GetWeatherUIInfo(IconsOf(weather)[slot]).name);
  SetText(Object(), "precipitationValue", GetRain(weather, slot));
  SetText(Object(), "windValue",
          IsNoticeable(weather.windSpeed[slot]) ? GetWindSpeed(weather.windSpeed[slot]) + ", " +
                                                      GetWindDescription(weather.windSpeed[slot], weather.windDir[slot])
                                                : "text.descriptions.Windless");
}

std::vector<ChartBar> WeatherInfo::Bars(const WeatherForecast::Series& series, int slot, float (*inUnits)(float),
                                        std::string_view format) {
  std::vector<ChartBar> bars;
  for (int i = 0; i < FORECAST_DIV; ++i)
    bars.push_back({.value = series[i],
                    .valueText = LocalFormat(format, inUnits(series[i])),
                    .label = engine::Format("{0:00}", ((IsNight() ? 20 : 8) + i) % 24),
                    .isCurrent = i == slot});
  return bars;
}

void WeatherInfo::ShowCharts(const WeatherForecast& weather, int slot) {
  auto temperatures = Bars(weather.temperature, slot, WeatherTexts::TemperatureInUnits, "{0:0}°");
  auto rains = Bars(weather.precipitation, slot, WeatherTexts::PrecipitationInUnits, "{0:0.##}");
  auto winds = Bars(weather.windSpeed, slot, WeatherTexts::WindSpeedInUnits, "{0:0}");
  const auto icons = IconsOf(weather);
  for (int i = 0; i < FORECAST_DIV; ++i) {
    temperatures[i].icon = rains[i].icon = WeatherTexts::GetWeatherUIInfo(icons[i]).icon;
    winds[i].icon = "navigation";
    winds[i].iconDegrees = weather.windDir[i];
    winds[i].iconSize = WindArrowSize(weather.windSpeed[i]);
  }
  temperatureGraph_->UpdateGraph(temperatures);
  precipitationGraph_->UpdateGraph(rains);
  windGraph_->UpdateGraph(winds);
}

void WeatherInfo::ShowAlert(const WeatherForecast& weather, int slot) {
  const auto warning = GravestOf(weather);
  alertPanel_->SetActive(warning.has_value());
  if (!warning) return;
  const auto word = [](const std::string& name) { return LXManager::Get("text.descriptions." + name); };
  Part<engine::Icon>(*alertPanel_, "alertIcon")
      .SetName(std::string("weather-") + WeatherKind::Of(*warning).warning->icon);
  SetText(*alertPanel_, "alertText", word(engine::NameOf(*warning)) + " " + word("WARNING"));
  const bool isOfWind = *warning == WeatherConditionType::Storm || *warning == WeatherConditionType::Gale;
  if (isOfWind) slot = WindiestSlot(weather);
  const float wind = weather.windSpeed[slot];
  SetText(*alertPanel_, "alertDetail",
          wind > 0 ? AsSentence(WeatherTexts::GetWindDescription(wind, weather.windDir[slot]) + " " + word("wind") +
                                " " + WeatherTexts::GetWindSpeed(engine::Round(wind)))
                   : "");
  Part<ShineOverlay>(*alertPanel_, "shine").Play();
}

}  // namespace corvantis
