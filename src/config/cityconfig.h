#pragma once

#include "config/enums/districttypes.h"
#include "engine/base/members.h"

namespace corvantis {

struct CityGeometryConfig {
  static constexpr const char* typeName = "CityGeometryConfig";
  static void Describe(engine::Members<CityGeometryConfig>& members);

  bool isStatic = true;           // unused
  bool debugNormal = false;       // on the solids of the console's ToggleCityGeometry
  bool noBuildingLod = false;     // unused
  int quadSize = 4;               // world units across a map tile
  float tallBuildingHeight = 20;  // metres
  float poiIconScale = 0.005f;
  float poiMinDistanceScale = 0.02f;
  float offsetInSearchingPoiWithDistanceFromAnotherPoi = 2;
  bool sceneMergeEnabled = false;
  float mergedScenesHeightFactor = 5;
  int maxObjectsInGroup = 0;  // 0: any number
  bool debugSpawn = false;
  bool showOffroad = false;
  bool trafficDebugging = false;      // unused
  int cellsPerTile = 4;               // along each side
  float generationFrameTime = 0.03f;  // seconds a frame while a map is made
  bool noDistrictBounds = false;
  float scaleBuildingsHeight = 1;
  int daughterPoiSeed = 23;                 // of schools that are added
  int minRoadsCount = 300;                  // a city with fewer can't be played
  float minPoiToCareerPointsRatio = 0.25f;  // with fewer, points of interest are added
  float maxSqrKmWithoutPoi = 50;
  DistrictTypes districtTypes;
  float offroadCostMultiplayer = 3;  // unused
};

}  // namespace corvantis
