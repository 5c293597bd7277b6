// The cities that the game ships with.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <numeric>
#include <set>

#include "core/geo/careerpoints.h"
#include "map/data/minigriddata.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "map/roads/routesets.h"
#include "support/builtincity.h"

using namespace corvantis;

namespace {

// The share of the roads that the biggest connected network holds.
double ConnectedShare(const CityData& data) {
  // Works on its own copy of the road list, so the filter below leaves the city's data as it was.
  OsmRoutes streets = data.highways;
  // Roads with a class of zero or less, such as -1 or -50, drop out of both the count of connected
  // roads and the total.
  std::erase_if(streets, [](const auto& road) { return road->roadClass <= 0; });
  // The cast must come before the division. As whole numbers, 95 connected roads of 100 would give
  // 0 and not 0.95.
  return static_cast<double>(Navigation::FindMaxConnectedSubgraph(streets).connected.size()) / streets.size();
}

}  // namespace

class Cities : public testing::TestWithParam<const char*> {};
// Runs each TEST_P of Cities once per name. The names become part of the test names, where gtest
// takes letters, digits and underscores, so a new city can't have a space or hyphen here.
INSTANTIATE_TEST_SUITE_P(Builtin, Cities,
                         testing::Values("neubrandenburg", "liechtenstein", "oswego", "aachen", "vancouver", "newport",
                                         "malta", "pikesville"),
                         [](const auto& city) { return std::string(city.param); });

TEST_P(Cities, CanBePlayed) {
  const BuiltinCity city(GetParam());
  const CityData& data = *city.data;
  EXPECT_GE(data.highways.size(), 300u);
  EXPECT_GT(ConnectedShare(data), 0.9);
  // Stops the test if there is no grid, as the checks below look into it.
  ASSERT_TRUE(data.minigridData);
  // Needs rows with at least one cell, since std::ranges::max has no result for an empty range.
  const auto holdsSome = [](const auto& row) { return std::ranges::max(row) > 0; };
  EXPECT_TRUE(std::ranges::any_of(data.minigridData->fireFuel, holdsSome));
  EXPECT_TRUE(std::ranges::any_of(data.minigridData->hasWater, holdsSome));
  for (const std::string type : {"school", "police", "fire_station", "hospital", "park"}) {
    if ((type == "hospital" || type == "police") && city.districts->name == "Pikesville")
      continue;  // the game adds them
    EXPECT_TRUE(std::any_of(data.poi.begin(), data.poi.end(), [&](auto& poi) { return poi->type == type; })) << type;
  }

  std::set<int64_t> ids, staged;
  for (const auto& district : city.districts->areas) {
    // The insert reports false for an id that is already there, so two districts with one id fail.
    EXPECT_TRUE(ids.insert(district->id).second);
    EXPECT_GE(district->roads, 80) << district->name;
    EXPECT_GT(district->population, 0) << district->name;
  }
  // A set takes an id once, so a district listed in two stages isn't counted twice below.
  for (const auto& stage : city.districts->stagesDistricts) staged.insert(stage.list.begin(), stage.list.end());
  // Both sets are sorted, as std::ranges::includes requires. A staged id that belongs to no
  // district fails here.
  EXPECT_TRUE(std::ranges::includes(ids, staged));
  // A city of 8 districts must stage all 8, one of 20 just 12.
  EXPECT_EQ(staged.size(), std::min<size_t>(ids.size(), 12)) << "a campaign leaves the rest of a large city aside";
  EXPECT_EQ(city.districts->stagesDistricts.size(), 4u);
}

// Corners where a border ends are shared by the districts on both sides.
TEST_P(Cities, HaveDistrictsThatTouch) {
  const auto districts = BuiltinCity(GetParam()).districts;
  // Places are compared exactly as floats. Corners that differ in the last bit count as two
  // places.
  std::map<std::pair<float, float>, int> corners;
  for (const auto& district : districts->areas)
    for (const auto& piece : district->bounds)
      for (size_t i = 0; i < piece->x.size(); ++i) ++corners[{piece->x[i], piece->y[i]}];
  // Needs the finished counts from the loop above, or corners of later districts would not show up
  // as shared.
  for (const auto& district : districts->areas) {
    size_t shared = 0;
    for (const auto& piece : district->bounds)
      for (size_t i = 0; i < piece->x.size(); ++i) shared += corners[{piece->x[i], piece->y[i]}] > 1;
    EXPECT_GE(shared, 2u) << district->name;
  }
}

TEST(Vancouver, IsLargeEnoughForACareer) {
  EXPECT_GE(CareerPoints::CalculateCost(BuiltinCity("vancouver").districts->areas), 50);
}

TEST(Neubrandenburg, HasDistrictsOfAllSizes) {
  const auto districts = BuiltinCity("neubrandenburg").districts;
  EXPECT_EQ(districts->areas.size(), 12u);
  EXPECT_GE(std::count_if(districts->areas.begin(), districts->areas.end(), [](auto& d) { return d->roads > 500; }), 4);
  // A district without a population adds 0 to the sum.
  const int population = std::accumulate(districts->areas.begin(), districts->areas.end(), 0,
                                         [](int sum, auto& d) { return sum + d->population.value_or(0); });
  EXPECT_NEAR(population, 63'400, 100);
}

// Calls in that country go to 911.
TEST(Oswego, LiesInTheUnitedStates) {
  const BuiltinCity city("oswego");
  for (const auto& district : city.districts->areas) EXPECT_EQ(district->isoCode, "US");
}
