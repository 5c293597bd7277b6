#pragma once

#include "engine/base/members.h"

namespace corvantis {

struct OvertimePenaltyConfig {
  static constexpr const char* typeName = "OvertimePenaltyConfig";
  static void Describe(engine::Members<OvertimePenaltyConfig>& members);

  float overtimePenaltyInterval = 200;  // game seconds
  bool showPenaltyLogs = false;
};

struct FacilityEconomy {
  static constexpr const char* typeName = "FacilityEconomy";
  static void Describe(engine::Members<FacilityEconomy>& members);

  int dronePrice = 4000;
  int cctvPrice = 2000;
  int speedCameraPrice = 12000;
  int poiPolPrice = 55000;  // stations
  int poiMedPrice = 45000;
  int poiFirePrice = 25000;
};

struct EconomyConfig {
  static constexpr const char* typeName = "EconomyConfig";
  static void Describe(engine::Members<EconomyConfig>& members);

  int initialMoney = 50000;
  int baseIncome = 7000;  // a duty
  int DogUpkeep = 100;
  int DogPrice = 5000;
  int RobotUpeek = 50;
  int RobotPrice = 7000;
  int baseTeamMemberUpkeep = 100;
  int teamMemberSkillPrice = 150;  // each level; part of the salary too
  int teamMemberDrivePrice = 150;
  int teamMemberRankPrice = 40;       // each rank
  int moneyForOneCareerPoint = 3800;  // award of a duty; no file changes this
  int maxIncomePerDuty = 200000;      // base income and award; nor this
  int baseTeamMemberPrice = 1500;
  int baseDispatcherPrice = 5000;
  int baseJuniorDispatcherUpkeep = 500;   // unused
  int baseMidDispatcherUpkeep = 750;      // unused
  int baseSeniorDispatcherUpkeep = 1000;  // of every dispatcher
  float dispatcherAPMUpkeepCost = 650;    // for each action a minute
  int dispatcherMaxRandomUpkeep = 150;
  corvantis::OvertimePenaltyConfig OvertimePenaltyConfig;
  FacilityEconomy facilityEconomy;

  // What a duty brings beside the base income.
  int AwardFor(int cityCareerPoints) const;
};

}  // namespace corvantis
