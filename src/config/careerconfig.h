#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "config/enums/careerstage.h"
#include "config/enums/dificulty.h"
#include "engine/base/members.h"

namespace corvantis {

struct Limits {
  static constexpr const char* typeName = "Limits";
  static void Describe(engine::Members<Limits>& members);

  int start = 0;  // efficiency in per cent, both ends included
  int end = 0;
  int value = 0;  // career points
};

struct CareerPointsConfig {
  static constexpr const char* typeName = "CareerPointsConfig";
  static void Describe(engine::Members<CareerPointsConfig>& members);

  int obligationNewDistrictLimit = 10;     // the dearest neighbouring district counts as this much at least
  float factorAreaDistictCarrier = 1;      // unused
  float factorDensityDistrictCarrier = 3;  // unused
  float valueWholeCityCarrier = 300;       // unused
  int distictNeighberCostMinFake = 10;     // until the neighbours are known
  int distictNeighberCostMaxFake = 70;
  int startingDistrictsMinRoads = 500;        // districts with fewer can't be the first
  int addDistrictCareerPointsThreshold = 80;  // with more the player is asked to take on a district
  std::vector<Limits> listLimitsEficientToCarrerPointEasy = {{0, 50, 0}, {50, 70, 1}, {70, 90, 2}, {90, 100, 3}};
  std::vector<Limits> listLimitsEficientToCarrerPointNormal = listLimitsEficientToCarrerPointEasy;
  std::vector<Limits> listLimitsEficientToCarrerPointHard = listLimitsEficientToCarrerPointEasy;
  std::vector<Limits> listLimitsEficientToCarrerPointExpert = listLimitsEficientToCarrerPointEasy;

  // What a duty of this efficiency earns in a level of this difficulty; nothing where there is no level.
  int GetCareerPointsFromEfficincy(std::optional<Dificulty> level, int efficincyInPrecent) const;
  // Where two bands meet the later one counts.
  static int GetCareerPointsFromEfficincy(const std::vector<Limits>& limits, int efficincyInPrecent);
};

struct VehiclePreCareerPointsConfig {
  static constexpr const char* typeName = "VehiclePreCareerPointsConfig";
  static void Describe(engine::Members<VehiclePreCareerPointsConfig>& members);

  uint32_t careerPointsRequired = 0;      // of the chosen city
  std::vector<std::string> vehicleToAdd;  // vehicle types, once for each vehicle
};

struct VehicleAssigmentPerCareerPoints {
  static constexpr const char* typeName = "VehicleAssigmentPerCareerPoints";
  static void Describe(engine::Members<VehicleAssigmentPerCareerPoints>& members);
  VehicleAssigmentPerCareerPoints();

  std::vector<VehiclePreCareerPointsConfig> vehiclePerCareerPoints;
};

struct CareerConfig {
  static constexpr const char* typeName = "CareerConfig";
  static void Describe(engine::Members<CareerConfig>& members);
  CareerConfig();

  struct CareerStage {
    static constexpr const char* typeName = "CareerStage";
    static void Describe(engine::Members<CareerStage>& members);

    corvantis::CareerStage Type{};
    std::string extraStoryModule;    // starts with the game
    int initialCareerPoints = 0;     // for choosing the first districts
    int minToSpendCareerPoints = 0;  // of these
    std::string welcomeMail;
  };

  std::vector<CareerStage> milestones;
  bool forceShowCareerStages = false;                                        // unused
  bool unlockAllCareerStages = false;                                        // any can be chosen
  corvantis::CareerStage entryCareerStage = corvantis::CareerStage::MIDDLE;  // offered first

  const CareerStage* MilestoneOf(corvantis::CareerStage stage) const;  // null where there is none
};

}  // namespace corvantis
