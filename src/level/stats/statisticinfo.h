#pragma once
#include <array>
#include <string>

#include "engine/base/members.h"

namespace corvantis {

// A named counter.
struct StatsInfo {
  static constexpr const char* typeName = "StatsInfo";
  static void Describe(engine::Members<StatsInfo>& members);

  std::string id;
  bool Finances = false;  // it counts money
  int value = 0;
};

// What became of the people of incidents.
struct StatisticInfo {
  static constexpr const char* typeName = "StatisticInfo";
  static void Describe(engine::Members<StatisticInfo>& members);

  StatsInfo billed{"Billed"};
  StatsInfo dead{"Dead"};
  StatsInfo hospitalized{"Hospitalized"};
  StatsInfo healed{"Healed / Assisted"};
  StatsInfo imprisoned{"In jail"};

  // In the order in which they are shown.
  std::array<const StatsInfo*, 5> Stats() const { return {&billed, &dead, &hospitalized, &healed, &imprisoned}; }
  StatisticInfo& operator+=(const StatisticInfo& other);
};

}  // namespace corvantis
