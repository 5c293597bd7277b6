/*
 * Builds the cities that come with the game and compares the results with answers worked out in a
 * plainer way. Nearest places are checked against a scan of the whole list, and stations are
 * turned into sorted lines of text that can be compared between two builds. The later tests send
 * the spawned places through saving and loading, to show that a city looks the same afterwards,
 * with stations bought and sold in between.
 */
#include <gmock/gmock.h>

#include "city/district.h"
#include "city/poi/areapoi.h"
#include "city/spawnpoints.h"
#include "core/math/vectors.h"
#include "core/serialization/serializer.h"
#include "map/data/osmpoi.h"
#include "support/citymodel.h"

namespace corvantis {
namespace {

using enum PoiType;
using engine::Vector3;

// Goes through the whole list and returns null if nothing fits. The strict comparison keeps the
// first of several equally near objects, so list order settles ties, and the store has to settle
// them alike. Squared lengths give the same order as lengths.
MapObject Scan(const MapObjects& objects, Vector3 point, bool withAddress = false) {
  MapObject best;
  for (const MapObject& object : objects) {
    if (withAddress && object->GetAddress().empty()) continue;
    if (!best || (object->GetPoint() - point).SquaredLength() < (best->GetPoint() - point).SquaredLength())
      best = object;
  }
  return best;
}

void ExpectAnswersOfAScan(CityModel& model, const POI& store, Vector3 point) {
  for (const PoiType type : {POLICE_STATION, HOSPITAL, FIRE_STATION, BUILDING, BORDER_ROAD}) {
    // An empty list gives a null here and must give no answer from the store either.
    const MapObject expected = Scan(store.GetPoisOfType(type), point);
    const auto found = model.Find(
        [&](auto result) { return store.GetClosestPoiOfType(type, point, result, SearchType::ONLY_BY_DISTANCE); });
    EXPECT_EQ(found, expected ? std::optional(expected->GetPoint()) : std::nullopt) << engine::NameOf(type);
  }
  // Several roads end at each junction, so that ties are the rule here.
  EXPECT_EQ(store.GetClosestRoad(point), Scan(store.GetPoisOfType(ROAD), point));
  // Houses go first however far away they are; roads are asked when no house has an address, and
  // an empty text is left if neither has one.
  MapObject addressed = Scan(store.GetPoisOfType(BUILDING), point, true);
  if (!addressed) addressed = Scan(store.GetPoisOfType(ROAD), point, true);
  EXPECT_EQ(store.GetNearestAddress(point), addressed ? addressed->GetAddress() : "");
}

// What is marked and what the stores hold, by district.
std::vector<std::string> StationsOf(const CityArea& city, const CityPlan& plan) {
  std::vector<std::string> lines;
  const auto describe = [&](const IObjectOnMap& station) {
    // Positions are turned back from world units into the map's own coordinates and written with
    // six decimals.
    const engine::Vector2 meters = plan.mapper.ToWorldSpace(station.GetPoint());
    return station.GetName() + " " + std::to_string(meters.x) + " " + std::to_string(meters.y);
  };
  // Stations are listed from the city and again from the store of each district, so one that is
  // missing on either side changes the text.
  for (const Station& station : city.Stations())
    lines.push_back(describe(*station.poi) + (station.origin == Station::Origin::BOUGHT ? " bought" : " marked"));
  for (const auto& district : city.districts)
    for (const MapObject& station : district->poi->GetUnitsStations())
      lines.push_back(describe(*station) + " in " + district->DistrictName());
  // The order of the lists drops out of the comparison, while a station that is held twice still
  // shows as two equal lines.
  std::ranges::sort(lines);
  return lines;
}

// Writes the places to text and reads them back as new objects, so nothing is shared with the
// model they came from.
SpawnedPois SavedAndLoaded(const SpawnedPois& pois) {
  return *Serializer::ParseObjectGraph<SpawnedPois>(Serializer::SaveObjectGraphToString(pois));
}

class RealCity : public testing::TestWithParam<const char*> {
 protected:
  // Loaded anew for each test, which may therefore change the plan.
  CityPlan plan = CityPlan::Shipped(GetParam());
};
// The first argument is left empty, so the test names get no prefix. Each test runs once per city.
INSTANTIATE_TEST_SUITE_P(, RealCity, testing::Values("neubrandenburg", "liechtenstein", "oswego"));

TEST_P(RealCity, HasAllItsDistrictsAndAllItsRealStations) {
  const CityModel model(plan);
  EXPECT_EQ(model.city->districts.size(), plan.districts->areas.size());
  // The centre of a district has to lead back to that same district.
  for (const auto& district : model.city->districts)
    EXPECT_EQ(model.city->GetDistrictForPoint(ToVector2WithoutY(district->shape.CenterPoint())), district);
  const std::vector<Station> marked = model.city->Stations();
  // Each place is counted under each kind of station. The comparison of types gives 1 or 0, so a
  // place must occur exactly once under its own kind and not at all under the others.
  for (const auto& poi : plan.data->poi)
    for (const PoiType type : STATION_TYPES)
      EXPECT_EQ(std::ranges::count(marked, Station{poi, type}), poi->type == PoiTypeToName(type)) << poi->name;
  EXPECT_TRUE(model.city->spawnPoints->HasPoiOfType(BORDER_ROAD));
}

TEST_P(RealCity, TheClosestPlaceIsThatOfAPlainScan) {
  // The seed is fixed, so a failure comes back at the same point.
  engine::SeededRandom random(7);
  CityModel model(plan);
  for (int i = 0; i < 100; ++i) {
    const Vector3 point = plan.RandomPoint(random);
    // Each point is put to all districts, so most stores are also asked about points far outside
    // their own area.
    for (const auto& district : model.city->districts) ExpectAnswersOfAScan(model, *district->poi, point);
    ExpectAnswersOfAScan(model, *model.city->spawnPoints, point);
  }
  // All stations in one store.
  plan.districts = nullptr;
  // Without districts in the plan, the first entry holds the whole town. The places spawned for
  // the first model are handed on to this one.
  CityModel whole(plan, model.spawnedPois);
  for (int i = 0; i < 100; ++i) ExpectAnswersOfAScan(whole, *whole.city->districts[0]->poi, plan.RandomPoint(random));
}

TEST_P(RealCity, FromAnywhereAStationOfEachKindIsFound) {
  engine::SeededRandom random(8);
  CityModel model(plan);
  for (const PoiType type : STATION_TYPES)
    for (int i = 0; i < 20; ++i) {
      const auto found = model.Closest(type, plan.RandomPoint(random));
      // Has to be fatal, because the next line reads the value.
      ASSERT_TRUE(found);
      // The answer has to lie on a station of that kind, up to 0.002 units for rounding.
      EXPECT_LT(Distance(Scan(model.city->GetPoisOfType(type), *found)->GetPoint(), *found), 0.002f);
    }
}

TEST_P(RealCity, BuildsAlikeEveryTimeAndAfterLoading) {
  // The second plan is read from the files again, so a change that building made to the first
  // can't hide a difference.
  const CityModel first(plan), again(CityPlan::Shipped(GetParam()));
  const auto stations = StationsOf(*first.city, plan);
  EXPECT_EQ(StationsOf(*again.city, plan), stations);

  const CityModel loaded(CityPlan::Shipped(GetParam()), SavedAndLoaded(first.spawnedPois));
  EXPECT_EQ(StationsOf(*loaded.city, plan), stations);
  // Building from saved places must neither add to them nor drop any, or each save would differ
  // from the one before.
  EXPECT_EQ(Serializer::SaveObjectGraphToString(loaded.spawnedPois),
            Serializer::SaveObjectGraphToString(first.spawnedPois));
  EXPECT_EQ(loaded.routes.size(), first.routes.size());
}

TEST_P(RealCity, BoughtStationsStayAndSoldOnesDontReturn) {
  CityModel first(plan);
  // The yardstick for the end of the test, when everything bought has been sold.
  const auto atFirst = StationsOf(*first.city, plan);
  // The first one so close to a hospital that it takes its place.
  const Vector3 hospital = first.city->GetPoisOfType(HOSPITAL).front()->GetPoint();
  const auto district = first.city->GetDistrictForPoint(ToVector2WithoutY(hospital));
  // Only 0.03 units from the hospital.
  first.city->AddBoughtStation(*district, hospital + Vector3{0.03f, 0, 0}, HOSPITAL, first.spawnedPois);
  first.city->AddBoughtStation(*district, district->shape.CenterPoint(), FIRE_STATION, first.spawnedPois);

  CityModel second(plan, SavedAndLoaded(first.spawnedPois));
  EXPECT_EQ(StationsOf(*second.city, plan), StationsOf(*first.city, plan));
  // Makes sure that the purchases changed something; otherwise the comparison above would hold
  // even if buying did nothing.
  EXPECT_NE(StationsOf(*second.city, plan), atFirst);

  for (const Station& station : second.city->Stations())
    if (station.origin == Station::Origin::BOUGHT) second.city->RemoveBoughtStation(station, second.spawnedPois);
  // The hospital that had given way must be back too, as its line is part of the first state.
  EXPECT_EQ(StationsOf(*second.city, plan), atFirst);
  // The saved places may not keep a trace of the sale either, which shows once a city is built
  // from them.
  EXPECT_EQ(StationsOf(*CityModel(plan, SavedAndLoaded(second.spawnedPois)).city, plan), atFirst);
}

}  // namespace
}  // namespace corvantis
