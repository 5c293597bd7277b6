#include "config/technicalconfig.h"

#include "engine/base/type.h"

namespace corvantis {

void ValidationConfig::Describe(engine::Members<ValidationConfig>& m) {
  using C = ValidationConfig;
  m("validateSquads", &C::validateSquads)("validateDistricts", &C::validateDistricts);
  m("cameraClampOff", &C::cameraClampOff)("showMissingLocalizationKeys", &C::showMissingLocalizationKeys);
}

void DebugConfig::Describe(engine::Members<DebugConfig>& m) {
  using C = DebugConfig;
  m("ForceHideEngineDevConsole", &C::ForceHideEngineDevConsole)("VerifyEventHandlers", &C::VerifyEventHandlers);
  m("showSpeedReduction", &C::showSpeedReduction).NotSaved("achievementsDryRun", &C::achievementsDryRun);
}

void OptimizationConfig::Describe(engine::Members<OptimizationConfig>& m) {
  using C = OptimizationConfig;
  m("runCutscenesLoadUnloadScene", &C::runCutscenesLoadUnloadScene)("compresTileTexture", &C::compresTileTexture);
  m("compresTileHightQuality", &C::compresTileHightQuality);
  m("incydentAlwaysBeforeSquads", &C::incydentAlwaysBeforeSquads);
  m("carsNotLoadingFromStreamingAssets", &C::carsNotLoadingFromStreamingAssets);
  m("carsRadioTooltipTurnOffItems", &C::carsRadioTooltipTurnOffItems)("timeToTurnoffText", &C::timeToTurnoffText);
  m("giveNameForSceneObjectInCity", &C::giveNameForSceneObjectInCity);
  m("turnOffLayoutOnIncidentListTagDefault", &C::turnOffLayoutOnIncidentListTagDefault);
  m("turnOffLayoutOnIncidentListTagSummary", &C::turnOffLayoutOnIncidentListTagSummary)("drawLines", &C::drawLines);
  m("drawLines2", &C::drawLines2)("timeToUpdateLines", &C::timeToUpdateLines);
  m("waitUntilCustomCount", &C::waitUntilCustomCount)("OnSiteDoBackground", &C::OnSiteDoBackground);
  m("UpdateTextSeconds", &C::UpdateTextSeconds)("UpdateText2", &C::UpdateText2);
  m("LoadAudioCallsSlowly", &C::LoadAudioCallsSlowly)("hideDebugAnoyingLogs", &C::hideDebugAnoyingLogs);
  m("groundFollowerOptymalization", &C::groundFollowerOptymalization);
  m("districtupdateNFrame", &C::districtupdateNFrame);
  m("gcCollectInvokeAfterDowloadTile", &C::gcCollectInvokeAfterDowloadTile);
  m("countAfterGcCollectDowloadTile", &C::countAfterGcCollectDowloadTile)("useGetPoiFast", &C::useGetPoiFast);
  m("useGetPoiFast2", &C::useGetPoiFast2)("GetClosestPoiOfTypeTurnOff", &C::GetClosestPoiOfTypeTurnOff);
  m("showDebugLogSeekPathTask", &C::showDebugLogSeekPathTask)("showDebugLogSeralizer", &C::showDebugLogSeralizer);
  m("updatePathTaskTime", &C::updatePathTaskTime)("updateLineBaseMoveTask", &C::updateLineBaseMoveTask);
  m("maxChaseTaskAdvanced", &C::maxChaseTaskAdvanced)("listViewAbstract", &C::listViewAbstract);
  m("loadingWithManyGCCollect", &C::loadingWithManyGCCollect)("loadtextCallsInLoading", &C::loadtextCallsInLoading);
  m("whenStopDrawLineCameraDistance", &C::whenStopDrawLineCameraDistance);
  m("preparseExpressions", &C::preparseExpressions);
  m("createShortsSaveWitchOutBounds", &C::createShortsSaveWitchOutBounds);
  m("createQuadTreeForRoadGraph", &C::createQuadTreeForRoadGraph)("maxObjectInQuad", &C::maxObjectInQuad);
  m("lowPostProcesCutscene", &C::lowPostProcesCutscene);
  m("coptyStackTraceBaseMoveTask", &C::coptyStackTraceBaseMoveTask)("reduceRamCityTileMap", &C::reduceRamCityTileMap);
  m("showTileGraphicsAfterWaitingToWriteTextureOnDisk", &C::showTileGraphicsAfterWaitingToWriteTextureOnDisk);
  m("memoryWhenStopAddDistrict", &C::memoryWhenStopAddDistrict);
}

}  // namespace corvantis
