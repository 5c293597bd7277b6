/*
 * Gives names to the numbers that weigh units against scenes. Each Describe hands the Members it
 * is passed pairs of a string and a member pointer; it touches no object, so one description fits
 * every instance. DispatcherConfig holds the medics, firemans and policemans structs as members
 * and names them like its plain numbers, while DispatcherStats is described apart from that tree.
 * A new field needs a line here besides its declaration, or the description won't contain it.
 */
#include "config/dispatcherconfig.h"

#include "engine/base/type.h"

namespace corvantis {

// needTransportModifier, freeSeatsModifier and noFreeSeats are also names in
// DispatcherPolicemansConfig. They are separate fields: transport counts 7 here and 6 there by
// default.
void DispatcherMedicsConfig::Describe(engine::Members<DispatcherMedicsConfig>& m) {
  using C = DispatcherMedicsConfig;
  m("dontNeedMoreMedicsModifier", &C::dontNeedMoreMedicsModifier);
  m("injuredsForMedicOnsite", &C::injuredsForMedicOnsite)("medicalWorkForMedicOnsite", &C::medicalWorkForMedicOnsite);
  m("medicsForOneInjured", &C::medicsForOneInjured)("medicsForFewInjured", &C::medicsForFewInjured);
  m("medicsForGroupInjured", &C::medicsForGroupInjured)("needTransportModifier", &C::needTransportModifier);
  m("needDoctorModifier", &C::needDoctorModifier)("sceneBlockedByInjured", &C::sceneBlockedByInjured);
  m("freeSeatsModifier", &C::freeSeatsModifier)("noFreeSeats", &C::noFreeSeats);
}

void DispatcherFiremansConfig::Describe(engine::Members<DispatcherFiremansConfig>& m) {
  using C = DispatcherFiremansConfig;
  m("dontNeedMoreFiremansModifier", &C::dontNeedMoreFiremansModifier);
  m("fireForFiremanOnsite", &C::fireForFiremanOnsite)("techWorkForFiremanOnsite", &C::techWorkForFiremanOnsite);
  m("firemanForFire", &C::firemanForFire)("firemanForLargeFire", &C::firemanForLargeFire);
  m("firemanForTech", &C::firemanForTech)("firemanForLargeTech", &C::firemanForLargeTech);
  // Each string matches its field letter for letter. Renaming a field in C++ leaves the string as
  // it was, so change both together.
  m("waterFillModifier", &C::waterFillModifier)("waterAmoutModifier", &C::waterAmoutModifier);
  // The base modifier is a share of the tank, so it belongs between 0 and 1: at 0.51 a tank that
  // is exactly half full is already due for a refill.
  m("waterAmountBaseModifier", &C::waterAmountBaseModifier)("waterAmountZero", &C::waterAmountZero);
}

void DispatcherPolicemansConfig::Describe(engine::Members<DispatcherPolicemansConfig>& m) {
  using C = DispatcherPolicemansConfig;
  m("dontNeedMorePolicemansModifier", &C::dontNeedMorePolicemansModifier);
  m("suspectForPolicemanOnsite", &C::suspectForPolicemanOnsite)("policeWorkForPoliceman", &C::policeWorkForPoliceman);
  m("policemanForSuspect", &C::policemanForSuspect)("policemanForFewSuspects", &C::policemanForFewSuspects);
  m("policemanForGroupSuspects", &C::policemanForGroupSuspects)("needTransportModifier", &C::needTransportModifier);
  m("bombModifier", &C::bombModifier)("baseChaseSpeed", &C::baseChaseSpeed)("speedModifier", &C::speedModifier);
  m("suspectPowerToPolicePowerRatio", &C::suspectPowerToPolicePowerRatio);
  m("weaponPowerModifier", &C::weaponPowerModifier)("weaponPossibilityPower", &C::weaponPossibilityPower);
  m("weaponPowerArmedSuspect", &C::weaponPowerArmedSuspect);
  m("weaponPowerFewArmedSuspects", &C::weaponPowerFewArmedSuspects);
  m("weaponPowerGroupArmedSuspects", &C::weaponPowerGroupArmedSuspects)("freeSeatsModifier", &C::freeSeatsModifier);
  // noSeatsModifier and noFreeSeats are two different values, 2 and 200 by default.
  m("noSeatsModifier", &C::noSeatsModifier)("threatenMember", &C::threatenMember)("noFreeSeats", &C::noFreeSeats);
}

void DispatcherConfig::Describe(engine::Members<DispatcherConfig>& m) {
  using C = DispatcherConfig;
  m("defaultSceneScore", &C::defaultSceneScore)("defaultAssignedToPlaceScore", &C::defaultAssignedToPlaceScore);
  m("urgencyModifier", &C::urgencyModifier)("olderModifier", &C::olderModifier)("alreadyGoing", &C::alreadyGoing);
  m("alreadyThere", &C::alreadyThere)("alreadyThereDoingNothing", &C::alreadyThereDoingNothing);
  m("nothingToDo", &C::nothingToDo)("busyUnit", &C::busyUnit)("cantChasePenalty", &C::cantChasePenalty);
  // goBackToStartingPosDistance is a squared distance: to allow 3 units of distance, set 9.
  m("roadBlock", &C::roadBlock)("goBackToStartingPosDistance", &C::goBackToStartingPosDistance);
  // searchFull is taken off a score, so it is given as a positive number.
  m("distanceModifier", &C::distanceModifier)("searchModifier", &C::searchModifier)("searchFull", &C::searchFull);
  m("maxDistanceFromOtherDistrict", &C::maxDistanceFromOtherDistrict)("medicsConfig", &C::medicsConfig);
  m("firemansConfig", &C::firemansConfig)("policemansConfig", &C::policemansConfig);
}

// The two APM bounds are ints and the modifiers floats; one chain takes both.
void DispatcherStats::Describe(engine::Members<DispatcherStats>& m) {
  using C = DispatcherStats;
  m("minAPM", &C::minAPM)("maxAPM", &C::maxAPM)("juniorMinModifier", &C::juniorMinModifier);
  m("juniorMaxModifier", &C::juniorMaxModifier)("midMinModifier", &C::midMinModifier);
  m("midMaxModifier", &C::midMaxModifier);
}

}  // namespace corvantis
