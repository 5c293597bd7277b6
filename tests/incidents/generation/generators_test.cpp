/*
 * Checks how incidents are drawn and how long the pauses between them are. The fixture plans a
 * town of two districts and silences the shipped types, so a test decides what can be drawn. Types
 * and district data are set before Generator is called, since it builds the town and the generator
 * from what stands then. The pace tests need no town: they change a running level and sample
 * intervals, or ask whether a new incident may come.
 */
#include <gmock/gmock.h>

#include "calendar/timecontroller.h"
#include "city/location.h"
#include "city/testtown.h"
#include "config/incidentsconfig.h"
#include "content/incidents/incidenttypes.h"
#include "incidents/generation/incidentpace.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/generation/simpleincidentsgenerator.h"
#include "incidents/live/incidentscene.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"
#include "support/writtenincident.h"

namespace corvantis {
namespace {

// The second district has three times the roads, and the only bank.
struct IncidentGenerators : TestTown {
  IncidentGenerators() {
    // With every shipped popularity at 0, a draw can yield nothing but the types a test adds.
    for (const auto& shipped : types.GetIncidentTypes()) shipped->popularity = 0;
    AddDistrict(0, 10).roads = 100;
    AddDistrict(10, 20).roads = 300;
    AddStreet(1, 19);
    AddPlace("bank", {15, -5});
  }
  void AddType(const std::string& id, const std::string& popularity, const std::string& scene = "<scene/>") {
    types.Add(WrittenType("<incident id='" + id + "' properties='stage = 1; popularity = " + popularity + "'>" + scene +
                          "</incident>"));
  }
  PerDistrictIncidentGenerator& Generator(DistrictTypeListData districtTypes = {}) {
    // An existing town is used again, but the generator is replaced on each call, so a reference
    // from an earlier call must not be kept.
    return generator.emplace(model ? *model->city : Build(), types, conditions, districtTypes);
  }
  static int64_t DistrictOf(const IncidentInstance& incident) {
    return incident.scenes[0]->location->district.lock()->Id();
  }

  RunningLevel game;
  IncidentTypes types;
  DutyConditions conditions;
  // Declared last and so destroyed first, before the types and conditions it was built with.
  std::optional<PerDistrictIncidentGenerator> generator;
};

TEST_F(IncidentGenerators, DistrictsAreDrawnByTheirRoadsAndTypesHardlyRepeat) {
  AddType("a", "1"), AddType("b", "1");
  Generator();
  int inSecond = 0, repeats = 0;
  std::string last;
  for (int i = 0; i < 400; ++i) {
    const auto incident = generator->NewRandomIncident();
    // The second district has 300 of 400 roads, so about 400 * 3/4 = 300 draws should fall there.
    inSecond += DistrictOf(*incident) == 2;
    // The exchange hands back the previous id while storing the new one. Independent draws from
    // two equally popular types would repeat about 200 times, far above the limit of 6.
    repeats += std::exchange(last, incident->type->id) == incident->type->id;
  }
  EXPECT_NEAR(inSecond, 300, 40);
  EXPECT_LT(repeats, 6);
}

TEST_F(IncidentGenerators, ATypeComesOnlyWhereItsPlacesAre) {
  AddType("robbery", "1", "<scene poi='BANK'/>");
  // The town gets a bank but no airport, and one scene without a place is enough to rule out the
  // whole incident.
  AddType("crash", "1", "<scene poi='BANK'/><scene poi='AIRPORT'/>");
  EXPECT_FALSE(Generator().CanSpawnIncident("crash"));
  EXPECT_FALSE(generator->NewIncidentByID("crash"));
  for (int i = 0; i < 10; ++i) {
    EXPECT_EQ(DistrictOf(*generator->NewRandomIncident()), 2);
    EXPECT_EQ(DistrictOf(*generator->NewIncidentByID("robbery")), 2);
  }
}

TEST_F(IncidentGenerators, WhereNothingCanHappenTheDrawEnds) {
  EXPECT_FALSE(Generator().NewRandomIncident());
  EXPECT_FALSE(SimpleIncidentsGenerator(types).NewRandomIncident());
  // The place is named in a script instead of a poi attribute. The type is ruled out after the
  // failed draw, and UpdatePopularity lets it be tried again.
  AddType("nowhere", "1", "<scene properties='location = AtPOI(airport)'/>");
  EXPECT_FALSE(Generator().NewRandomIncident());
  EXPECT_FALSE(generator->CanSpawnIncident("nowhere"));
  generator->UpdatePopularity();
  EXPECT_TRUE(generator->CanSpawnIncident("nowhere"));
}

TEST_F(IncidentGenerators, ACityWithoutCountedRoadsStillHasIncidents) {
  // With all roads at 0 the districts have no weights to draw by, yet a draw must still find one.
  for (const auto& district : plan.districts->areas) district->roads = 0;
  AddType("a", "1");
  EXPECT_TRUE(Generator().NewRandomIncident());
}

TEST_F(IncidentGenerators, TheDistrictHoldsOverTheCountryAndThatOverTheDistrictType) {
  for (const char* id : {"a", "b", "c"}) AddType(id, "2");
  DistrictBounds& park = *plan.districts->areas[0];
  // The entry for a has no number, so it is logged and the district type applies: 2 * 1.5 = 3. For
  // b the country's 5 replaces the popularity, and for c the district's 7 wins over the country's
  // 5. The other district keeps the plain 2.
  park.percPark = 100, park.isoCode = "LI", park.popularities = {{"c", 7}, {"a"}};
  plan.districts->countryIncidents = {{"LI", {{"b", 5}, {"c", 5}, {"typo", 5}}}};
  const LogRecord log;
  Generator({{{"a", 1.5f}, {"b", 1.5f}, {"c", 1.5f}}});
  for (const auto& [id, expected] : {std::pair("a", 3), {"b", 5}, {"c", 7}}) {
    EXPECT_EQ(generator->districtIncidentData[0].Find(id)->recalculatedPopularity, expected) << id;
    EXPECT_EQ(generator->districtIncidentData[1].Find(id)->recalculatedPopularity, 2) << id;
  }
  EXPECT_THAT(log.lines, testing::IsSupersetOf({"A popularity is for an unknown incident: typo",
                                                "The list of popularities has no number for a"}));
}

TEST(IncidentPace, IntervalsFollowCareerPointsAndDifficulty) {
  RunningLevel game;
  const struct {
    Dificulty difficulty;
    int points;
    double min, max;
  } cases[] = {{Dificulty::NORMAL, 0, 130.91, 305.45},
               {Dificulty::EASY, 0, 261.82, 610.91},
               {Dificulty::NORMAL, 28, 60.3, 140.7},
               {Dificulty::NORMAL, 100, 19.97, 46.59}};
  IncidentPace pace(game.Level());
  for (const auto& [difficulty, points, min, max] : cases) {
    game.Level().dificulty = difficulty;
    // A set keeps the times sorted, so its ends are the shortest and longest. It counts distinct
    // values, so the loop relies on the intervals varying.
    std::set<double> times;
    while (times.size() < 2000) times.insert(pace.CalculateTimeToNextIncident(points));
    EXPECT_NEAR(*times.begin(), min, min / 100);
    EXPECT_NEAR(*times.rbegin(), max, max / 100);
  }
}

TEST(IncidentPace, EarnedPointsCountWithACampaignsFirstDistrictsIfAsked) {
  RunningLevel game;
  LevelData& level = game.Level();
  level.dificulty = Dificulty::NORMAL;
  level.careerPoints = 8;
  level.campaignData.isCampaignPlay = true;
  level.neighboursData = BuiltinCities::ReadDistricts("oswego");
  const auto& areas = level.neighboursData->areas;
  areas[0]->SetCareerPoints(20), areas[1]->SetCareerPoints(500);
  // The first stage holds the district with 20 points, which with the level's own 8 makes 28. The
  // 500 belong to the second stage and must not count.
  level.neighboursData->stagesDistricts = {{{areas[0]->id}}, {{areas[1]->id}}};
  IncidentPace pace(level);
  const auto longest = [&] {
    double time = 0;
    for (int i = 0; i < 2000; ++i) time = std::max(time, pace.CalculateTimeToNextIncident(100));
    return time;
  };
  EXPECT_NEAR(longest(), 46.59, 0.5);
  // From here on the 100 passed in no longer decides the interval.
  Config::instance().devConfig.incidents->calculateAmountOfIncidentByEarnedCP = true;
  EXPECT_NEAR(longest(), 140.7, 1.5) << "as for 28 points";
}

TEST(IncidentPace, TooManyScenesHoldBackWhatIsDue) {
  RunningLevel game;
  IncidentPace pace(game.Level());
  // Long overdue, so a refusal below comes from the number of scenes.
  pace.timeToNextIncident = -500;
  EXPECT_FALSE(pace.CheckForNewIncident({.scenes = 5, .units = 3}, 0));
  game.Level().dificulty = Dificulty::EXPERT;
  EXPECT_FALSE(pace.CheckForNewIncident({.scenes = 4, .units = 3}, 0));
  game.Level().dificulty = Dificulty::HARD;
  EXPECT_TRUE(pace.CheckForNewIncident({.scenes = 4, .units = 3}, 0));
  // The incident allowed just before has used up what was due, so even an empty map gets none.
  EXPECT_FALSE(pace.CheckForNewIncident({.scenes = 0, .units = 3}, 0));
}

}  // namespace
}  // namespace corvantis
