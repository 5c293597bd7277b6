#pragma once
#include <string>

#include "engine/base/held.h"
#include "engine/base/math.h"
#include "engine/base/members.h"

namespace corvantis {

struct CareerPointsConfig;
struct DificultysConfig;
struct DispatcherConfig;
struct DispatcherStats;
struct EconomyConfig;
struct VehicleAssigmentPerCareerPoints;

struct InitialSquadConfig {
  static constexpr const char* typeName = "InitialSquadConfig";
  static void Describe(engine::Members<InitialSquadConfig>& members);

  float areaPerPolice = 1500;       // unused
  float areaPerMedic = 1500;        // unused
  float areaPerFirebrigade = 1500;  // unused
  int maxPoliceUnits = 8;           // unused
  int maxMedicalUnits = 8;          // unused
  int maxFireUnits = 8;             // unused
};

using ConfigVector2Int = engine::Vector2Int;

struct ShopTeamMembersAvailability {
  static constexpr const char* typeName = "ShopTeamMembersAvailability";
  static void Describe(engine::Members<ShopTeamMembersAvailability>& members);

  int populationForScaleOne = 10000;  // of the city, for as many candidates again; 0: never more
  ConfigVector2Int police{3, 5};      // from x to y candidates
  ConfigVector2Int medic{3, 5};
  ConfigVector2Int fire{2, 4};
  ConfigVector2Int polSerg{1, 1};
  ConfigVector2Int fireSerg{1, 1};
  ConfigVector2Int doc{1, 3};
  ConfigVector2Int dog{1, 2};
  ConfigVector2Int robot{1, 1};
  ConfigVector2Int dispatcher{1, 3};
};

struct UnitsConfig {
  static constexpr const char* typeName = "UnitsConfig";
  static void Describe(engine::Members<UnitsConfig>& members);

  float unitSpeedMultiplier = 1.1f;
  float maxDistanceFromAssignedPositionWhilePatrolling = 1;  // world units
  int navConnectionMaxCost = 1500;                           // factor on driving against a one-way road
  float roadClassAffinity = 10;                              // unused
  bool roadsWorldDistance = false;                           // unused
  float additionalAirUnitLinesOffset = 0.03f;                // unused
};

struct SpecialIncidents {
  static constexpr const char* typeName = "SpecialIncidents";
  static void Describe(engine::Members<SpecialIncidents>& members);

  std::string incidentOccuringWhenUnitBurredInSnow = "rep_buried_in_snow";
  std::string incidentOccuringWhenSuspectRunAway = "rep_run_away";
  std::string incidentOccuringWhenSuspectRunAwayFromFinalChase = "final_chase";
};

struct PeopleConfig {
  static constexpr const char* typeName = "PeopleConfig";
  static void Describe(engine::Members<PeopleConfig>& members);

  float femaleChance = 0.33f;
  float childChance = 0.1f;
  float teenChance = 0.3f;
  float oldChance = 0.5f;
  float hatChance = 0.15f;
};

struct FacilitiesConfig {
  static constexpr const char* typeName = "FacilitiesConfig";
  static void Describe(engine::Members<FacilitiesConfig>& members);

  float droneSpeed = 0.1f;
  float droneSearchSolvingEfficiency = 0.8f;
  float cctvSearchSolvingEfficiency = 0.3f;
};

struct GameConfig {
  static constexpr const char* typeName = "GameConfig";
  static void Describe(engine::Members<GameConfig>& members);
  GameConfig();
  GameConfig(const GameConfig& other);
  GameConfig& operator=(const GameConfig& other);
  ~GameConfig();

  float dutyTime = 2400;
  float difficulty = 1.5f;                                          // above so many scenes a unit nothing new comes
  int month = 6;                                                    // unused
  bool fightHandicap = false;                                       // suspects do hardly any harm
  float healAmount = 10;                                            // health points a day in hospital, of 100
  float minHpChangeWhenOnSiteItemBecameInjuredFromDamage = -0.05f;  // a share of the health, between the two
  float maxHpChangeWhenOnSiteItemBecameInjuredFromDamage = -0.15f;
  InitialSquadConfig initalSquads;  // unused
  float injuryBaseWorkAmount = 300;
  float ticketWorkAmount = 200;
  int OnSiteUnitLimit = 29;  // at one scene
  float cuffsWorkAmount = 1500;
  float reprimandWorkAmount = 100;
  float experienceThreshold = 1000;              // for each rank
  float bonusEfficiencyForOneRankLevel = 0.15f;  // added to the factor on work
  bool showCallsRating = false;
  int maxRank = 6;
  bool noGameOver = false;  // go on after a lost duty
  bool radioChatter = true;
  float maxDistanceFromTargetToFindPath = 0.4f;  // squared; a route that ends farther off doesn't count
  float cameraDistanceToChangeWidthOfPath = 30;  // beyond it routes have pathWidth, else smallWidthOfPath
  float smallWidthOfPath = 10;
  float pathWidth = 16;
  ShopTeamMembersAvailability membersAvailability;
  UnitsConfig units;
  engine::Held<EconomyConfig> economy;
  engine::Held<VehicleAssigmentPerCareerPoints> vehicleAssigmentPerCareerPoints;
  engine::Held<CareerPointsConfig> careerPointsConfig;
  engine::Held<DificultysConfig> dificultyConfig;
  SpecialIncidents specialIncidents;
  float managementSpeed = 100;   // game seconds a second
  bool drawLineImpulse = false;  // unused
  bool drawTaskQueue = true;
  PeopleConfig peoples;
  bool radioMessages = true;
  float POLICE_NEED_NOTIFY_DELAY = 1000;            // unused
  float MED_NEED_NOTIFY_DELAY = 1000;               // unused
  bool useTutorialVO = true;                        // voices in tutorials
  float TAG_MOVE_DURATION = 0.5f;                   // real seconds
  bool GlobeSelection = true;                       // unused
  float radioHowOffenSayTellOnRadioCantInj = 30;    // between two reports that the injured can't be treated
  engine::Held<DispatcherConfig> dispatcherConfig;  // from Config/dispatchers.json, not from the player's folder
  engine::Held<DispatcherStats> dispatcherStats;
  bool finishGameAfterDuty = false;
  float baseOnSiteItemExpGain = 350;
  float suspectExpGain = 200;
  float injuredExpGain = 310;
  float deadExpGain = 0;
  FacilitiesConfig facilities;
};

}  // namespace corvantis
