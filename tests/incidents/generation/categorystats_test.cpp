/*
 * Gives the active level's statistics two incident types filed under crime, then checks how the
 * list by category adds them up.
 */
#include "incidents/generation/categorystats.h"

#include <gmock/gmock.h>

#include "model/level/duty.h"
#include "model/stats/statistics.h"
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
  LevelDataHelper::ActiveStatistics().incidentsStats = {stats("of_a_mod", 2), stats("rep_shoplifting", 3)};
  const auto categories = GetIncidentsListByCategory({});
  const auto crime = std::ranges::find(categories, "crime", &IncidentFigures::id);
  // Just the 3 of rep_shoplifting are summed, not 3 + 2 = 5, while the row of of_a_mod still
  // appears among the incidents.
  EXPECT_EQ(crime->occurrences, 3);
  EXPECT_THAT(crime->incidentsInCategory, testing::SizeIs(2));
}

}  // namespace
}  // namespace corvantis
