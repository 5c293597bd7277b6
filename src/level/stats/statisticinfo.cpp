/*
 * Names the casualty counters for the engine and adds one set of them to another, counter by
 * counter.
 */
#include "level/stats/statisticinfo.h"

#include "core/collections/saturate.h"
#include "engine/base/type.h"

namespace corvantis {

void StatsInfo::Describe(engine::Members<StatsInfo>& m) {
  m("id", &StatsInfo::id)("Finances", &StatsInfo::Finances)("value", &StatsInfo::value);
}

void StatisticInfo::Describe(engine::Members<StatisticInfo>& m) {
  using S = StatisticInfo;
  m("billed", &S::billed)("dead", &S::dead)("hospitalized", &S::hospitalized)("healed", &S::healed);
  m("imprisoned", &S::imprisoned);
}

// Adds only the values. The id and the Finances flag of the left side stay as they are, so a sum
// keeps its own labels.
StatisticInfo& StatisticInfo::operator+=(const StatisticInfo& other) {
  using S = StatisticInfo;
  for (const auto counter : {&S::billed, &S::dead, &S::hospitalized, &S::healed, &S::imprisoned})
    AddSaturated((this->*counter).value, (other.*counter).value);
  return *this;
}

}  // namespace corvantis
