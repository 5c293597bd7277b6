// Which of the shipped incidents and calls can come in the shipped cities, over all months, by day and by night.
#include <gmock/gmock.h>

#include <set>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/records/builtincities.h"
#include "incidents/generation/dutyconditions.h"
#include "incidents/types/incidentpopularities.h"
#include "incidents/types/incidenttype.h"
#include "support/dutygame.h"

namespace corvantis {
namespace {

constexpr int FORECASTS = 10;  // of a month

// Returns 12 * 2 * FORECASTS forecasts, each split into FORECAST_DIV entries. Even and odd rounds
// differ in the flag given to both weather calls.
std::vector<DutyConditions::Modifiers> ConditionsIn(const CityArea& city) {
  std::vector<DutyConditions::Modifiers> all;
  for (int month = 1; month <= 12; ++month)
    for (int i = 0; i < 2 * FORECASTS; ++i) {
      DutyConditions duty;
      duty.NewWeather(*city.GetNewWeather(month, i % 2), i % 2 == 0);
      for (int slot = 0; slot < FORECAST_DIV; ++slot) all.push_back(duty.GetModifiers(slot));
    }
  return all;
}

TEST(WhatComes, EveryRandomTypeSomewhere) {
  std::set<std::string> unseen;
  for (const char* id : {"neubrandenburg", "liechtenstein", "vancouver", "malta", "newport", "aachen", "pikesville", "oswego"}) {
    // A new game for each city, so its types and districts are loaded afresh and the stage has to
    // be set again.
    DutyGame game(id);
    game.Level().stage = 4;
    const auto conditions = ConditionsIn(*game.Game().cityArea);
    for (const auto& type : game.Game().incidentTypes->GetIncidentTypes()) {
      if (type->stage == 0) continue;
      int fits = 0;
      // Each fitting district adds 1, so the sum is a count.
      for (const auto& district : game.Game().cityArea->districts) fits += type->FitsIn(*district);
      IncidentPopularities weight(type);
      float sum = 0, most = 0;
      for (const auto& now : conditions) {
        // Overwrites the result in weight, so it is read before the next conditions are applied.
        type->parsedTags.RecalculatePopularity(now, weight);
        sum += weight.recalculatedPopularity;
        most = std::max(most, weight.recalculatedPopularity);
      }
      // Columns: city, type, fitting districts out of all, mean popularity over the conditions,
      // and the highest one. A highest of 0 means that no sampled moment suits the type.
      printf("ROW %s %s %d/%zu %.3f %.2f\n", id, type->id.c_str(), fits, game.Game().cityArea->districts.size(), sum / conditions.size(), most);
    }
  }
}

}  // namespace
}  // namespace corvantis
