// What tunes the game. Names are the format of files, misspelt ones too; what is unused stands in them all the same.
// Times are game seconds and distances world units where nothing else is said.
#pragma once
#include "config/careerconfig.h"
#include "config/cityconfig.h"
#include "config/eventconfig.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "config/simulationconfig.h"
#include "config/storyconfig.h"
#include "config/technicalconfig.h"
#include "config/weatherconfig.h"
#include "config/webserviceconfig.h"
#include "engine/base/math.h"
#include "engine/base/members.h"

namespace corvantis {

struct DevConfig {
  static constexpr const char* typeName = "DevConfig";
  static void Describe(engine::Members<DevConfig>& members);
  static constexpr int curentVersionConfig = 1;
  DevConfig();  // in the source, so that its hundreds of defaults are compiled once

  bool runInBackground = true;
  bool fpsCounter = false;
  bool overrideProdConfig = false;             // unused
  int overrideProdConfigVersion = 0;           // files with another than the current one aren't used
  bool viewStarsOnEndCall = true;              // the player can rate calls
  float districtDetectionOffsetValue = 0.01f;  // how far apart neighbours may be
  bool devCommands = false;                    // in the console
  bool chromeBookTesting = false;              // unused
  bool notchTesting = false;                   // acts as if the screen had these safe areas, in pixels
  engine::Rect notchTestingSafeArea{0, 68, 828, 1792};
  engine::Rect notchTestingSafeAreaLandscape{96, 42, 1600, 786};
  CityGeometryConfig cityGeometry;
  WebServiceConfig webService;
  IncidentsConfig incidents;
  GameConfig game;
  MailConfig mailConfig;
  ValidationConfig validation;
  BigFireConfig bigFire;
  TrafficConfig trafficConfig;
  FireParametersConfig fireParameters;
  WeatherNotifications weatherNotifications;
  WeatherConfig weatherConfig;
  CareerConfig careerConfig;
  TutorialsConfig tutorialConfig;
  StoryModulesConfig storyModulesConfig;
  ScriptingConfig scriptingConfig;
  EventConfig eventConfig;
  TimeCampaneConfig timeCampaneConfig;
  DebugConfig debuggingConfig;
  OptimizationConfig optimizationConfig;
  bool touchEndStealMove = true;                                    // lifting the finger ends a drag of the camera
  bool changeSizeOnOrientationAndChangeAnchorOnOrientation = true;  // unused

  const engine::Rect& GetNotchSafeArea(bool portrait) const {
    return portrait ? notchTestingSafeArea : notchTestingSafeAreaLandscape;
  }
  // Brings back values that nothing could work with.
  void Correct();
  // All that the rules of the game read; servers, keys, places of files and what concerns this machine stay.
  void TakeRules(const DevConfig& other);
};

}  // namespace corvantis
