/*
 * Checks what a built city answers about places: which district a point or road belongs to, where
 * the closest place or station is, and what buying and selling stations changes. The Town fixture
 * lays out the districts and the street; a test may add buildings and places, then calls Build,
 * and after that asks the city or the model. Districts are given by id, counted from 1, in the
 * answers, but by index from 0 in DistrictAt and Store.
 */
#include <gmock/gmock.h>

#include "city/location.h"
#include "city/testtown.h"
#include "incidents/locations/incidentlocation.h"
#include "ui/state/scenemerging.h"

namespace corvantis {
namespace {

using enum PoiType;
using testing::ElementsAre;

// Three districts in a row, and a street through them that leaves the map in the east.
class Town : public TestTown, public engine::Subscriber {
 protected:
  Town() {
    // The first two districts overlap between 4 and 5, which lets the tests tell which of them
    // wins there.
    AddDistrict(0, 5);
    AddDistrict(4, 10);
    AddDistrict(10, 20);
    AddStreet(1, 32);
  }
};

TEST_F(Town, TheFirstDistrictThatFitsAnswers) {
  const CityArea& city = Build();
  EXPECT_EQ(city.GetDistrictForPoint({4.5f, -5})->Id(), 1);
  EXPECT_FALSE(city.GetDistrictForPoint({25, -5}));
  EXPECT_EQ(city.GetAreaByName("D2")->Id(), 2);
  EXPECT_FALSE(city.GetAreaByName("d2"));
  EXPECT_EQ(city.GetDistrictForRoad(city.GetClosestRoad({15, 0, -1}).get())->Id(), 3);
  // The street does run past 25, but no district reaches that far.
  EXPECT_FALSE(city.GetClosestRoad({25, 0, -5}));
  EXPECT_FALSE(city.GetDistrictForRoad(nullptr));
  // The districts' middles, 2.5, 7 and 15, are weighted by their widths 5, 6 and 10, which gives
  // about 9.74.
  EXPECT_NEAR(city.MapCenterPoint().x, (5 * 2.5 + 6 * 7 + 10 * 15) / 21, 0.001);
}

TEST_F(Town, WhatHappensOutsideHasItsAddressFromTheNearestDistrict) {
  AddBuilding({1, -5}, "West Street 1");
  AddBuilding({15, -5}, "East Street 1");
  const CityArea& city = Build();
  EXPECT_EQ(IncidentLocation::At(city, {25, 0, -5})->address, "East Street 1");
  // In x the point is 3.4 from the second's middle at 7 and 4.6 from the third's at 15, but it
  // lies 0.4 beyond the second and within the third's 10 to 20.
  EXPECT_EQ(city.GetNearestDistrict({10.4f, 0, -12})->Id(), 3) << "though the middle of the second is nearer";
  EXPECT_EQ(city.GetNearestDistrict({4.5f, 0, -5})->Id(), 1);
}

TEST_F(Town, TheClosestPlaceIsThatOfTheOwnDistrictOrElseOfTheNearestThatHasOne) {
  AddPlace("bank", {1.5f, -5});
  AddPlace("bank", {5.5f, -5});
  AddPlace("park", {1.5f, -5});
  AddPlace("park", {19, -5});
  Build();
  EXPECT_TRUE(IsAt(model->Closest(BANK, {3, 0, -5}), {1.5f, -5}));
  // The bank at 5.5 is just 0.6 away and the one at 1.5 is 3.4 away, but 4.9 counts as the first
  // district.
  EXPECT_TRUE(IsAt(model->Closest(BANK, {4.9f, 0, -5}), {1.5f, -5})) << "in its own district";
  // The third district is nearest to 30 but has no bank, so the search goes on to the second.
  EXPECT_TRUE(IsAt(model->Closest(BANK, {30, 0, -5}), {5.5f, -5}));
  EXPECT_TRUE(IsAt(model->Closest(PARK, {11, 0, -5}), {19, -5}));
  EXPECT_FALSE(model->Closest(AIRPORT, {3, 0, -5}));
}

TEST_F(Town, RandomPlacesComeFromDistrictsThatHaveThem) {
  AddPlace("bank", {2, -5}, "near");
  AddPlace("bank", {15, -5}, "far");
  AddPlace("park", {7, -5});
  CityArea& city = Build();
  EXPECT_THAT(Addresses(city.GetPoisOfType(BANK)), ElementsAre("near", "far"));
  // The banks are 1 and 14 away. The distance is one to aim for, neither a least nor a most: with
  // 7 as a least the far bank would do, and as a most the near one.
  EXPECT_EQ(city.GetPoiOfTypeWithDistanceFromPosition(BANK, {1, 0, -5}, 14)->district.lock()->Id(), 3);
  EXPECT_FALSE(city.GetPoiOfTypeWithDistanceFromPosition(BANK, {1, 0, -5}, 7));
  EXPECT_FALSE(city.GetNextStation(AIRPORT));
  EXPECT_FALSE(city.GetPoiOfType(AIRPORT));
  EXPECT_EQ(log.lines.back(), "No POI of type in CityArea: AIRPORT");

  EXPECT_FALSE(city.DeletePoi(PARK, {2, 0, -5}));
  // The spot needn't be exact: 9, -1 finds the park at 7, -5 in the same district, while 2, -5 in
  // the first district found none.
  const MapObject park = city.DeletePoi(PARK, {9, 0, -1});
  // Once the park is deleted the answer is an object marked unknown, unlike the empty one for
  // AIRPORT above.
  EXPECT_TRUE(city.GetPoiOfType(PARK)->unknown);
  city.AddPoi(park, PARK);
  EXPECT_TRUE(IsAt(city.GetPoiOfType(PARK)->position, {7, -5}));
}

TEST_F(Town, HelpComesFromAStationOutsideUnlessTheEdgeIsThreeTimesNearer) {
  AddPlace("hospital", {21, -5});
  const CityArea& city = Build();
  const auto spawn = [&](PoiType type, float x) {
    return model->Find([&](auto result) { return city.GetClosestSpawnPointOfType(type, {x, 0, -5}, result); });
  };
  const Vector2 edge{31.75f, -5};
  // The hospital is 8 away and the edge 2.75, and 3 * 2.75 = 8.25 is still more than 8. From 29.1
  // it is 8.1 against 3 * 2.65 = 7.95, so the edge wins.
  EXPECT_TRUE(IsAt(spawn(HOSPITAL, 29), {21, -5}));
  EXPECT_TRUE(IsAt(spawn(HOSPITAL, 29.1f), edge));
  EXPECT_TRUE(IsAt(spawn(FIRE_STATION, 21), edge));
  EXPECT_TRUE(IsAt(spawn(BORDER_ROAD, 21), edge));
  EXPECT_TRUE(city.GetFarthestSpawnpointOfType(POLICE_STATION, {}).unknown);
}

TEST_F(Town, OnlyStationsAreBoughtAndOnlyBoughtOnesSold) {
  CityArea& city = Build();
  SpawnedPois& saved = model->spawnedPois;
  std::vector<std::string> heard;
  city.StationAdded.Add(this, [&](const Station& station) { heard.push_back("+" + station.poi->type); });
  city.StationRemoved.Add(this, [&](const Station& station) { heard.push_back("-" + station.poi->type); });
  EXPECT_THROW(city.AddBoughtStation(DistrictAt(0), {}, SCHOOL, saved), std::out_of_range);

  // Two on one spot, and in the district of the road though over the border.
  const Station older = city.AddBoughtStation(DistrictAt(1), {11, 0, -5}, FIRE_STATION, saved);
  const Station newer = city.AddBoughtStation(DistrictAt(1), {11, 0, -5}, FIRE_STATION, saved);
  // Position and type are the same for both, so the station to remove has to be told by its poi.
  city.RemoveBoughtStation(newer, saved);
  EXPECT_THAT(Store(1).GetPoisOfType(FIRE_STATION), ElementsAre(older.poi));
  ASSERT_EQ(saved.facilitiesPois.size(), 1u);
  EXPECT_EQ(saved.facilitiesPois[0].poi, older.poi);

  // This station came with the build and wasn't bought, so it stays, the log says so and no
  // removal is announced.
  city.RemoveBoughtStation(Store(2).Stations().at(0), saved);
  EXPECT_EQ(log.lines.back(), "Function RemovePoi didn't found suitable poi to remove");
  EXPECT_THAT(heard, ElementsAre("+fire_station", "+fire_station", "-fire_station"));
}

}  // namespace
}  // namespace corvantis
