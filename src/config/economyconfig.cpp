/*
 * Names the prices, upkeep and income settings and works out the award of a duty. EconomyConfig
 * nests the overtime and facility structs; AwardFor combines its baseIncome with two values that
 * are described as not saved.
 */
#include "config/economyconfig.h"

#include <algorithm>

#include "core/collections/saturate.h"
#include "engine/base/type.h"

namespace corvantis {

void OvertimePenaltyConfig::Describe(engine::Members<OvertimePenaltyConfig>& m) {
  using C = OvertimePenaltyConfig;
  m("overtimePenaltyInterval", &C::overtimePenaltyInterval)("showPenaltyLogs", &C::showPenaltyLogs);
}

void FacilityEconomy::Describe(engine::Members<FacilityEconomy>& m) {
  using C = FacilityEconomy;
  m("dronePrice", &C::dronePrice)("cctvPrice", &C::cctvPrice)("speedCameraPrice", &C::speedCameraPrice);
  m("poiPolPrice", &C::poiPolPrice)("poiMedPrice", &C::poiMedPrice)("poiFirePrice", &C::poiFirePrice);
}

void EconomyConfig::Describe(engine::Members<EconomyConfig>& m) {
  using C = EconomyConfig;
  m("initialMoney", &C::initialMoney)("baseIncome", &C::baseIncome)("DogUpkeep", &C::DogUpkeep);
  m("DogPrice", &C::DogPrice)("RobotUpeek", &C::RobotUpeek)("RobotPrice", &C::RobotPrice);
  m("baseTeamMemberUpkeep", &C::baseTeamMemberUpkeep)("teamMemberSkillPrice", &C::teamMemberSkillPrice);
  m("teamMemberDrivePrice", &C::teamMemberDrivePrice)("teamMemberRankPrice", &C::teamMemberRankPrice);
  // These two go through NotSaved, so they keep the values set in the header.
  m.NotSaved("moneyForOneCareerPoint", &C::moneyForOneCareerPoint).NotSaved("maxIncomePerDuty", &C::maxIncomePerDuty);
  m("baseTeamMemberPrice", &C::baseTeamMemberPrice)("baseDispatcherPrice", &C::baseDispatcherPrice);
  m("baseJuniorDispatcherUpkeep", &C::baseJuniorDispatcherUpkeep);
  m("baseMidDispatcherUpkeep", &C::baseMidDispatcherUpkeep);
  m("baseSeniorDispatcherUpkeep", &C::baseSeniorDispatcherUpkeep);
  m("dispatcherAPMUpkeepCost", &C::dispatcherAPMUpkeepCost);
  // Inside EconomyConfig this name means the member, which hides the type of the same name.
  m("dispatcherMaxRandomUpkeep", &C::dispatcherMaxRandomUpkeep)("OvertimePenaltyConfig", &C::OvertimePenaltyConfig);
  m("facilityEconomy", &C::facilityEconomy);
}

int EconomyConfig::AwardFor(int cityCareerPoints) const {
  // Multiplied in 64 bits: at 3800 a point, an int would overflow above 565127 points.
  const int64_t award = int64_t{cityCareerPoints} * moneyForOneCareerPoint;
  // The cap covers base income too, leaving 200000 - 7000 = 193000 for the award: 50 points bring
  // 190000, 51 bring 193000. Negative points, or a base income above the cap, give 0.
  return std::max(0, Saturated(std::min(award, int64_t{maxIncomePerDuty} - baseIncome)));
}

}  // namespace corvantis
