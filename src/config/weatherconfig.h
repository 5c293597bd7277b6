#pragma once

#include "engine/base/members.h"

namespace corvantis {

struct WeatherGameplayGeneration {
  static constexpr const char* typeName = "WeatherGameplayGeneration";
  static void Describe(engine::Members<WeatherGameplayGeneration>& members);

  float tempNoiseMultiplier = 10;
  float tempNoiseDelta = 0.15f;
  float precNoiseMultiplier = 10;
  float precNoiseDelta = 0.15f;
  float windSpeedNoiseMultiplier = 10;
  float windSpeedNoiseDelta = 0.15f;
  float windDirNoiseMultiplier = 100;
  float windDirNoiseDelta = 0.15f;
  float cloudNoiseMultiplier = 20;
  float cloudNoiseDeltaMultiplier = 0.15f;
};

struct WeatherGeneration {
  static constexpr const char* typeName = "WeatherGeneration";
  static void Describe(engine::Members<WeatherGeneration>& members);

  float dayTemperatureIncrease = 0.75f;  // °C, as all temperatures here
  float tempNoiseMultiplier = 10;
  float tempNoiseDelta = 0.2f;
  float tempFrostDecrease = 5;
  float tempRainDecreaseRatio = 0.7f;
  float maxTempDecreasedByRain = 5;
  float minPrecMultiplier = 0.5f;
  float maxPrecMultiplier = 1.5f;
  float precNoiseMultiplier = 20;
  float precNoiseDelta = 0.15f;
  float minWindSpeedMultiplier = 0.5f;
  float maxWindSpeedMultiplier = 1.5f;
  float windSpeedNoiseMultiplier = 20;
  float windSpeedNoiseDelta = 0.15f;
  float windDirNoiseMultiplier = 200;
  float windDirNoiseDelta = 0.25f;
  float minCloudsMultiplier = 0.5f;
  float maxCloudsMultiplier = 1.2f;
  float reducingCloudsTempThreshold = 25;
  float highTempCloudsReduction = 40;
  float cloudNoiseMultiplier = 100;
  float cloudNoiseDeltaMultiplier = 0.1f;
  float stormTempThreshold = 15;
  float stormRainThreshold = 2;
  float stormChance = 0.75f;
  WeatherGameplayGeneration gameplayGeneration;  // unused
};

struct WeatherConfig {
  static constexpr const char* typeName = "WeatherConfig";
  static void Describe(engine::Members<WeatherConfig>& members);

  bool changeWeather = true;
  WeatherGeneration generationConfig;
  bool buryUnitInSnowTest = false;              // at any weather
  int temperatureNeededToBuryUnitInSnow = -6;   // °C, or colder
  int precipitationNeededToBuryUnitInSnow = 6;  // mm, or more
  int chanceToBuryUnitInSnow = 8;               // per cent
  float buryUnitInSnowInterval = 5;
};

struct WeatherNotifications {
  static constexpr const char* typeName = "WeatherNotifications";
  static void Describe(engine::Members<WeatherNotifications>& members);

  float hotTmpC = 30;  // °C
  float coldTmpC = -10;
  float windSpeedMs = 15;  // m/s
  float rainAmountMm = 7;  // mm
};

}  // namespace corvantis
