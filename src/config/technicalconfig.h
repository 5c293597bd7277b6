#pragma once

#include "engine/base/members.h"

namespace corvantis {

struct ValidationConfig {
  static constexpr const char* typeName = "ValidationConfig";
  static void Describe(engine::Members<ValidationConfig>& members);

  bool validateSquads = true;
  bool validateDistricts = true;
  bool cameraClampOff = false;  // the camera may leave the city
  bool showMissingLocalizationKeys = false;
};

struct DebugConfig {
  static constexpr const char* typeName = "DebugConfig";
  static void Describe(engine::Members<DebugConfig>& members);

  bool ForceHideEngineDevConsole = true;
  bool VerifyEventHandlers = true;  // reports who still listens after a game
  bool showSpeedReduction = false;
  bool achievementsDryRun = false;  // unused
};

struct OptimizationConfig {
  static constexpr const char* typeName = "OptimizationConfig";
  static void Describe(engine::Members<OptimizationConfig>& members);

  bool runCutscenesLoadUnloadScene = true;
  bool compresTileTexture = true;
  bool compresTileHightQuality = true;
  bool incydentAlwaysBeforeSquads = true;
  bool carsNotLoadingFromStreamingAssets = true;
  bool carsRadioTooltipTurnOffItems = true;
  float timeToTurnoffText = 1;  // seconds
  bool giveNameForSceneObjectInCity = false;
  bool turnOffLayoutOnIncidentListTagDefault = false;
  bool turnOffLayoutOnIncidentListTagSummary = false;  // unused
  bool drawLines = true;
  bool drawLines2 = true;
  float timeToUpdateLines = 0.1f;  // seconds
  int waitUntilCustomCount = 1;    // frames between two looks
  bool OnSiteDoBackground = true;
  bool UpdateTextSeconds = true;  // unused
  bool UpdateText2 = true;
  bool LoadAudioCallsSlowly = true;
  bool hideDebugAnoyingLogs = true;
  bool groundFollowerOptymalization = true;
  int districtupdateNFrame = 1;                 // unused
  bool gcCollectInvokeAfterDowloadTile = true;  // unused
  int countAfterGcCollectDowloadTile = 100;     // unused
  bool useGetPoiFast = false;                   // unused: places are always indexed
  bool useGetPoiFast2 = false;
  bool GetClosestPoiOfTypeTurnOff = false;
  bool showDebugLogSeekPathTask = false;
  bool showDebugLogSeralizer = true;    // what no member takes
  float updatePathTaskTime = 0.3f;      // seconds between two searches of a moving unit
  float updateLineBaseMoveTask = 0.3f;  // unused
  int maxChaseTaskAdvanced = 5000;      // steps
  float listViewAbstract = 0.1f;        // seconds between two updates
  bool loadingWithManyGCCollect = true;
  bool loadtextCallsInLoading = true;
  float whenStopDrawLineCameraDistance = 35;   // farther away no routes are drawn
  bool preparseExpressions = true;             // scripts are parsed when they are loaded
  bool createShortsSaveWitchOutBounds = true;  // saves leave out the shapes of districts
  bool createQuadTreeForRoadGraph = true;
  int maxObjectInQuad = 1000;
  bool lowPostProcesCutscene = false;
  bool coptyStackTraceBaseMoveTask = false;  // unused
  bool reduceRamCityTileMap = true;
  bool showTileGraphicsAfterWaitingToWriteTextureOnDisk = true;  // unused
  float memoryWhenStopAddDistrict = 0.9f;                        // share of the memory in use
};

}  // namespace corvantis
