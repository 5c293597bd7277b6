/*
 * Checks the weather from its making to its use: forecasts drawn from a climate, a story's series
 * laid over them, the gravest warning, and the icons and incident modifiers of single slots.
 * Forecasts involve chance, so tests either narrow the settings until the result is known or check
 * rules over a hundred draws. Those settings lie in the shared Config, which the fixture reaches
 * by reference.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "calendar/scriptedweather.h"
#include "calendar/weatherforecastgenerator.h"
#include "config/weatherconfig.h"
#include "level/dutyconditions.h"
#include "simulation/weatherreport.h"
#include "support/keepsettings.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::Pair;

class WeatherTest : public testing::Test {
 protected:
  WeatherTest() {
    climate.temperature.avgMin.fill(20), climate.temperature.avgMax.fill(20), climate.temperature.dailyAmp.fill(8);
    climate.windSpeed.fill(1);
  }
  // Months count from 1 here but from 0 in the arrays of the climate: month 2 reads index 1.
  WeatherForecast Generate(int month, bool isDay, const ScriptedWeather& scripted = {}) const {
    return *WeatherForecastGenerator(climate).Generate(scripted, month, isDay);
  }

  const KeepSettings settings;
  WeatherGeneration& config = Config::instance().devConfig.weatherConfig->generationConfig;
  CityClimate climate;
};

TEST_F(WeatherTest, AWetDayBringsItsShareOfTheMonthsRainWithCloudsAndStorms) {
  // 29 wet days fill February, so each draw is wet. With both multipliers at 1 the slots must add
  // up to normP, 9.
  climate.precipitation.wetDays[1] = 29, climate.precipitation.normP[1] = 9;
  config.minPrecMultiplier = config.maxPrecMultiplier = config.stormChance = 1;
  int drySlots = 0, storms = 0;
  for (int duty = 0; duty < 100; ++duty) {
    const WeatherForecast weather = Generate(2, true);
    ASSERT_NEAR(std::accumulate(weather.precipitation.begin(), weather.precipitation.end(), 0.f), 9, 0.01);
    ASSERT_THAT(weather.precipitation, Each(testing::Ge(0)));
    ASSERT_THAT(weather.windSpeed, Each(testing::Ge(0)));
    for (int i = 0; i < FORECAST_DIV; ++i) {
      ASSERT_TRUE(weather.precipitation[i] == 0 || weather.clouds[i] >= 40);
      // At a storm chance of 1 the two conditions decide alone: more than 2 of rain and above 15
      // degrees.
      ASSERT_EQ(weather.storm[i], weather.precipitation[i] > 2 && weather.temperature[i] > 15);
      drySlots += weather.precipitation[i] == 0, storms += weather.storm[i];
    }
  }
  // Shows that the draws held both dry slots and storms, so the rules above didn't pass for want
  // of cases.
  EXPECT_GT(drySlots, 0);
  EXPECT_GT(storms, 0);
  ScriptedWeather dry;
  dry.precipitation.assign(FORECAST_DIV, 0);
  for (int duty = 0; duty < 100; ++duty) EXPECT_THAT(Generate(2, true, dry).storm, Each(false));
  EXPECT_THAT(Generate(3, true).precipitation, Each(0));
}

TEST_F(WeatherTest, DaysAreWarmestAndNightsColdestInTheirMiddle) {
  config.tempNoiseMultiplier = 0;
  const WeatherForecast day = Generate(7, true), night = Generate(7, false);
  EXPECT_FLOAT_EQ(day.temperature[0], 20);
  // Without noise the day starts at the mean of 20 and rises by 5.95, while the night falls by 2
  // and ends at the mean.
  EXPECT_NEAR(day.temperature[5], 25.95, 0.01);
  EXPECT_FLOAT_EQ(night.temperature[11], 20);
  EXPECT_NEAR(night.temperature[6], 18, 0.01);
  // More frost days than July has days make frost certain, which takes 5 degrees off the start.
  climate.temperature.frostDays[6] = 40;
  EXPECT_FLOAT_EQ(Generate(7, true).temperature[0], 15);
}

TEST_F(WeatherTest, AStoryOverridesAsFarAsItsSeriesReach) {
  climate.temperature.avgMin[0] = climate.temperature.avgMax[0] = -20;
  EXPECT_TRUE(Generate(1, true).changeRainToSnow);
  LogRecord log;
  // One temperature doesn't fill the slots: slot 0 becomes 31, slot 1 keeps its generated frost,
  // and the log notes the mismatch. The storm series of twelve is taken without a word.
  const WeatherForecast thaw = Generate(1, true, {.temperature = {31}, .storm = std::deque<bool>(12, true)});
  // Whether rain turns to snow is settled with the story's values in place, so one warm slot is
  // enough to end it.
  EXPECT_FALSE(thaw.changeRainToSnow);
  EXPECT_LT(thaw.temperature[1], 0);
  EXPECT_THAT(thaw.storm, Each(true));
  EXPECT_THAT(log.lines, ElementsAre("Scripted weather data sameple mismatch on 'temperature'"));
  for (const auto alert : {WeatherConditionType::Heat, WeatherConditionType::Storm}) {
    EXPECT_TRUE(Appears(alert, thaw));
    EXPECT_FALSE(Appears(alert, WeatherForecast::DEFAULT_CONDITIONS));
  }
}

// What the sign on the weather's tab stands for, its page tells.
TEST_F(WeatherTest, WhatIsSevereHasItsWarningAndAStormIsGraver) {
  using enum WeatherConditionType;
  const auto with = [](auto change) {
    WeatherForecast weather = WeatherForecast::DEFAULT_CONDITIONS;
    change(weather);
    return weather;
  };
  const std::pair<WeatherForecast, std::optional<WeatherConditionType>> cases[] = {
      {with([](auto& weather) { weather.temperature[3] = 29.9f; }), std::nullopt},
      {with([](auto& weather) { weather.temperature[3] = 30; }), Heat},
      {with([](auto& weather) { weather.temperature[3] = -10; }), Frost},
      {with([](auto& weather) { weather.windSpeed[3] = 15; }), Gale},
      {with([](auto& weather) { weather.precipitation[3] = 7; }), HeavyRain},
      {with([](auto& weather) { weather.precipitation[3] = 7, weather.changeRainToSnow = true; }), HeavySnow}};
  // Taken by value, as the storm is added to the copy. It lies in another slot than the first
  // change and still outranks it.
  for (auto [weather, warning] : cases) {
    EXPECT_EQ(GravestOf(weather), warning);
    EXPECT_EQ(IsSevere(weather), warning.has_value());
    weather.storm[7] = true;
    EXPECT_EQ(GravestOf(weather), Storm);
  }
}

TEST_F(WeatherTest, SlotsGetTheirIconsAndConditions) {
  using enum IncidentTagType;
  WeatherForecast weather{.temperature = {25, -15, 0},
                          .precipitation = {6.25f, 1.25f},
                          .windSpeed = {12.5f, 10},
                          .clouds = {32.9f, 33, 66},
                          .storm = {true}};
  const auto icons = WeatherIcon::GetWeatherIcons(weather, true);
  EXPECT_THAT((std::array{icons[0].clouds, icons[1].clouds, icons[2].clouds}),
              ElementsAre(CloudsType::NONE, CloudsType::CLOUDY, CloudsType::OVERCAST));
  EXPECT_THAT((std::array{icons[0].precipitation, icons[1].precipitation, icons[2].precipitation}),
              ElementsAre(PrecipitationType::STORM, PrecipitationType::RAIN, PrecipitationType::NONE));

  DutyConditions conditions;
  conditions.NewWeather(weather, false);
  // Slot 0, with 25 degrees, 6.25 of rain and a wind of 12.5, gets half weight for all three. In
  // slot 1 a rain of 1.25 and a wind of 10 are too little for a tag, while the same 1.25 counts as
  // half once it is snow.
  EXPECT_THAT(conditions.GetModifiers(0), ElementsAre(Pair(Day, 1), Pair(Hot, 0.5), Pair(Rain, 0.5), Pair(Wind, 0.5)));
  EXPECT_THAT(conditions.GetModifiers(1), ElementsAre(Pair(Day, 1), Pair(Cold, 1)));
  weather.changeRainToSnow = true;
  conditions.NewWeather(weather, true);
  EXPECT_THAT(conditions.GetModifiers(1), ElementsAre(Pair(Night, 1), Pair(Cold, 1), Pair(Snow, 0.5)));
  EXPECT_THAT(conditions.GetModifiers(2), ElementsAre(Pair(Night, 1)));
}

}  // namespace
}  // namespace corvantis
