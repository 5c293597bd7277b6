#pragma once
#include <cstdint>
#include <string>

#include "config/enums/waycongestiondisplaymode.h"
#include "engine/base/members.h"

namespace corvantis {

struct BigFireConfig {
  static constexpr const char* typeName = "BigFireConfig";
  static void Describe(engine::Members<BigFireConfig>& members);

  bool spawnDebugGrid = false;
  // The fire is balanced with the exact values of these single-precision numbers.
  double transmissionPerSec = 0.8f;  // share of its energy that a cell keeps: the rest goes to its neighbours
  double energyEmissionFactor = 0.09f;
  double slowdownCap = 1.2f;  // no cap: the number of burning cells to this power slows the spread
  double energyPerFuelUnit = 40;
  double propagationThreshold = 100;  // energy from which a cell passes fire on
  bool burnIncidents = true;
  bool burnUnits = true;  // unused
  float spawnChance = 0.1f;
  bool unitMoveToNextFire = true;
  float startAreaFireThreshold = 2500;           // size from which a scene's fire spreads over the city
  float minPercentageValueOfFireThreshold = 10;  // of that size, at the start
  float maxPercentageValueOfFireThreshold = 80;
  int opinionOnBurned = -20;
  bool considerMaxFireSize = false;    // unused
  float maxFireSize = 36;              // unused
  float burnedOutThreshold = 0.5f;     // share of the fuel
  float extinctionThreshold = 0.001f;  // energy
  float sceneSplitDistance = 2.5f;     // unused
  float sceneMergeDistance = 1;        // unused
  bool affectRoadGraph = true;
  int amountOfGridToCheckPotential = 10;  // cells a step
  int rangeOfMarkBigFire = 3;             // unused
  int bigFireBasicOpinion = 20;           // opinion
  int sourceOfBigFire = 1;
  int extraSourceBigFireOpinion = 10;
  std::string evacuationIncidentId = "rep_evacfire";
  float minOpinion = -40;
  float maxOpinion = 20;  // unused
};

struct FireParametersConfig {
  static constexpr const char* typeName = "FireParametersConfig";
  static void Describe(engine::Members<FireParametersConfig>& members);

  float fireReduction = 2;  // unused
  float gridFireReduction = 10;
  float waterPerFireReduction = 0.005f;
  float waterPerFireGridReduction = 0.005f;
  float waterRefillAmount = 0.5f;  // share of the tank a step
  float secureTileInitEnergyIncrease = 5;
  float secureTileInitEnergyLimit = 25;
  float noWaterPenalty = 0.4f;  // factor on work
  float burnDamage = 2.5f;
  bool debugFireValues = true;
  float maxFireSizeLabel = 1000;  // shown as full
  float maxFireTooltipLabel = 2500;
};

struct TrafficConfig {
  static constexpr const char* typeName = "TrafficConfig";
  static void Describe(engine::Members<TrafficConfig>& members);

  int64_t updateBatchSize = 1000;  // unused
  float unitTrafficSpeed = 20;     // km/h in a jam
  float unitTrafficSpeedWithSiren = 30;
  WayCongestionDisplayMode DisplayMode = WayCongestionDisplayMode::LIT_JAMS;
  float roadBlockCongestionIncrease = 0.35f;  // a step
  float roadBlockIgnoreDecrease = 0.15f;
  int roadBlockMaxLenght = 1100;  // metres
};

}  // namespace corvantis
