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

  bool ForceHideEngineDevConsole = true;  // unused
  bool VerifyEventHandlers = true;        // reports who still listens after a game
  bool showSpeedReduction = false;
  bool achievementsDryRun = false;  // unused
};

struct OptimizationConfig {
  static constexpr const char* typeName = "OptimizationConfig";
  static void Describe(engine::Members<OptimizationConfig>& members);

  bool runCutscenesLoadUnloadScene = true;  // unused
  bool compresTileTexture = true;           // unused
  bool compresTileHightQuality = true;      // unused
  bool incydentAlwaysBeforeSquads = true;
  bool carsNotLoadingFromStreamingAssets = true;  // unused
  bool carsRadioTooltipTurnOffItems = true;       // unused
  float timeToTurnoffText = 1;                    // unused
  bool giveNameForSceneObjectInCity = false;
  bool turnOffLayoutOnIncidentListTagDefault = false;  // unused
  bool turnOffLayoutOnIncidentListTagSummary = false;  // unused
  bool drawLines = true;
  bool drawLines2 = true;
  float timeToUpdateLines = 0.1f;  // unused
  int waitUntilCustomCount = 1;    // unused
  bool OnSiteDoBackground = true;
  bool UpdateTextSeconds = true;  // unused
  bool UpdateText2 = true;        // unused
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
  bool showDebugLogSeralizer = true;     // unused
  float updatePathTaskTime = 0.3f;       // seconds between two searches of a moving unit
  float updateLineBaseMoveTask = 0.3f;   // unused
  int maxChaseTaskAdvanced = 5000;       // steps
  float listViewAbstract = 0.1f;         // seconds between two updates
  bool loadingWithManyGCCollect = true;  // unused
  bool loadtextCallsInLoading = true;
  float whenStopDrawLineCameraDistance = 35;                     // farther away no routes are drawn
  bool preparseExpressions = true;                               // scripts are parsed when they are loaded
  bool createShortsSaveWitchOutBounds = true;                    // saves leave out the shapes of districts
  bool createQuadTreeForRoadGraph = true;                        // unused
  int maxObjectInQuad = 1000;                                    // unused
  bool lowPostProcesCutscene = false;                            // unused
  bool coptyStackTraceBaseMoveTask = false;                      // unused
  bool reduceRamCityTileMap = true;                              // unused
  bool showTileGraphicsAfterWaitingToWriteTextureOnDisk = true;  // unused
  float memoryWhenStopAddDistrict = 0.9f;                        // share of the memory in use
};

}  // namespace corvantis
