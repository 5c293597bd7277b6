// The weather now, as figures alone. A layout leaves out what it doesn't show.
#include "engine/base/type.h"
#include "engine/ui/graphics/text.h"
#include "ui/common/weathertexts.h"
#include "ui/common/weatherwidget.h"

namespace corvantis {

class WeatherInfoPanel final : public WeatherWidget {
 public:
  static constexpr const char* typeName = "WeatherInfoPanel";
  static void Describe(engine::Members<WeatherInfoPanel>& m) {
    using P = WeatherInfoPanel;
    m.Base<Component>().NotSaved("temperatureValue", &P::temperatureValue_);
    m.NotSaved("precipitationValue", &P::precipitationValue_).NotSaved("windValue", &P::windValue_);
  }

 private:
  void Show(const WeatherForecast& weather, int slot) override {
    if (temperatureValue_) temperatureValue_->SetText(WeatherTexts::GetTemperature(weather.temperature[slot]));
    if (precipitationValue_) precipitationValue_->SetText(WeatherTexts::GetPrecipitation(weather.precipitation[slot]));
    if (windValue_) windValue_->SetText(WeatherTexts::GetWindSpeed(weather.windSpeed[slot]));
  }

  engine::Ref<engine::Text> temperatureValue_, precipitationValue_, windValue_;
};
REGISTER_TYPE(WeatherInfoPanel);

}  // namespace corvantis
