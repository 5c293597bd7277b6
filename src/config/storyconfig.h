#pragma once
#include <string>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

struct StoryModuleConfig {
  static constexpr const char* typeName = "StoryModuleConfig";
  static void Describe(engine::Members<StoryModuleConfig>& members);

  std::string StoryModulesPath;  // below the data folder; of scenarios below their own
  std::string StartModuleName;   // starts with the game
  float ChanceFor1SM = 1;        // of a first side story when none is running
  float ChanceFor2SM = 1;        // of a second
  int YearLength = 36;           // unused
};

struct StoryModulesConfig {
  static constexpr const char* typeName = "StoryModulesConfig";
  static void Describe(engine::Members<StoryModulesConfig>& members);

  bool printActiveStoryModules = false;  // on the screen
  StoryModuleConfig campaign{"Story_Module/storyModules_campaing_demo.xml", "sm_campaign"};
  StoryModuleConfig freegame{"Story_Module/storyModules_freegame.xml", "sm_freegame_loop"};
  StoryModuleConfig sc{"storyModules_scenario.xml", "sm_scenario"};  // scenarios
  std::string scenariosDirectory = "/Story_Module/Scenarios/";
  std::string scenarioEasy = "sm_scenario_easy";
  std::string scenarioMid = "sm_scenario_medium";
  std::string scenarioHard = "sm_scenario_hard";  // for experts too
};

// The days of the campaign between two dates, spread evenly over its duties.
struct TimeToDuty {
  static constexpr const char* typeName = "TimeToDuty";
  static void Describe(engine::Members<TimeToDuty>& members);

  int startYear = 0;
  int startMonth = 0;
  int startDay = 0;
  int endYear = 0;
  int endMonth = 0;
  int endDay = 0;
  int dutyStart = 0;
  int dutyEnd = 0;
};

struct TimeCampaneConfig {
  static constexpr const char* typeName = "TimeCampaneConfig";
  static void Describe(engine::Members<TimeCampaneConfig>& members);

  std::vector<TimeToDuty> listTimeToDuty = {
      {2020, 3, 20, 2020, 6, 21, 0, 8},
      {2020, 6, 21, 2020, 9, 22, 9, 16},
      {2020, 9, 22, 2020, 12, 21, 17, 24},
      {2020, 12, 21, 2021, 3, 20, 25, 32},
  };
};

struct TutorialsConfig {
  static constexpr const char* typeName = "TutorialsConfig";
  static void Describe(engine::Members<TutorialsConfig>& members);

  std::string tutorialIncidentId = "rep_car_accident";
  std::vector<std::string> tutorialCallIds = {"c_tutorial", "c_elevator_stuck", "c_followed_remastered",
                                              "c_schoolbomb_false"};
  std::string shootoutIncidentId = "rep_armedassault";  // unused
  float tutorialFireSize = 4;
  float zoomForFire = 4;
  float zoomForSeach = -1;  // -1: as it is
  float zoomForShootout = 4;
  float zoomForVip = 4;
  bool skipFinishedTutorials = true;    // once is enough
  bool onlyFocus = true;                // point at things instead of asking for them
  bool alwaysUseConfirmButtons = true;  // unused
};

struct MailConfig {
  static constexpr const char* typeName = "MailConfig";
  static void Describe(engine::Members<MailConfig>& members);

  bool sendAlwaysMails = false;  // whatever their conditions
  int sendVehicleUnlockMailsFromDutyNumber = 1;
  int goodJobDuties = 5;  // in a row with this efficiency or more
  float goodJobEfficiency = 0.9f;
  int badJobDuties = 3;  // in a row with this efficiency or less
  float badJobEfficiency = 0.4f;
  float beerEfficiency = 0.95f;
  int injuredmanDaysAtHospital = 3;     // more than these
  float outnumberedEfficiency = 0.15f;  // share of incidents that timed out
  int boredDays = 5;                    // without a squad
};

}  // namespace corvantis
