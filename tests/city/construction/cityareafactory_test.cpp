/*
 * Checks what building a city makes of raw map data: which roads, houses and districts are kept,
 * where stations and border roads are put, and how mods and saved places come in. A test fills the
 * plan with districts, streets and places, calls Build, then looks at the model or the log. The
 * plan outlives a build, so a test can add to it and build again to see the difference. Streets
 * consist of pieces a quarter of a unit long, on which the road counts below rest.
 */
#include <gmock/gmock.h>

#include <set>

#include "city/testtown.h"
#include "core/math/vectors.h"
#include "mods/incidentsoverrides.h"

namespace corvantis {
namespace {

using enum PoiType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class Construction : public TestTown {
 protected:
  // Compares addresses, which works because the model holds the plan's own route objects and not
  // copies.
  bool IsKept(const OsmRoute& road) const {
    return std::ranges::any_of(model->routes, [&](const auto& route) { return route.get() == &road; });
  }
  // How many each district has.
  std::vector<size_t> Counts(PoiType type) const {
    // In the order of the districts that were built, so one that is left out has no entry.
    std::vector<size_t> counts;
    for (const auto& district : model->city->districts) counts.push_back(district->poi->GetPoisOfType(type).size());
    return counts;
  }
};

TEST_F(Construction, ModsSayHowOftenIncidentsHappen) {
  using testing::FieldsAre;
  AddDistrict(0, 5).isoCode = "PL";
  AddDistrict(5, 10);
  AddStreet(1, 9);
  for (const auto& district : plan.districts->areas) district->popularities = {{"own", 1}};
  // No district is in DE, so its numbers are ignored in the first build. In the second the data
  // names DE and FR: DE takes the mod's numbers, FR keeps its own, and PL isn't added.
  IncidentsOverrides::countryPopularities = {{"PL", {{"theft", 2}}}, {"DE", {{"fire", 3}}}};
  IncidentsOverrides::districtsPopularities = {{2, {{"riot", 4}}}};

  EXPECT_THAT(Build().countryIncidents, ElementsAre(FieldsAre("PL", ElementsAre(FieldsAre("theft", 2)))));
  EXPECT_THAT(DistrictAt(0).Popularities(), ElementsAre(FieldsAre("own", 1)));
  EXPECT_THAT(DistrictAt(1).Popularities(), ElementsAre(FieldsAre("riot", 4)));
  EXPECT_THAT(DistrictAt(1).bounds->popularities, ElementsAre(FieldsAre("own", 1))) << "a save keeps these";
  plan.districts->countryIncidents = {{"DE", {{"own", 1}}}, {"FR", {{"own", 1}}}};
  EXPECT_THAT(Build().countryIncidents, ElementsAre(FieldsAre("DE", ElementsAre(FieldsAre("fire", 3))),
                                                    FieldsAre("FR", ElementsAre(FieldsAre("own", 1)))));
  // The overrides are static and would change the cities of later tests.
  IncidentsOverrides::countryPopularities.clear();
  IncidentsOverrides::districtsPopularities.clear();
}

TEST_F(Construction, KeepsTheRoadsThatCanBeReachedAndDriven) {
  AddDistrict(0, 10);
  AddStreet(1, 12);
  AddPlace("park", {3, -5.2f});
  // The cases come in pairs on either side of a limit: class 45 is kept inside the district and 46
  // isn't, and outside it is 34 and 35. Class 0 is kept at 3, beside the park, and dropped at 6,
  // where there is no place. The references to the roads must stay valid while more are added.
  const struct {
    const OsmRoute& road;
    bool kept, inDistrict;
  } cases[] = {
      {AddRoad({2, -5}, {2, -6}, 45), true, true},
      {AddRoad({2, -5}, {2, -4}, 46), false, false},
      {AddRoad({3, -5}, {3, -6}, 0), true, true},
      {AddRoad({6, -5}, {6, -6}, 0), false, false},
      {AddRoad({11, -5}, {11, -6}, 34), true, false},
      {AddRoad({11, -5}, {11, -4}, 35), false, false},
      {AddRoad({11, -4}, {9, -3}), false, false},            // beyond what isn't driven on outside
      {AddRoad({9.75f, -5}, {10.75f, -6}, 41), true, true},  // sets out inside, though its middle isn't
      {AddRoad({2, -5}, {2, 6}, 41), false, false},          // leads off the map
      {AddRoad({2, -8}, {3, -8}), false, false},
      {AddRoad({12, -5}, {10.5f, -8}), true, false},
      {AddRoad({10.5f, -8}, {8, -8}), true, false},  // inside, but joined only by way of the outside
  };
  Build();
  for (const auto& [road, kept, inDistrict] : cases) {
    EXPECT_EQ(IsKept(road), kept) << road.id;
    EXPECT_EQ(road.districtId.has_value(), inDistrict) << road.id;
  }
}

TEST_F(Construction, NothingHappensInHousesWhoseStreetNobodyGetsTo) {
  AddDistrict(0, 10);
  AddDistrict(10, 20);
  AddStreet(1, 19);
  // The three lanes differ in how they join the street at -5: this one starts on it, the second
  // touches nothing, and the third is reached by way of the neighbouring district.
  AddRoad({2, -5}, {2, -5.2f}, 41);
  AddRoad({5, -5.2f}, {6, -5.2f}, 41);
  AddRoad({8, -5.2f}, {9, -5.2f}, 41);
  AddRoad({9, -5.2f}, {18, -5}, 41);  // in the next district
  AddBuilding({2.1f, -5.1f}, "1 Garden Way");
  AddBuilding({5.1f, -5.1f}, "1 Island Way");
  AddBuilding({8.1f, -5.1f}, "1 Far Way");
  Build();
  EXPECT_THAT(Addresses(Store().GetPoisOfType(BUILDING)), ElementsAre("1 Garden Way"));
}

TEST_F(Construction, LeavesOutADistrictWithoutRoadsAndFailsWhenNoneIsLeft) {
  AddDistrict(0, 10);
  AddDistrict(10, 20);
  AddRoad({2, -5}, {3, -5}, 46);
  // Class 46 isn't kept, so the one road there is leaves the first district empty and the second
  // has none at all.
  EXPECT_THROW(Build(), std::runtime_error);
  AddStreet(11, 15);
  EXPECT_EQ(Build().districts.size(), 1u);
  // The index counts the districts that are left, so index 0 now has id 2.
  EXPECT_EQ(DistrictAt(0).Id(), 2);
  EXPECT_THAT(log.lines, Contains(HasSubstr("District without roads DistrictBounds.id=1")));
}

TEST_F(Construction, WithoutRealDistrictsOneGetsTheWholeMap) {
  AddDistrict(0, 2);
  AddStreet(1, 20);
  AddPlace("bank", {19, -5});
  // The bank at 19 is far outside the outline of 0 to 2, which no longer counts once the districts
  // are marked as fake.
  plan.districts->fake = true;
  Build();
  EXPECT_TRUE(Store().HasPoiOfType(BANK));

  plan.districts = nullptr;
  model.reset();
  EXPECT_EQ(Build().GetDistrictForPoint({35.9f, -35.9f})->DistrictName(), "default");
  EXPECT_TRUE(Store().HasPoiOfType(BANK));
  EXPECT_FALSE(model->city->GetNewWeather(5, true));
}

TEST_F(Construction, AStoppedBuildLeavesTheLevelAlone) {
  AddDistrict(0, 10);
  AddStreet(1, 9);
  SpawnedPois saved;
  CityAreaFactory factory = plan.Factory(saved);
  std::stop_source stop;
  // Asked to stop before it starts, so the test doesn't depend on timing. Build returns without
  // throwing, and it is Finish that refuses.
  stop.request_stop();
  factory.Build(stop.get_token());
  EXPECT_THROW(factory.Finish(saved), std::logic_error);
  EXPECT_TRUE(saved.pois.empty());
}

TEST_F(Construction, ACrescentHasItsCentreInside) {
  // Reversing the outline turns the sign of its area, which must not move the centre.
  for (const bool reversed : {false, true}) {
    std::vector<Vector2> outline{{0, 0}, {9, 0}, {9, -1}, {1, -1}, {1, -8}, {9, -8}, {9, -9}, {0, -9}};
    if (reversed) std::ranges::reverse(outline);
    const DistrictShape shape(AddDistrict(outline));
    // The two arms of 9 and the back of 7 put the centroid at (2 * 9 * 4.5 + 7 * 0.5) / 25 = 3.38,
    // in the hollow between 1 and 9.
    EXPECT_FALSE(shape.Contains(shape.Centroid()));
    EXPECT_TRUE(shape.Contains(ToVector2WithoutY(shape.CenterPoint())));
  }
}

TEST_F(Construction, EachStationGetsAWayWithAJunctionOfItsOwn) {
  AddDistrict(0, 10);
  AddStreet(1, 2);  // junctions 1 to 5, the last one only as a target
  AddPlace("police", {1.45f, -5.1f});
  Build();
  ASSERT_EQ(model->routes.size(), 4 + 3u);
  // New ids must go on from 6. Counting sources alone would give 5 again, which is already the
  // street's last junction.
  for (const int i : {0, 1, 2}) EXPECT_EQ(model->routes[4 + i]->source, 6 + i);
  const OsmRoute& way = *model->routes[4];
  // The station at 1.45 is closest to the junction at 1.5, the third after 1 and 1.25.
  EXPECT_EQ(way.target, 3);
  EXPECT_EQ(way.roadClass, -1);
  EXPECT_EQ(way.districtId, 1);
}

TEST_F(Construction, BorderRoadsHaveIdsOfTheirOwnAlsoFarSouth) {
  // Makes the map reach down to the street at -400.
  plan.h = 100;
  AddDistrict({{0, -390}, {10, -390}, {10, -401}, {0, -401}});
  AddStreet(0.75f, 4, -400);
  // The set sorts the names, so the order of the spawn points doesn't matter.
  std::set<std::string> names;
  for (const MapObject& road : Build().spawnPoints->GetPoisOfType(BORDER_ROAD)) names.insert(road->GetName());
  EXPECT_THAT(names, ElementsAre("border_road_400000000", "border_road_400000002", "border_road_400000003",
                                 "border_road_400000004"));
}

TEST_F(Construction, WhereNoRoadReachesTheEdgeTheOutermostMainRoadsStandIn) {
  AddDistrict(0, 10);
  AddStreet(2, 8);
  AddRoad({8, -5}, {9, -5}, 41);
  const CityArea& city = Build();
  EXPECT_TRUE(IsAt(city.GetFarthestSpawnpointOfType(BORDER_ROAD, {}).position, {8, -5}));
  EXPECT_TRUE(IsAt(city.GetFarthestSpawnpointOfType(BORDER_ROAD, {1000, 0, 0}).position, {2, -5}));
}

TEST_F(Construction, AnEdgeThatRoadsReachNeedsNoStandIn) {
  AddDistrict(0, 10);
  AddStreet(0, 8);
  const CityArea& city = Build();
  // The argument is a direction: as a position, x = 1 would be nearer to the western road than to
  // the one at 8. No road reaches the eastern edge, so there the street's end stands in.
  EXPECT_LT(city.GetBorderRoad({-1, 0, 0}).position.x, 0.5f);
  EXPECT_TRUE(IsAt(city.GetBorderRoad({1, 0, 0}).position, {8, -5}));
}

TEST_F(Construction, EachRoadNetworkGetsOneOfEveryKind) {
  AddDistrict(0, 3);
  AddDistrict(3, 10);  // joined to the first, with more roads
  AddDistrict(10, 20);
  AddStreet(1, 9);
  AddStreet(12, 14);
  AddPlace("hospital", {2, -5});
  Build();
  // The first two districts form one network, which already has a hospital, so just the third gets
  // a new one. The kinds that are missing go to the second district, which has more roads than the
  // first.
  EXPECT_THAT(Counts(HOSPITAL), ElementsAre(1, 0, 1));
  for (const PoiType type : {POLICE_STATION, FIRE_STATION, SCHOOL}) EXPECT_THAT(Counts(type), ElementsAre(0, 1, 1));
  EXPECT_THAT(log.lines, Contains("Floodfill root district D2 does not have poi of type: SCHOOL. Spawning..."));
  EXPECT_THAT(model->spawnedPois.dontSpawnAt, ElementsAre(1, 2, 3));
}

TEST_F(Construction, ABigDistrictWithEnoughRoadsGetsItsOwnStations) {
  AddDistrict(0, 2);
  // At four pieces to a unit, 25 units make 100 roads and 25.25 make 101. The last district has
  // 151 but 50 square kilometres, so it fails on its size where the second fails on its roads.
  AddDistrict(2, 27).sqrKm = 60;       // 100 roads
  AddDistrict(27, 52.25f).sqrKm = 60;  // 101
  AddDistrict(52.25f, 90).sqrKm = 50;
  AddStreet(1, 90);
  AddPlace("hospital", {1.5f, -5});
  Build();
  EXPECT_THAT(Counts(HOSPITAL), ElementsAre(1, 0, 1, 0));
}

TEST_F(Construction, CareerPointsBringStationsToNewDistrictsOnly) {
  DistrictBounds& first = AddDistrict(0, 40);
  first.SetCareerPoints(11);
  AddStreet(1, 80);
  AddPlace("hospital", {2, -5});
  Build();
  EXPECT_THAT(Counts(HOSPITAL), ElementsAre(2));

  // The district has been built before, so the further point brings it nothing. One that joins
  // later does get its stations.
  first.SetCareerPoints(12);
  Build();
  EXPECT_THAT(Counts(HOSPITAL), ElementsAre(2));

  AddDistrict(40, 80).SetCareerPoints(4);
  Build();
  EXPECT_THAT(Counts(HOSPITAL), ElementsAre(2, 2));
}

TEST_F(Construction, PassesOverSavedPlacesThatMakeNoSense) {
  AddDistrict(0, 10);
  AddStreet(1, 9);
  AddPlace("hospital", {2, -5});
  const auto place = plan.data->poi.back();
  SpawnedPois saved;
  // One entry has no place, one has a type outside the enum and one names a district that doesn't
  // exist. What remains is the hospital of the data and the two stations the build adds.
  saved.pois = {{1, nullptr, HOSPITAL}, {1, place, static_cast<PoiType>(99)}, {7, place, HOSPITAL}};
  saved.facilitiesPois = saved.pois;
  EXPECT_EQ(CityModel(plan, saved).city->Stations().size(), 3u);
}

}  // namespace
}  // namespace corvantis
