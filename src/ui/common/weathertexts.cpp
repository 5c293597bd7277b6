#include "ui/common/weathertexts.h"

#include <algorithm>
#include <cmath>

#include "calendar/weatherkind.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "engine/base/math.h"

namespace corvantis::WeatherTexts {
namespace {

const WeatherKind::Range& StrongWind() { return WeatherKind::Of(IncidentTagType::Wind).strength; }

// Opposite to the bearings from north on, clockwise.
constexpr const char* ORIGINS[] = {"South", "South-Southwest", "Southwest", "West-Southwest",
                                   "West",  "West-Northwest",  "Northwest", "North-Northwest",
                                   "North", "North-Northeast", "Northeast", "East-Northeast",
                                   "East",  "East-Southeast",  "Southeast", "South-Southeast"};

bool IsImperial() { return Config::instance().playerConfig.options.gameplay.useImperialUnitsInWeather; }
std::string Word(const std::string& name) { return LXManager::Get("text.descriptions." + name); }

Look SkyOf(const WeatherIcon& weather) {
  if (weather.clouds == CloudsType::NONE) return {weather.day ? "sunny" : "night", "Cloudless"};
  for (const WeatherKind& kind : WeatherKind::All())
    if (kind.look && kind.look->precipitation == weather.precipitation) return {kind.look->icon, kind.look->sky};
  if (weather.clouds == CloudsType::OVERCAST) return {"cloudy", "Overcast"};
  return {weather.day ? "partlycloudy" : "cloudy", "Cloudy"};
}

}  // namespace

float TemperatureInUnits(float celsius) {
  return IsImperial() ? WeatherConverter::CelsiusToFahrenheit(celsius) : celsius;
}

float PrecipitationInUnits(float rain) {
  return IsImperial() ? WeatherConverter::MillimetersPerHourToInchesPerHour(rain) : rain;
}

float WindSpeedInUnits(float speed) {
  return IsImperial() ? WeatherConverter::MetersPerSecondToMilesPerHour(speed) : speed;
}

std::string GetTemperature(float celsius) {
  return LXManager::GetFormat(IsImperial() ? "text.ingame.fahrenheit" : "text.ingame.celsius",
                              engine::Round(TemperatureInUnits(celsius)) + 0.0f);  // never "-0"
}

// An inch is a lot of rain: what has no first decimal still has a second.
std::string GetPrecipitation(float rain) {
  const float amount = PrecipitationInUnits(rain);
  const bool isLittle = amount > 0 && amount < 0.1f;
  return LXManager::GetFormat(
      IsImperial() ? "text.ingame.inchesPerHour" : "text.ingame.millimetersPerHour",
      LocalFormat(isLittle ? "{0:0.00}" : "{0:0.0}", isLittle ? std::max(amount, 0.01f) : amount));
}

std::string GetWindSpeed(float speed) {
  return LXManager::GetFormat(IsImperial() ? "text.ingame.milesPerHour" : "text.ingame.metersPerSecond",
                              LocalFormat("{0:0.0}", WindSpeedInUnits(speed)));
}

std::string WeatherStaticTranslate(const std::string& measure) {
  const std::string key = "text.ingame." + measure;
  std::string title = LXManager::Get(key);
  const size_t open = title.find('['), close = title.find(']', open);
  if (IsImperial() && close != title.npos) title.replace(open + 1, close - open - 1, LXManager::Get(key + "Imperial"));
  return title;
}

bool IsNoticeable(float amount) { return engine::Round(amount * 100) > 0; }

std::string GetWindDescription(float speed, float degrees) {
  const std::string strength = speed > StrongWind().from ? Word("Strong") : "";
  if (!std::isfinite(degrees)) return strength;
  const float turned = std::fmod(std::fmod(degrees + 11.25f, 360.0f) + 360, 360.0f);
  return strength + Word(ORIGINS[static_cast<size_t>(turned / 22.5f) % std::size(ORIGINS)]);
}

std::string GetWindTextBasedOnSpeed(float speed, bool isStorm) {
  return Word(isStorm                     ? "Storm"
              : speed > StrongWind().to   ? "Very Strong Wind"
              : speed > StrongWind().from ? "Strong Wind"
                                          : "Light Wind");
}

std::string GetRain(const WeatherForecast& weather, int slot) {
  if (!IsNoticeable(weather.precipitation[slot])) return Word("No precipitation");
  return GetPrecipitation(weather.precipitation[slot]) + ", " + Word(weather.changeRainToSnow ? "snow" : "Rain");
}

Look GetWeatherUIInfo(const WeatherIcon& weather) {
  const Look sky = SkyOf(weather);
  return {"weather-" + sky.icon, Word(sky.name + (weather.day ? " day" : " night"))};
}

}  // namespace corvantis::WeatherTexts
