#pragma once
#include <string>
#include <vector>

#include "config/enums/funccallverificationlevel.h"
#include "engine/base/members.h"

namespace corvantis {

struct IncidentsConfig {
  static constexpr const char* typeName = "IncidentsConfig";
  static void Describe(engine::Members<IncidentsConfig>& members);

  std::string callsImportSpreadSheetId;  // of the content import; empty: its own
  bool instantIncidents = false;
  bool generateIncidents = true;
  bool generateCalls = true;
  float timeBetweenReminders = 6;  // real seconds between rings that go unanswered
  float delayForCallerCaptionSec = 0;
  std::string incidentsDB = "Incidents";  // unused
  std::string genericScenesIncidentId = "generic_scenes";
  std::string callsDB = "Calls";
  std::string calls911DB = "Calls_911";
  std::string testConversation;      // the only call that comes, for testing
  bool generateAAROverview = false;  // what happened at each scene, for testing
  bool showIncidentTooltip = true;
  bool showAARInIncidentTooltip = false;
  float defaultSearchWorkAmount = 120;
  int bigSearchArea = 7;
  float searchSpaceBetweanSearch = 0.05f;
  float maxDistanceFromCityCenterForBigSearch = 0.2f;  // share of the city
  int incidentTimesMin = 12;                           // times 5 game seconds
  int incidentTimesMax = 21;
  float reducingIncidents = 1;
  float deltaIncidents = 0.1f;  // more each duty
  float incidentMovementSpeedModifier = 0.8f;
  int callTimeoutPenalty = -10;                       // opinion
  float dutyTimeStopGeneratingIncidentsOffset = 120;  // before the end of the duty
  float breakPoint = 28;              // career points where the first line of incidents a duty meets the second
  float basicAmountOfIncidents = 11;  // incidents a duty without career points
  float firstLineMultipier = 0.46f;   // incidents for each career point
  float secondLineMultipier = 0.67f;
  float timeToIncidentDeviation = 0.4f;       // share of the time between two incidents
  float timeStartWarningTimeOut = 200;        // game seconds left
  int seed = 0;                               // 0: another game each time
  float minIncidentDistanceFromUnits = 2.5f;  // world units, as all distances here
  float minCallDistanceFromUnits = 3.5f;
  float distanceToDetectPolice = 4;
  float nearByRoadVersion2Min = 0.5f;
  float nearByRoadVersion2Max = 1.5f;
  float nearByRoadVersion2SquareToSearchRoad = 10;
  std::vector<std::string> categories = {
      "technical", "crime", "search",    "medical", "road",
      "terrorist", "fire",  "vandalism", "drugs"};   // in the order of the incidents panel
  bool calculateAmountOfIncidentByEarnedCP = false;  // not the career points of the city alone
  float skipSpeed = 4;                               // factor on dialogues the player skips
};

struct ScriptingConfig {
  static constexpr const char* typeName = "ScriptingConfig";
  static void Describe(engine::Members<ScriptingConfig>& members);

  FuncCallVerificationLevel funcCallVerification = FuncCallVerificationLevel::ERROR;
};

}  // namespace corvantis
