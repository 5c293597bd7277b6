/*
 * Fills the gaps in a city's climate from its latitude alone. FillInClimate goes through the rows
 * in order, and FillRow replaces only rows that are all zeros, so given values stay. Later rows
 * are computed from earlier ones, given or filled: extremes from averages, clouds from wet days.
 * Changing the order would feed zeros into them.
 */
#include "citydata/climate.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace citydata {
namespace {

void FillRow(corvantis::MonthlyValues& row, const auto& ofMonth) {
  if (row != corvantis::MonthlyValues{}) return;
  for (int month = 0; month < 12; ++month) row[month] = static_cast<float>(ofMonth(month));
}

}  // namespace

void FillInClimate(corvantis::CityClimate& climate, double latitude) {
  const double polar = std::abs(latitude);
  // From -1 in the middle of winter to 1 in the middle of summer.
  const auto summer = [&](int month) {
    // Months count from 0. In the north, month 0 gives about -0.99 and month 6 about 0.99; south
    // of the equator the sign flips.
    return (latitude < 0 ? 1 : -1) * std::cos((month - 0.3) * std::numbers::pi / 6);
  };
  auto& t = climate.temperature;
  // At 50 degrees this is 27 - 17 + 9 * summer, so about 1 in January and 19 in July.
  FillRow(t.avg, [&](int m) { return 27 - 0.0068 * polar * polar + 0.18 * polar * summer(m); });
  FillRow(t.dailyAmp, [&](int m) { return 8 + 0.04 * polar * summer(m); });
  FillRow(t.avgMax, [&](int m) { return t.avg[m] + t.dailyAmp[m] / 2; });
  FillRow(t.avgMin, [&](int m) { return t.avg[m] - t.dailyAmp[m] / 2; });
  FillRow(t.absMax, [&](int m) { return t.avgMax[m] + 5 + 0.15 * polar; });
  FillRow(t.absMin, [&](int m) { return t.avgMin[m] - 4 - 0.2 * polar + 0.08 * polar * summer(m); });
  FillRow(t.frostDays, [&](int m) { return std::clamp(12 - 2.2 * t.avgMin[m], 0.0, 28.0); });

  // Wet in the tropics, dry around the 27th parallel, in between beyond it.
  const double wetness = 1 + 1.3 * std::exp(-std::pow(polar / 13, 2)) - 0.6 * std::exp(-std::pow((polar - 27) / 9, 2));
  auto& p = climate.precipitation;
  FillRow(p.normP, [&](int) { return 2.1 * wetness; });
  FillRow(p.maxP, [&](int m) { return 2.2 * p.normP[m]; });
  FillRow(p.minP, [&](int m) { return 0.3 * p.normP[m]; });
  FillRow(p.wetDays, [&](int m) { return std::clamp(4.5 * p.normP[m], 1.0, 20.0); });
  FillRow(climate.windSpeed, [&](int m) { return 2.8 + polar * (0.025 - 0.01 * summer(m)); });
  FillRow(climate.clouds, [&](int m) { return std::min(85.0, 28 + 3.3 * p.wetDays[m] - 0.15 * polar * summer(m)); });
}

}  // namespace citydata
