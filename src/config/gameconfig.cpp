/*
 * Lists the fields of GameConfig and its smaller parts for the engine and defines the special
 * members of GameConfig. Each Describe passes pairs of a name and a member pointer to the
 * engine::Members object it receives, and chained calls register them from left to right. A nested
 * struct is passed as one entry, with its own fields listed by its own Describe. A field that is
 * not listed here is unknown to whatever works through Members.
 */
#include "config/gameconfig.h"

#include "config/careerconfig.h"
#include "config/dificultysconfig.h"
#include "config/dispatcherconfig.h"
#include "config/economyconfig.h"
#include "engine/base/type.h"

namespace corvantis {

// Defaulted here and not in the header, which only forward-declares the types inside the
// engine::Held members. Below the config includes, the code generated for those members can see
// the full types.
GameConfig::GameConfig() = default;
// Declaring the copy operations and the destructor keeps the compiler from adding move operations.
// Moving from a GameConfig therefore makes a full copy, strings included.
GameConfig::GameConfig(const GameConfig& other) = default;
GameConfig& GameConfig::operator=(const GameConfig& other) = default;
GameConfig::~GameConfig() = default;

void InitialSquadConfig::Describe(engine::Members<InitialSquadConfig>& m) {
  using C = InitialSquadConfig;
  m("areaPerPolice", &C::areaPerPolice)("areaPerMedic", &C::areaPerMedic);
  m("areaPerFirebrigade", &C::areaPerFirebrigade)("maxPoliceUnits", &C::maxPoliceUnits);
  m("maxMedicalUnits", &C::maxMedicalUnits)("maxFireUnits", &C::maxFireUnits);
}

// The population is an int and the other fields are engine::Vector2Int, behind the alias
// ConfigVector2Int. Both kinds go through the same call on m.
void ShopTeamMembersAvailability::Describe(engine::Members<ShopTeamMembersAvailability>& m) {
  using C = ShopTeamMembersAvailability;
  m("populationForScaleOne", &C::populationForScaleOne)("police", &C::police)("medic", &C::medic)("fire", &C::fire);
  m("polSerg", &C::polSerg)("fireSerg", &C::fireSerg)("doc", &C::doc)("dog", &C::dog)("robot", &C::robot);
  m("dispatcher", &C::dispatcher);
}

void UnitsConfig::Describe(engine::Members<UnitsConfig>& m) {
  using C = UnitsConfig;
  m("unitSpeedMultiplier", &C::unitSpeedMultiplier);
  m("maxDistanceFromAssignedPositionWhilePatrolling", &C::maxDistanceFromAssignedPositionWhilePatrolling);
  m("navConnectionMaxCost", &C::navConnectionMaxCost)("roadClassAffinity", &C::roadClassAffinity);
  m("roadsWorldDistance", &C::roadsWorldDistance)("additionalAirUnitLinesOffset", &C::additionalAirUnitLinesOffset);
}

void SpecialIncidents::Describe(engine::Members<SpecialIncidents>& m) {
  using C = SpecialIncidents;
  m("incidentOccuringWhenUnitBurredInSnow", &C::incidentOccuringWhenUnitBurredInSnow);
  m("incidentOccuringWhenSuspectRunAway", &C::incidentOccuringWhenSuspectRunAway);
  m("incidentOccuringWhenSuspectRunAwayFromFinalChase", &C::incidentOccuringWhenSuspectRunAwayFromFinalChase);
}

// Each chance is registered alone. Nothing here keeps it between 0 and 1.
void PeopleConfig::Describe(engine::Members<PeopleConfig>& m) {
  using C = PeopleConfig;
  m("femaleChance", &C::femaleChance)("childChance", &C::childChance)("teenChance", &C::teenChance);
  m("oldChance", &C::oldChance)("hatChance", &C::hatChance);
}

void FacilitiesConfig::Describe(engine::Members<FacilitiesConfig>& m) {
  using C = FacilitiesConfig;
  m("droneSpeed", &C::droneSpeed)("droneSearchSolvingEfficiency", &C::droneSearchSolvingEfficiency);
  m("cctvSearchSolvingEfficiency", &C::cctvSearchSolvingEfficiency);
}

void GameConfig::Describe(engine::Members<GameConfig>& m) {
  using C = GameConfig;
  m("dutyTime", &C::dutyTime)("difficulty", &C::difficulty)("month", &C::month)("fightHandicap", &C::fightHandicap);
  m("healAmount", &C::healAmount);
  // The minimum is the smaller loss, -0.05, and so the larger number of the two. Out of 100 health
  // points the pair means a loss of 5 to 15.
  m("minHpChangeWhenOnSiteItemBecameInjuredFromDamage", &C::minHpChangeWhenOnSiteItemBecameInjuredFromDamage);
  m("maxHpChangeWhenOnSiteItemBecameInjuredFromDamage", &C::maxHpChangeWhenOnSiteItemBecameInjuredFromDamage);
  m("initalSquads", &C::initalSquads)("injuryBaseWorkAmount", &C::injuryBaseWorkAmount);
  m("ticketWorkAmount", &C::ticketWorkAmount)("OnSiteUnitLimit", &C::OnSiteUnitLimit);
  m("cuffsWorkAmount", &C::cuffsWorkAmount)("reprimandWorkAmount", &C::reprimandWorkAmount);
  m("experienceThreshold", &C::experienceThreshold);
  // The bonus is added per rank and not compounded: three ranks add 3 * 0.15 = 0.45.
  m("bonusEfficiencyForOneRankLevel", &C::bonusEfficiencyForOneRankLevel)("showCallsRating", &C::showCallsRating);
  m("maxRank", &C::maxRank)("noGameOver", &C::noGameOver)("radioChatter", &C::radioChatter);
  // Compared with a squared distance, so 0.4 allows a gap of about 0.63.
  m("maxDistanceFromTargetToFindPath", &C::maxDistanceFromTargetToFindPath);
  m("cameraDistanceToChangeWidthOfPath", &C::cameraDistanceToChangeWidthOfPath);
  m("smallWidthOfPath", &C::smallWidthOfPath)("pathWidth", &C::pathWidth);
  m("membersAvailability", &C::membersAvailability)("units", &C::units)("economy", &C::economy);
  m("vehicleAssigmentPerCareerPoints", &C::vehicleAssigmentPerCareerPoints);
  // The string repeats the spelling of the member. The compiler does not compare them, so
  // correcting one alone would leave two different names.
  m("careerPointsConfig", &C::careerPointsConfig)("dificultyConfig", &C::dificultyConfig);
  // At 100 game seconds a second, one game hour of 3600 takes 36 real seconds.
  m("specialIncidents", &C::specialIncidents)("managementSpeed", &C::managementSpeed);
  m("drawLineImpulse", &C::drawLineImpulse)("drawTaskQueue", &C::drawTaskQueue)("peoples", &C::peoples);
  m("radioMessages", &C::radioMessages)("POLICE_NEED_NOTIFY_DELAY", &C::POLICE_NEED_NOTIFY_DELAY);
  m("MED_NEED_NOTIFY_DELAY", &C::MED_NEED_NOTIFY_DELAY)("useTutorialVO", &C::useTutorialVO);
  m("TAG_MOVE_DURATION", &C::TAG_MOVE_DURATION)("GlobeSelection", &C::GlobeSelection);
  m("radioHowOffenSayTellOnRadioCantInj", &C::radioHowOffenSayTellOnRadioCantInj);
  m("dispatcherConfig", &C::dispatcherConfig)("dispatcherStats", &C::dispatcherStats);
  m("finishGameAfterDuty", &C::finishGameAfterDuty)("baseOnSiteItemExpGain", &C::baseOnSiteItemExpGain);
  m("suspectExpGain", &C::suspectExpGain)("injuredExpGain", &C::injuredExpGain)("deadExpGain", &C::deadExpGain);
  m("facilities", &C::facilities);
}

}  // namespace corvantis
