#include "config/playerconfig.h"

#include "engine/base/type.h"

namespace corvantis {

void TwitchConfig::Describe(engine::Members<TwitchConfig>& m) {
  using C = TwitchConfig;
  m("channelId", &C::channelId)("PIN", &C::PIN).Secret()("incidentsInterval", &C::incidentsInterval);
  m("incidentsLimit", &C::incidentsLimit);
}

void DisplayConfig::Describe(engine::Members<DisplayConfig>& m) {
  using C = DisplayConfig;
  m("buildingLayer", &C::buildingLayer)("stationsEnable", &C::stationsEnable);
  m("searchAreasEnable", &C::searchAreasEnable)("extraUnitInfoEnable", &C::extraUnitInfoEnable);
  m("facilityRange", &C::facilityRange);
}

void GraphicsOptions::Describe(engine::Members<GraphicsOptions>& m) {
  using C = GraphicsOptions;
  m("width", &C::width)("height", &C::height)("screenMode", &C::screenMode)("qualityLevel", &C::qualityLevel);
  m("antiAliasing", &C::antiAliasing)("screenOrientation", &C::screenOrientation)("vsync", &C::vsync);
  m("interfaceScale", &C::interfaceScale);
  m("fpsTarget", &C::fpsTarget);
}

void AudioOptions::Describe(engine::Members<AudioOptions>& m) {
  using C = AudioOptions;
  m("main", &C::main)("ambient", &C::ambient)("background", &C::background)("dialogs", &C::dialogs);
  m("muteOperator", &C::muteOperator);
}

void GameplayOptions::Describe(engine::Members<GameplayOptions>& m) {
  using C = GameplayOptions;
  m("runCutscenes", &C::runCutscenes)("showCaptionsInCutscenes", &C::showCaptionsInCutscenes);
  m("runTutorials", &C::runTutorials)("dontShowSuggestedCityPopUp", &C::dontShowSuggestedCityPopUp);
  m("hidePath", &C::hidePath)("showBuildings3d", &C::showBuildings3d);
  m("removeMinorRoadsToggle", &C::removeMinorRoadsToggle)("useImperialUnitsInWeather", &C::useImperialUnitsInWeather);
  m("autoPatrolling", &C::autoPatrolling)("limit30FPS", &C::limit30FPS);
  m("orientationWasDetermined", &C::orientationWasDetermined);
}

void ControlsOptions::Describe(engine::Members<ControlsOptions>& m) {
  using C = ControlsOptions;
  m("up", &C::up)("down", &C::down)("left", &C::left)("right", &C::right)("speed1", &C::speed1)("speed2", &C::speed2);
  m("speed3", &C::speed3)("speed4", &C::speed4)("pause", &C::pause)("patrol", &C::patrol)("goToBase", &C::goToBase);
  m("showManagement", &C::showManagement)("bossMode", &C::bossMode)("zoomIn", &C::zoomIn)("zoomOut", &C::zoomOut);
  m("scrollSpeed", &C::scrollSpeed)("keyboardSpeed", &C::keyboardSpeed);
}

void OptionsConfig::Describe(engine::Members<OptionsConfig>& m) {
  using C = OptionsConfig;
  m("graphics", &C::graphics)("audio", &C::audio)("gameplay", &C::gameplay)("controls", &C::controls);
}

void InvokedCallCount::Describe(engine::Members<InvokedCallCount>& m) {
  using C = InvokedCallCount;
  m("callId", &C::callId)("invokedCount", &C::invokedCount);
}

void PlayerConfig::Describe(engine::Members<PlayerConfig>& m) {
  using C = PlayerConfig;
  m("quickQuotes", &C::quickQuotes)("tutorialsToSkip", &C::tutorialsToSkip);
  m("preferredLanguage", &C::preferredLanguage)("preferredControlsType", &C::preferredControlsType);
  m("preferredControlsTypeChosen", &C::preferredControlsTypeChosen)("idCallsRatingStars", &C::idCallsRatingStars);
  m("twitch", &C::twitch)("display", &C::display)("options", &C::options)("lat", &C::lat)("lon", &C::lon);
  m("wasCleanExit", &C::wasCleanExit)("firstTipShown", &C::firstTipShown);
  m("isDragAndDropEnable", &C::isDragAndDropEnable)("invokedCallsCount", &C::invokedCallsCount);
}

}  // namespace corvantis
