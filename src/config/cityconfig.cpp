/*
 * Binds the settings for the city's geometry, its generation and its points of interest to their
 * names in the settings files; defaults stand in the struct.
 */
#include "config/cityconfig.h"

#include "engine/base/type.h"

namespace corvantis {

void CityGeometryConfig::Describe(engine::Members<CityGeometryConfig>& m) {
  using C = CityGeometryConfig;
  // A member without an entry here is neither read nor written. The unused ones are bound too;
  // otherwise a file that has them would be reported for unknown names.
  m("isStatic", &C::isStatic)("debugNormal", &C::debugNormal)("noBuildingLod", &C::noBuildingLod);
  m("quadSize", &C::quadSize)("tallBuildingHeight", &C::tallBuildingHeight)("poiIconScale", &C::poiIconScale);
  m("poiMinDistanceScale", &C::poiMinDistanceScale);
  m("offsetInSearchingPoiWithDistanceFromAnotherPoi", &C::offsetInSearchingPoiWithDistanceFromAnotherPoi);
  m("sceneMergeEnabled", &C::sceneMergeEnabled)("mergedScenesHeightFactor", &C::mergedScenesHeightFactor);
  m("maxObjectsInGroup", &C::maxObjectsInGroup)("debugSpawn", &C::debugSpawn)("showOffroad", &C::showOffroad);
  // DevConfig::Correct brings cellsPerTile into 1 to 64 after reading.
  m("trafficDebugging", &C::trafficDebugging)("cellsPerTile", &C::cellsPerTile);
  m("generationFrameTime", &C::generationFrameTime)("noDistrictBounds", &C::noDistrictBounds);
  m("scaleBuildingsHeight", &C::scaleBuildingsHeight)("daughterPoiSeed", &C::daughterPoiSeed);
  m("minRoadsCount", &C::minRoadsCount)("minPoiToCareerPointsRatio", &C::minPoiToCareerPointsRatio);
  m("maxSqrKmWithoutPoi", &C::maxSqrKmWithoutPoi)("districtTypes", &C::districtTypes);
  m("offroadCostMultiplayer", &C::offroadCostMultiplayer);
}

}  // namespace corvantis
