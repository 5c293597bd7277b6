#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "config/enums/mobilecontrolstype.h"
#include "engine/base/members.h"

namespace corvantis {

struct TwitchConfig {
  static constexpr const char* typeName = "TwitchConfig";
  static void Describe(engine::Members<TwitchConfig>& members);

  std::string channelId;  // empty: no votes
  std::string PIN;
  float incidentsInterval = 0;  // game seconds between polls
  int incidentsLimit = 0;       // a duty; 0: any number
};

struct DisplayConfig {
  static constexpr const char* typeName = "DisplayConfig";
  static void Describe(engine::Members<DisplayConfig>& members);

  bool buildingLayer = true;  // unused
  bool stationsEnable = true;
  bool searchAreasEnable = false;
  bool extraUnitInfoEnable = false;
  bool facilityRange = false;
};

struct GraphicsOptions {
  static constexpr const char* typeName = "GraphicsOptions";
  static void Describe(engine::Members<GraphicsOptions>& members);

  static constexpr int FULL_SCREEN = 1, MAXIMIZED = 2, WINDOW = 3;

  int width = 1600;  // of the window
  int height = 900;
  int screenMode = WINDOW;
  float interfaceScale = 1;
  int qualityLevel = 1;
  int antiAliasing = 4;
  int screenOrientation = 0;
  bool vsync = true;
  int fpsTarget = -1;  // -1: as the device likes it
};

struct AudioOptions {
  static constexpr const char* typeName = "AudioOptions";
  static void Describe(engine::Members<AudioOptions>& members);

  float main = 0.75f;
  float ambient = 0.75f;
  float background = 0.75f;
  float dialogs = 0.75f;
  bool muteOperator = false;
};

struct GameplayOptions {
  static constexpr const char* typeName = "GameplayOptions";
  static void Describe(engine::Members<GameplayOptions>& members);

  bool runCutscenes = true;
  bool showCaptionsInCutscenes = true;
  bool runTutorials = true;
  bool dontShowSuggestedCityPopUp = true;
  bool hidePath = false;
  bool showBuildings3d = true;  // unused
  bool removeMinorRoadsToggle = false;
  bool useImperialUnitsInWeather = false;
  bool autoPatrolling = true;
  bool limit30FPS = false;
  bool orientationWasDetermined = false;  // the player has stored options
};

struct ControlsOptions {
  static constexpr const char* typeName = "ControlsOptions";
  static void Describe(engine::Members<ControlsOptions>& members);

  int up = 119;      // W
  int down = 115;    // S
  int left = 97;     // A
  int right = 100;   // D
  int speed1 = 282;  // F1
  int speed2 = 283;
  int speed3 = 284;
  int speed4 = 285;
  int pause = 32;            // space
  int patrol = 112;          // P
  int goToBase = 98;         // B
  int showManagement = 118;  // V
  int bossMode = 110;        // N
  int zoomIn = 270;          // keypad plus
  int zoomOut = 269;         // keypad minus
  float scrollSpeed = 20;
  float keyboardSpeed = 1;
};

struct OptionsConfig {
  static constexpr const char* typeName = "OptionsConfig";
  static void Describe(engine::Members<OptionsConfig>& members);

  GraphicsOptions graphics;
  AudioOptions audio;
  GameplayOptions gameplay;
  ControlsOptions controls;
};

struct InvokedCallCount {
  static constexpr const char* typeName = "InvokedCallCount";
  static void Describe(engine::Members<InvokedCallCount>& members);

  std::string callId;
  uint32_t invokedCount = 0;
};

struct PlayerConfig {
  static constexpr const char* typeName = "PlayerConfig";
  static void Describe(engine::Members<PlayerConfig>& members);

  bool quickQuotes = false;                  // calls go on before a voice has ended
  std::vector<std::string> tutorialsToSkip;  // played or skipped
  std::string preferredLanguage = "en-US";
  MobileControlsType preferredControlsType = MobileControlsType::Modern;
  bool HasClassicControls() const { return preferredControlsType == MobileControlsType::Classic; }
  bool preferredControlsTypeChosen = false;
  std::vector<std::string> idCallsRatingStars;  // calls that the player has rated
  TwitchConfig twitch;
  DisplayConfig display;
  OptionsConfig options;
  float lat = 1000;  // of the place searched last; 1000: none yet
  float lon = 1000;
  bool wasCleanExit = true;  // the last run ended as it should
  bool firstTipShown = false;
  bool isDragAndDropEnable = true;
  std::vector<InvokedCallCount> invokedCallsCount;
};

}  // namespace corvantis
