/*
 * Checks the bookkeeping of a duty: reputation, incidents, people, purchases and the award.
 * Incidents are entered by type and district when they occur, and what happens to them later is
 * added to that entry, so the occurrence has to come first. Reputation takes another path: it is
 * gathered from the incidents that left the map when the state is saved, and before that the
 * efficiency stays 0. Most expected values are small sums chosen so that a wrong rounding or a
 * number counted twice would show.
 */
#include "level/stats/statistics.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "staff/occupations.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

// Incidents from here share their id, type and category and differ in district and opinion alone,
// so entries can be kept apart by nothing but the district.
IncidentOutcome Crash(int64_t district, float opinion = 0) {
  return {.incidentId = "crash_1",
          .typeId = "crash",
          .categories = {"road"},
          .districtId = district,
          .opinionEffect = opinion};
}

TEST(Statistics, EfficiencyComesFromTheIncidentsThatLeftTheMap) {
  Statistics duty;
  duty.incidentsRemovedFromMap = {
      {.opinionEffect = 0.6f, .scenes = {{.maximumOpinionEffect = 10, .finalOpinionEffect = 12.7f}}},
      {.opinionEffect = 10.6f, .scenes = {{.maximumOpinionEffect = 10, .finalOpinionEffect = 9.5f}}},
      {.opinionEffect = -3, .scenes = {{.isActive = false, .maximumOpinionEffect = 100}}}};
  EXPECT_EQ(duty.OverallEfficiency(), 0);
  duty.SaveActiveReputationState();
  // 0.6 + 10.6 = 11.2 gives 11, where truncating each would give 10. The incident with -3 takes
  // nothing away.
  EXPECT_EQ(duty.collectedPositivelyReputation, 11) << "summed first, then truncated";
  // With 10 for each of the first two scenes this would be 20, so the final effects have a say.
  // The inactive scene's 100 stays out. The efficiency is then 11 / 22.
  EXPECT_EQ(duty.maxReputationToGet, 22);
  EXPECT_EQ(duty.OverallEfficiency(), 0.5f);
  EXPECT_EQ(duty.GetBigFireEffectivness(), 1) << "there was none";
}

TEST(Statistics, BigFiresCountByTheirFirstScene) {
  Statistics duty;
  // The third has its big fire in the second scene, and the fourth has no scenes at all, so
  // whoever looks at the first scene must allow for an empty list.
  duty.incidentsRemovedFromMap = {{.opinionEffect = 5, .scenes = {{.isBigFire = true}}},
                                  {.opinionEffect = 7, .scenes = {{.isBigFire = true, .isMerged = true}}},
                                  {.opinionEffect = 9, .scenes = {{}, {.isBigFire = true}}},
                                  {.opinionEffect = 11}};
  duty.SaveActiveReputationState();
  EXPECT_EQ(duty.GetBigFireEffectivness(), 0.25f);
  duty.bigFireOpinion = -4;
  // A negative opinion gives 0, not a negative share.
  EXPECT_EQ(duty.GetBigFireEffectivness(), 0);
}

TEST(Statistics, EntriesByTypeAndDistrict) {
  Statistics duty;
  for (const int district : {1, 1, 1, 2}) duty.NotifyIncidentOccurrence(Crash(district));
  duty.NotifyIncidentResolved(Crash(1, 3.9f));
  duty.NotifyIncidentResolved(Crash(1, 2));
  duty.NotifyIncidentFailed(Crash(2, -1.9f));
  duty.NotifyIncidentTimedOut(Crash(2, -1.9f));
  const LogRecord log;
  // No incident occurred in district 3. The call is logged and dropped: it makes no third entry,
  // and its 50 is missing from the opinion below.
  duty.NotifyIncidentResolved(Crash(3, 50));
  EXPECT_THAT(log.lines, testing::ElementsAre("Cannot add stats for incident 'crash' at district 3 (RESOLVED)"));

  ASSERT_EQ(duty.incidentsStats.size(), 2u);
  // Two of the four crashes were resolved, counted over both districts.
  EXPECT_EQ(duty.GetTypeEffectiveness("crash"), 0.5f);
  // Each opinion is truncated towards zero before it is added: 3.9 becomes 3 and -1.9 becomes -1.
  EXPECT_EQ(duty.GetCategoryOpinion("road"), 3 + 2 - 1 - 1);
  EXPECT_EQ(duty.NumberOfIncidentsUnresolved(), 2);
  EXPECT_EQ(duty.NumberOfIncidentsTimedOut(), 1);
  EXPECT_EQ(duty.GetIncidentCount("crash_1"), 3) << "only the first entry";
  // What never happened counts as fully mastered, which also avoids a division by zero.
  EXPECT_EQ(duty.GetTypeEffectiveness("flood"), 1);
  EXPECT_EQ(duty.GetCategoryEffectiveness("water"), 1);
}

TEST(Statistics, People) {
  Statistics duty;
  duty.NotifyIncidentOccurrence(Crash(1));
  StatisticInfo info;
  // Powers of ten keep the counters apart in the sums. The hospital call adds its 10, the prison
  // call its 100, and the last call adds all three to what is there instead of replacing it: 1, 20
  // and 200.
  info.dead.value = 1, info.hospitalized.value = 10, info.imprisoned.value = 100;
  duty.AddIncidentHospitalizedInfo(Crash(1), info);
  duty.AddIncidentImprisonedInfo(Crash(1), info);
  duty.SetIncidentStatisticInfo(Crash(1), info);
  const StatisticInfo sum = duty.GetStatisticInfo();
  std::vector<int> values;
  for (const StatsInfo* counter : sum.Stats()) values.push_back(counter->value);
  EXPECT_THAT(values, testing::ElementsAre(0, 1, 20, 0, 200));
}

TEST(Statistics, DeathTakesThePlaceOfAnInjury) {
  using enum TeamMemberEventType;
  const auto one = std::make_shared<Medic>(), other = std::make_shared<Medic>();
  Statistics duty;
  duty.NotifyTeamMemberEvent(other, INJURED);
  // The second promotion and the second death are repeats and are not entered. The death removes
  // this member's injury, while the other medic's stays.
  for (const auto type : {NEW_LEVEL, INJURED, NEW_LEVEL, DEAD, DEAD}) duty.NotifyTeamMemberEvent(one, type);
  // FieldsAre takes an event apart by position, so a field added to it has to be added here too.
  const auto event = [](const auto& member, auto type) { return testing::FieldsAre(member, type); };
  EXPECT_THAT(duty.lastDutyMemberEvents,
              testing::ElementsAre(event(other, INJURED), event(one, NEW_LEVEL), event(one, DEAD)));
}

TEST(Statistics, Sums) {
  Statistics duty, sum;
  duty.SumBoughtUnits(ObjectType::ARMY, 2);
  duty.SumBoughtUnits(ObjectType::FIRE, 1);
  duty.SumBoughtUnits("ve_firetruck", 1);
  duty.bigFireOpinion = 5, duty.bigFireMaxOpinion = 20;
  duty.NotifyIncidentOccurrence(Crash(1));
  // NONE asks for all types: 2 + 1. The truck bought by its id is kept in a count of its own.
  EXPECT_EQ(duty.GetBoughtUnitsOfTypeCount(ObjectType::NONE), 3);
  sum.Add(duty);
  sum.Add(duty);
  // The army's two are left out; the one fire unit is added twice.
  EXPECT_EQ(sum.boughtUnits, 2) << "only the three services are carried";
  EXPECT_EQ(sum.GetBoughtUnitsCount("ve_firetruck"), 2);
  EXPECT_EQ(sum.GetBoughtUnitsCount("ve_polcar"), 0);
  EXPECT_EQ(sum.bigFireMaxOpinion, 20) << "replaced";
  EXPECT_EQ(sum.GetTypeOccurrences("crash"), 2);
}

TEST(Statistics, AwardIsCapped) {
  // The first two fit 7000 plus 3100 a point: 31,000 + 7000 and 186,000 + 7000. At two billion
  // points the product would overflow an int, so the cap has to apply to the points before they
  // are multiplied.
  for (const auto& [points, award] : {std::pair{10, 38'000}, {60, 193'000}, {-1, 0}, {2'000'000'000, 193'000}}) {
    Statistics duty;
    duty.CalculateFinancialAwards(points);
    EXPECT_EQ(duty.financialAwards, award) << points;
  }
}

}  // namespace
}  // namespace corvantis
