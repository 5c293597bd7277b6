#pragma once

#include "engine/base/members.h"

namespace corvantis {

struct DispatcherMedicsConfig {
  static constexpr const char* typeName = "DispatcherMedicsConfig";
  static void Describe(engine::Members<DispatcherMedicsConfig>& members);

  float dontNeedMoreMedicsModifier = 1.5f;  // the scene has enough
  float injuredsForMedicOnsite = 2;         // that one medic covers
  float medicalWorkForMedicOnsite = 50;
  float medicsForOneInjured = 1;  // medics wanted
  float medicsForFewInjured = 2;
  float medicsForGroupInjured = 4;
  float needTransportModifier = 7;
  float needDoctorModifier = 2;
  float sceneBlockedByInjured = 5;
  float freeSeatsModifier = 40;  // for the share of its seats that is taken
  float noFreeSeats = 200;       // back to base when full
};

struct DispatcherFiremansConfig {
  static constexpr const char* typeName = "DispatcherFiremansConfig";
  static void Describe(engine::Members<DispatcherFiremansConfig>& members);

  float dontNeedMoreFiremansModifier = 1.5f;  // the scene has enough
  float fireForFiremanOnsite = 50;            // that one firefighter covers
  float techWorkForFiremanOnsite = 50;
  float firemanForFire = 2;  // firefighters wanted
  float firemanForLargeFire = 4;
  float firemanForTech = 2;
  float firemanForLargeTech = 4;
  float waterFillModifier = 10;
  float waterAmoutModifier = 0.05f;
  float waterAmountBaseModifier = 0.51f;  // share of the tank below which it is refilled
  float waterAmountZero = 10;             // the tank is empty
};

struct DispatcherPolicemansConfig {
  static constexpr const char* typeName = "DispatcherPolicemansConfig";
  static void Describe(engine::Members<DispatcherPolicemansConfig>& members);

  float dontNeedMorePolicemansModifier = 1;  // the scene has enough
  float suspectForPolicemanOnsite = 3;       // that one officer covers
  float policeWorkForPoliceman = 50;
  float policemanForSuspect = 1;  // officers wanted
  float policemanForFewSuspects = 2;
  float policemanForGroupSuspects = 3;
  float needTransportModifier = 6;
  float bombModifier = 10;
  float baseChaseSpeed = 100;  // km/h, fast enough for a chase
  float speedModifier = 0.01f;
  float suspectPowerToPolicePowerRatio = 0.8f;  // of weapons
  float weaponPowerModifier = 0.5f;
  float weaponPossibilityPower = 20;   // expected of suspects who may be armed
  float weaponPowerArmedSuspect = 20;  // expected of those who are
  float weaponPowerFewArmedSuspects = 60;
  float weaponPowerGroupArmedSuspects = 100;
  float freeSeatsModifier = 40;  // for the share of its seats that is taken
  float noSeatsModifier = 2;
  float threatenMember = 2;
  float noFreeSeats = 200;  // back to base when full
};

struct DispatcherConfig {
  static constexpr const char* typeName = "DispatcherConfig";
  static void Describe(engine::Members<DispatcherConfig>& members);

  float defaultSceneScore = 3;               // what every pair of unit and scene begins with
  float defaultAssignedToPlaceScore = 0.5f;  // of waiting where the player put the unit
  float urgencyModifier = 3;
  float olderModifier = 2;
  float alreadyGoing = 2;
  float alreadyThere = 5;
  float alreadyThereDoingNothing = 5;
  float nothingToDo = 10;
  float busyUnit = 2;
  float cantChasePenalty = 100;
  float roadBlock = 1;                    // for a scene that blocks its road
  float goBackToStartingPosDistance = 1;  // squared; a unit farther off may be sent back
  float distanceModifier = 0.001f;
  float searchModifier = 10;
  float searchFull = 200;                  // off the score of a search that has enough searchers
  float maxDistanceFromOtherDistrict = 8;  // to a scene in another district; farther ones are ignored
  DispatcherMedicsConfig medicsConfig;
  DispatcherFiremansConfig firemansConfig;
  DispatcherPolicemansConfig policemansConfig;
};

struct DispatcherStats {
  static constexpr const char* typeName = "DispatcherStats";
  static void Describe(engine::Members<DispatcherStats>& members);

  int minAPM = 2;  // actions a minute
  int maxAPM = 5;
  float juniorMinModifier = 0.6f;  // unused
  float juniorMaxModifier = 1.4f;  // unused
  float midMinModifier = 0.8f;     // unused
  float midMaxModifier = 1.2f;     // unused
};

}  // namespace corvantis
