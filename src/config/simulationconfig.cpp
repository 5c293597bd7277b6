#include "config/simulationconfig.h"

#include "engine/base/type.h"

namespace corvantis {

void BigFireConfig::Describe(engine::Members<BigFireConfig>& m) {
  using C = BigFireConfig;
  m("spawnDebugGrid", &C::spawnDebugGrid)("transmissionPerSec", &C::transmissionPerSec);
  m("energyEmissionFactor", &C::energyEmissionFactor)("slowdownCap", &C::slowdownCap);
  m("energyPerFuelUnit", &C::energyPerFuelUnit)("propagationThreshold", &C::propagationThreshold);
  m("burnIncidents", &C::burnIncidents)("burnUnits", &C::burnUnits)("spawnChance", &C::spawnChance);
  m("unitMoveToNextFire", &C::unitMoveToNextFire)("startAreaFireThreshold", &C::startAreaFireThreshold);
  m("minPercentageValueOfFireThreshold", &C::minPercentageValueOfFireThreshold);
  m("maxPercentageValueOfFireThreshold", &C::maxPercentageValueOfFireThreshold);
  m("opinionOnBurned", &C::opinionOnBurned)("considerMaxFireSize", &C::considerMaxFireSize);
  m("maxFireSize", &C::maxFireSize)("burnedOutThreshold", &C::burnedOutThreshold);
  m("extinctionThreshold", &C::extinctionThreshold)("sceneSplitDistance", &C::sceneSplitDistance);
  m("sceneMergeDistance", &C::sceneMergeDistance)("affectRoadGraph", &C::affectRoadGraph);
  m("amountOfGridToCheckPotential", &C::amountOfGridToCheckPotential)("rangeOfMarkBigFire", &C::rangeOfMarkBigFire);
  m("bigFireBasicOpinion", &C::bigFireBasicOpinion)("sourceOfBigFire", &C::sourceOfBigFire);
  m("extraSourceBigFireOpinion", &C::extraSourceBigFireOpinion)("evacuationIncidentId", &C::evacuationIncidentId);
  m("minOpinion", &C::minOpinion)("maxOpinion", &C::maxOpinion);
}

void FireParametersConfig::Describe(engine::Members<FireParametersConfig>& m) {
  using C = FireParametersConfig;
  m("fireReduction", &C::fireReduction)("gridFireReduction", &C::gridFireReduction);
  m("waterPerFireReduction", &C::waterPerFireReduction)("waterPerFireGridReduction", &C::waterPerFireGridReduction);
  m("waterRefillAmount", &C::waterRefillAmount)("secureTileInitEnergyIncrease", &C::secureTileInitEnergyIncrease);
  m("secureTileInitEnergyLimit", &C::secureTileInitEnergyLimit)("noWaterPenalty", &C::noWaterPenalty);
  m("burnDamage", &C::burnDamage)("debugFireValues", &C::debugFireValues)("maxFireSizeLabel", &C::maxFireSizeLabel);
  m("maxFireTooltipLabel", &C::maxFireTooltipLabel);
}

void TrafficConfig::Describe(engine::Members<TrafficConfig>& m) {
  using C = TrafficConfig;
  m("updateBatchSize", &C::updateBatchSize)("unitTrafficSpeed", &C::unitTrafficSpeed);
  m("unitTrafficSpeedWithSiren", &C::unitTrafficSpeedWithSiren)("DisplayMode", &C::DisplayMode);
  m("roadBlockCongestionIncrease", &C::roadBlockCongestionIncrease);
  m("roadBlockIgnoreDecrease", &C::roadBlockIgnoreDecrease)("roadBlockMaxLenght", &C::roadBlockMaxLenght);
}

}  // namespace corvantis
