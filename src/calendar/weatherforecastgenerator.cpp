/*
 * Draws a random forecast from the climate figures of a month, slot by slot, and lays a story's
 * own series over it where there are some. Each series starts from a level for the whole duty and
 * gets smooth noise on top. Later series read earlier ones: temperature needs precipitation,
 * clouds need wind, temperature and precipitation, and storms need the last two. Generate keeps
 * that order.
 */
#include "calendar/weatherforecastgenerator.h"

#include <algorithm>
#include <chrono>
#include <numeric>
#include <stdexcept>

#include "calendar/scriptedweather.h"
#include "config/config.h"
#include "config/weatherconfig.h"
#include "core/math/perlinnoise.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "level/weatherforecast.h"

namespace corvantis {
namespace {

using engine::Chance;
using engine::RandomRange;
using Series = WeatherForecast::Series;

constexpr float MIN_CLOUDS_IN_RAIN = 40;

Series Filled(float value) {
  Series series;
  series.fill(value);
  return series;
}

// `stepAt` says how fast the noise changes at a slot.
void ApplyNoise(Series& series, float multiplier, const Series& stepAt) {
  // A random place in the noise makes each series different. Noise of 0.5 changes nothing, and 0.3
  // at a multiplier of 10 adds 2. Slot 0 lies at x whatever its step, and a step of 0 throughout
  // would shift all slots alike.
  const float x = RandomRange(0.f, 1000.f), y = RandomRange(0.f, 1000.f);
  for (int i = 0; i < FORECAST_DIV; ++i) series[i] += (0.5f - PerlinNoise(x + i * stepAt[i], y)) * multiplier;
}
void ApplyNoise(Series& series, float multiplier, float step) { ApplyNoise(series, multiplier, Filled(step)); }

// Lowers the chart until what is left above 0 sums to the total.
void FitToTotal(Series& chart, float total) {
  // Takes the same amount from each wet slot, again and again, because a slot cut off at 0 has
  // given less than its share. 5, 3, 1 with a total of 3 first lose 2 each and become 3, 1, 0; the
  // excess of 1 is then split in two, which leaves 2.5, 0.5, 0. Each further round has fewer wet
  // slots, so it ends.
  for (bool fellBelow = true; fellBelow;) {
    const float excess = std::accumulate(chart.begin(), chart.end(), 0.f) - total;
    const auto wet = std::ranges::count_if(chart, [](float value) { return value > 0; });
    fellBelow = false;
    for (float& value : chart) {
      if (value > 0) {
        // `wet` can't be 0 here, since this value was counted in it. A total above the sum makes
        // the excess negative and raises the chart.
        value -= excess / wet;
        fellBelow |= value < 0;
      }
      value = std::max(value, 0.f);
    }
  }
}

// The series of one forecast. Each draws from the engine's random source, so their order counts.
class MonthlyWeather {
 public:
  // Expects a month from 1 to 12, which Generate has checked. Keeps a reference to the climate, so
  // it mustn't outlive it.
  MonthlyWeather(const CityClimate& climate, int month)
      : climate_(climate),
        month_(month - 1),
        days_(static_cast<unsigned>((std::chrono::year(2020) / month / std::chrono::last).day())) {}

  Series Precipitation() const {
    const float wetDays = climate_.precipitation.wetDays[month_];
    // With 10 wet days out of 30, one duty in three gets rain. The second test also keeps a month
    // without wet days from the division below.
    if (Chance().Value() > wetDays / days_ || wetDays <= 0) return {};
    // The fall of the whole month is shared among its wet days: a normP of 2 over 30 days with 10
    // wet ones gives 2 * 30 / 10 = 6, before the random multiplier.
    const float total = climate_.precipitation.normP[month_] * days_ / wetDays *
                        RandomRange(config_.minPrecMultiplier, config_.maxPrecMultiplier);
    // The 100 is only a height from which to cut down. FitToTotal takes equal amounts away, so the
    // noise alone decides the shape: the stronger it is, the more the rain gathers in a few slots.
    Series chart = Filled(100);
    ApplyNoise(chart, config_.precNoiseMultiplier, config_.precNoiseDelta);
    FitToTotal(chart, total);
    return chart;
  }

  Series Temperature(bool isDay, const Series& precipitation) const {
    const ClimateTemperature& climate = climate_.temperature;
    Series series = Filled(RandomRange(climate.avgMin[month_], climate.avgMax[month_]));
    const float amplitude = climate.dailyAmp[month_];
    for (int i = 0; i < FORECAST_DIV; ++i) {
      // Runs from -1 at slot 0 to 1 at slot 11, with 0 in the middle of the shift. By day the
      // curve rises to its peak there, by night it sinks to its lowest, and both ends stay at the
      // base value. With an amplitude of 10 and an increase of 0.6, the day gains up to 6 and the
      // night loses up to 4.
      const float q = i / 5.5f - 1;
      series[i] += isDay ? config_.dayTemperatureIncrease * amplitude * (1 - q * q)
                         : (1 - config_.dayTemperatureIncrease) * amplitude * (q * q * q * q - 1);
    }
    ApplyNoise(series, config_.tempNoiseMultiplier, config_.tempNoiseDelta);
    // Drawn once, so frost lowers the whole duty or none of it. 6 frost days out of 30 give a
    // chance of 0.2.
    const bool frost = Chance().Value() < climate.frostDays[month_] / days_;
    for (int i = 0; i < FORECAST_DIV; ++i) {
      if (frost) series[i] -= config_.tempFrostDecrease;
      // Rain cools its own slot, up to a limit: 4 at a ratio of 0.5 takes off 2, or 1.5 if that is
      // the maximum.
      series[i] -=
          std::min(std::max(precipitation[i] * config_.tempRainDecreaseRatio, 0.f), config_.maxTempDecreasedByRain);
    }
    return series;
  }

  Series WindSpeed() const {
    Series series = Filled(climate_.windSpeed[month_] *
                           RandomRange(config_.minWindSpeedMultiplier, config_.maxWindSpeedMultiplier));
    ApplyNoise(series, config_.windSpeedNoiseMultiplier, config_.windSpeedNoiseDelta);
    // Noise can push a light wind below 0.
    for (float& speed : series) speed = std::max(speed, 0.f);
    return series;
  }

  Series WindDirection() const {
    // One direction for the whole duty, from which the noise drifts away. The sum isn't folded
    // back into a circle.
    Series series = Filled(RandomRange(0, 360));
    ApplyNoise(series, config_.windDirNoiseMultiplier, config_.windDirNoiseDelta);
    return series;
  }

  Series Clouds(const WeatherForecast& weather) const {
    Series series =
        Filled(climate_.clouds[month_] * RandomRange(config_.minCloudsMultiplier, config_.maxCloudsMultiplier));
    // The wind sets the pace of the clouds: at a multiplier of 0.1, a wind of 4 gives a step of
    // 0.4 and a calm one leaves all slots with the same shift.
    Series drift = weather.windSpeed;
    for (float& step : drift) step *= config_.cloudNoiseDeltaMultiplier;
    ApplyNoise(series, config_.cloudNoiseMultiplier, drift);
    for (int i = 0; i < FORECAST_DIV; ++i) {
      if (weather.temperature[i] > config_.reducingCloudsTempThreshold) series[i] -= config_.highTempCloudsReduction;
      // Comes after the reduction for heat, so that this can't clear a rainy sky: 50 less 20 is
      // 30, and rain lifts it to 40.
      if (weather.precipitation[i] > 0) series[i] = std::max(series[i], MIN_CLOUDS_IN_RAIN);
    }
    return series;
  }

  // The chance is drawn only when both thresholds are passed, so the number of random draws
  // depends on the weather.
  bool Storm(float temperature, float precipitation) const {
    return temperature > config_.stormTempThreshold && precipitation > config_.stormRainThreshold &&
           Chance().Value() < config_.stormChance;
  }

 private:
  const WeatherGeneration& config_ = Config::instance().devConfig.weatherConfig->generationConfig;
  const CityClimate& climate_;
  int month_;   // from 0
  float days_;  // in a leap year
};

// A single slot above 0 turns the precipitation of the whole forecast into rain.
bool IsFreezing(const Series& temperature) {
  return std::ranges::all_of(temperature, [](float value) { return value <= 0; });
}

// Copies as far as both reach. A script of 5 values replaces slots 0 to 4 and leaves the generated
// ones after them; surplus values are ignored.
void BoundedCopy(const auto& from, auto& to, const char* name) {
  if (from.empty()) return;
  if (from.size() != to.size())
    engine::LogWarning(engine::Format("Scripted weather data sameple mismatch on '{0}'", name));
  std::copy_n(from.begin(), std::min(from.size(), to.size()), to.begin());
}

}  // namespace

std::shared_ptr<WeatherForecast> WeatherForecastGenerator::Generate(int month, bool isDay) const {
  // The month becomes an index into the climate's tables, so it is checked before anything is
  // read.
  if (month < 1 || month > 12) throw std::out_of_range(engine::Format("There is no month {0}", month));
  const MonthlyWeather monthly(climate_, month);
  auto weather = std::make_shared<WeatherForecast>();
  weather->precipitation = monthly.Precipitation();
  weather->temperature = monthly.Temperature(isDay, weather->precipitation);
  weather->changeRainToSnow = IsFreezing(weather->temperature);
  weather->windSpeed = monthly.WindSpeed();
  weather->windDir = monthly.WindDirection();
  weather->clouds = monthly.Clouds(*weather);
  for (int i = 0; i < FORECAST_DIV; ++i)
    weather->storm[i] = monthly.Storm(weather->temperature[i], weather->precipitation[i]);
  return weather;
}

std::shared_ptr<WeatherForecast> WeatherForecastGenerator::Generate(const ScriptedWeather& scripted, int month,
                                                                    bool isDay) const {
  // Everything is generated first, so a series left out by the script has values. These still
  // follow the generated weather, not the scripted one.
  auto weather = Generate(month, isDay);
  BoundedCopy(scripted.clouds, weather->clouds, "clouds");
  BoundedCopy(scripted.precipitation, weather->precipitation, "precipitation");
  BoundedCopy(scripted.storm, weather->storm, "storm");
  BoundedCopy(scripted.temperature, weather->temperature, "temperature");
  BoundedCopy(scripted.windDirection, weather->windDir, "windDirection");
  BoundedCopy(scripted.windSpeed, weather->windSpeed, "windSpeed");
  // The script may have brought other temperatures, so snow or rain is decided anew. A storm
  // series in the script stands even over dry slots.
  weather->changeRainToSnow = IsFreezing(weather->temperature);
  for (int i = 0; i < FORECAST_DIV; ++i)  // drawn for rain that the script has taken away
    if (scripted.storm.empty() && weather->precipitation[i] <= 0) weather->storm[i] = false;
  return weather;
}

}  // namespace corvantis
