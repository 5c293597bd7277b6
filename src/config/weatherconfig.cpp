#include "config/weatherconfig.h"

#include "engine/base/type.h"

namespace corvantis {

void WeatherGameplayGeneration::Describe(engine::Members<WeatherGameplayGeneration>& m) {
  using C = WeatherGameplayGeneration;
  m("tempNoiseMultiplier", &C::tempNoiseMultiplier)("tempNoiseDelta", &C::tempNoiseDelta);
  m("precNoiseMultiplier", &C::precNoiseMultiplier)("precNoiseDelta", &C::precNoiseDelta);
  m("windSpeedNoiseMultiplier", &C::windSpeedNoiseMultiplier)("windSpeedNoiseDelta", &C::windSpeedNoiseDelta);
  m("windDirNoiseMultiplier", &C::windDirNoiseMultiplier)("windDirNoiseDelta", &C::windDirNoiseDelta);
  m("cloudNoiseMultiplier", &C::cloudNoiseMultiplier)("cloudNoiseDeltaMultiplier", &C::cloudNoiseDeltaMultiplier);
}

void WeatherGeneration::Describe(engine::Members<WeatherGeneration>& m) {
  using C = WeatherGeneration;
  m("dayTemperatureIncrease", &C::dayTemperatureIncrease)("tempNoiseMultiplier", &C::tempNoiseMultiplier);
  m("tempNoiseDelta", &C::tempNoiseDelta)("tempFrostDecrease", &C::tempFrostDecrease);
  m("tempRainDecreaseRatio", &C::tempRainDecreaseRatio)("maxTempDecreasedByRain", &C::maxTempDecreasedByRain);
  m("minPrecMultiplier", &C::minPrecMultiplier)("maxPrecMultiplier", &C::maxPrecMultiplier);
  m("precNoiseMultiplier", &C::precNoiseMultiplier)("precNoiseDelta", &C::precNoiseDelta);
  m("minWindSpeedMultiplier", &C::minWindSpeedMultiplier)("maxWindSpeedMultiplier", &C::maxWindSpeedMultiplier);
  m("windSpeedNoiseMultiplier", &C::windSpeedNoiseMultiplier)("windSpeedNoiseDelta", &C::windSpeedNoiseDelta);
  m("windDirNoiseMultiplier", &C::windDirNoiseMultiplier)("windDirNoiseDelta", &C::windDirNoiseDelta);
  m("minCloudsMultiplier", &C::minCloudsMultiplier)("maxCloudsMultiplier", &C::maxCloudsMultiplier);
  m("reducingCloudsTempThreshold", &C::reducingCloudsTempThreshold);
  m("highTempCloudsReduction", &C::highTempCloudsReduction)("cloudNoiseMultiplier", &C::cloudNoiseMultiplier);
  m("cloudNoiseDeltaMultiplier", &C::cloudNoiseDeltaMultiplier)("stormTempThreshold", &C::stormTempThreshold);
  m("stormRainThreshold", &C::stormRainThreshold)("stormChance", &C::stormChance);
  m("gameplayGeneration", &C::gameplayGeneration);
}

void WeatherConfig::Describe(engine::Members<WeatherConfig>& m) {
  using C = WeatherConfig;
  m("changeWeather", &C::changeWeather)("generationConfig", &C::generationConfig);
  m("buryUnitInSnowTest", &C::buryUnitInSnowTest);
  m("temperatureNeededToBuryUnitInSnow", &C::temperatureNeededToBuryUnitInSnow);
  m("precipitationNeededToBuryUnitInSnow", &C::precipitationNeededToBuryUnitInSnow);
  m("chanceToBuryUnitInSnow", &C::chanceToBuryUnitInSnow)("buryUnitInSnowInterval", &C::buryUnitInSnowInterval);
}

void WeatherNotifications::Describe(engine::Members<WeatherNotifications>& m) {
  using C = WeatherNotifications;
  m("hotTmpC", &C::hotTmpC)("coldTmpC", &C::coldTmpC)("windSpeedMs", &C::windSpeedMs);
  m("rainAmountMm", &C::rainAmountMm);
}

}  // namespace corvantis
