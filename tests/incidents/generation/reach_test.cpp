// Tags and places must leave each of the shipped incidents and calls a moment in which it can come.
#include <gmock/gmock.h>

#include "calls/scenarioconversations.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "content/calls/callids.h"
#include "content/incidents/incidentpopularities.h"
#include "content/incidents/incidenttype.h"
#include "map/records/builtincities.h"
#include "support/dutygame.h"

namespace corvantis {
namespace {

constexpr int FORECASTS = 60;  // for each month, by day and by night

// Collects the conditions of a whole year once per test, so that each type can be asked whether at
// least one moment suits it.
struct Reach : testing::Test, DutyGame {
  Reach() : DutyGame(BuiltinCities::FIRST) {
    for (int month = 1; month <= 12; ++month)
      for (int i = 0; i < 2 * FORECASTS; ++i) {
        DutyConditions duty;
        // Even and odd rounds pass opposite flags, giving FORECASTS forecasts of each kind per
        // month. Each forecast then adds one entry per slot.
        duty.NewWeather(*Game().cityArea->GetNewWeather(month, i % 2 == 0), i % 2 == 1);
        for (int slot = 0; slot < FORECAST_DIV; ++slot) year.push_back(duty.GetModifiers(slot));
      }
  }

  std::vector<DutyConditions::Modifiers> year;
};

TEST_F(Reach, EveryRandomIncidentCanComeInTheFirstCity) {
  Level().stage = 4;
  for (const auto& type : Game().incidentTypes->GetIncidentTypes()) {
    // Event types have popularity 0 and nothing but event tags. An empty tag list also passes
    // all_of, so a type with popularity 0 and no tags is skipped too.
    const bool isForEvents = type->popularity == 0 && std::ranges::all_of(type->tag, [](const std::string& tag) {
                               return tag.starts_with("event_");
                             });
    if (type->stage == 0 || isForEvents) continue;
    // The lambda owns its weight and is mutable, because each recalculation writes the result into
    // it.
    const auto comesIn = [&, weight = IncidentPopularities(type)](const auto& conditions) mutable {
      type->parsedTags.RecalculatePopularity(conditions, weight);
      return weight.recalculatedPopularity > 0;
    };
    EXPECT_TRUE(std::ranges::any_of(year, comesIn)) << type->id;
    EXPECT_TRUE(std::ranges::any_of(Game().cityArea->districts, [&](auto& one) { return type->FitsIn(*one); }))
        << type->id;
  }
}

TEST_F(Reach, EveryRandomCallCanRingInTheFirstCity) {
  for (const std::string& id : GetAllCallsIds(true)) {
    const auto type = Game().conversations->TryToLoadConversation(id);
    // Calls with a negative level are left out, as incident types of stage 0 are above.
    if (type->callLevel < 0) continue;
    EXPECT_TRUE(std::ranges::any_of(year, [&](auto& now) { return type->parsedTags.AllowCall(now); })) << id;
    EXPECT_TRUE(Game().conversations->CanSpawnCall(id)) << id;
  }
}

}  // namespace
}  // namespace corvantis
