/*
 * Checks how incidents are grouped by category: the occurrences come from the active statistics
 * that the first test fills in, the popularity from the district probabilities that the second one
 * sets.
 */
#include "duty/categorystats.h"

#include <gmock/gmock.h>

#include "calls/scenarioconversations.h"
#include "content/incidents/incidenttype.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "level/duty.h"
#include "level/stats/statistics.h"
#include "support/startedgame.h"

namespace corvantis {
namespace {

TEST(CategoryStats, ATypeThatIsGoneKeepsItsRowButCountsForNothing) {
  StartedGame game("oswego", Screens::NONE);
  const auto stats = [](const char* type, int occurrences) {
    IncidentStats entry;
    entry.incidentTypeId = type, entry.incidentTypeCategories = {"crime"}, entry.occurrences = occurrences;
    return entry;
  };
  // This replaces the whole list, so these three rows are all that is counted.
  LevelDataHelper::ActiveStatistics().incidentsStats = {stats("of_a_mod", 2), stats("rep_shoplifting", 3),
                                                        stats("c_axle_stands", 1)};
  const auto categories = GetIncidentsListByCategory({});
  const auto crime = std::ranges::find(categories, "crime", &IncidentFigures::id);
  // 3 + 1 = 4: the 2 of "of_a_mod" stay out of the sum, while its row is still one of the three.
  EXPECT_EQ(crime->occurrences, 4);
  EXPECT_THAT(crime->incidentsInCategory, testing::SizeIs(3));
  ScenarioConversations& calls = *GameManager::instance->conversations;
  EXPECT_EQ(calls.TitleOf("of_a_mod"), "of_a_mod");
  EXPECT_EQ(calls.TitleOf("c_axle_stands"), "Father under the car");  // which nobody has played yet
}

TEST(CategoryStats, TheOnlyCategoryThatCanHappenHasTheWholeShare) {
  StartedGame game("oswego", Screens::NONE);
  int left = 6;  // whose single shares add up to less than 100
  // `left` is counted down only for crimes, because && stops at the first false. So the first six
  // crime entries get 1 and the rest 0.
  for (DistrictProbabilities& district : GameManager::instance->incidentsGenerator->districtIncidentData)
    for (IncidentPopularities& entry : district.probabilities)
      entry.SetRecalculatedPopularity(std::ranges::count(entry.incidentType->type, "crime") > 0 && left-- > 0 ? 1 : 0);
  const auto categories = GetIncidentsListByCategory({});
  // Six equal shares cut to whole numbers would give 6 * 16 = 96.
  EXPECT_EQ(std::ranges::find(categories, "crime", &IncidentFigures::id)->popularity, 100);
}

}  // namespace
}  // namespace corvantis
