// What tunes the game. Names are the format of files, misspelt ones too; what is unused stands in them all the same.
// Times are game seconds and distances world units where nothing else is said.
#pragma once
#include "engine/base/held.h"
#include "engine/base/math.h"
#include "engine/base/members.h"

namespace corvantis {

struct BigFireConfig;
struct CareerConfig;
struct CityGeometryConfig;
struct DebugConfig;
struct EventConfig;
struct FireParametersConfig;
struct GameConfig;
struct IncidentsConfig;
struct MailConfig;
struct OptimizationConfig;
struct ScriptingConfig;
struct StoryModulesConfig;
struct TimeCampaneConfig;
struct TrafficConfig;
struct TutorialsConfig;
struct ValidationConfig;
struct WeatherConfig;
struct WeatherNotifications;
struct WebServiceConfig;

// Who reads a group includes its header.
struct DevConfig {
  static constexpr const char* typeName = "DevConfig";
  static void Describe(engine::Members<DevConfig>& members);
  static constexpr int curentVersionConfig = 1;
  DevConfig();
  DevConfig(const DevConfig& other);
  DevConfig& operator=(const DevConfig& other);
  ~DevConfig();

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
  engine::Held<CityGeometryConfig> cityGeometry;
  engine::Held<WebServiceConfig> webService;
  engine::Held<IncidentsConfig> incidents;
  engine::Held<GameConfig> game;
  engine::Held<MailConfig> mailConfig;
  engine::Held<ValidationConfig> validation;
  engine::Held<BigFireConfig> bigFire;
  engine::Held<TrafficConfig> trafficConfig;
  engine::Held<FireParametersConfig> fireParameters;
  engine::Held<WeatherNotifications> weatherNotifications;
  engine::Held<WeatherConfig> weatherConfig;
  engine::Held<CareerConfig> careerConfig;
  engine::Held<TutorialsConfig> tutorialConfig;
  engine::Held<StoryModulesConfig> storyModulesConfig;
  engine::Held<ScriptingConfig> scriptingConfig;
  engine::Held<EventConfig> eventConfig;
  engine::Held<TimeCampaneConfig> timeCampaneConfig;
  engine::Held<DebugConfig> debuggingConfig;
  engine::Held<OptimizationConfig> optimizationConfig;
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
