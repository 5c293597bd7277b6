/*
 * Checks how the places of a town are sorted into kinds, thinned out, numbered and found again.
 * The tests lay out roads, houses and places along one street, build the town and then ask the
 * store of its single district. The searches differ in what they weigh: straight distance, the way
 * by road, units and scenes nearby, or whose turn it is. Since a layout takes effect with the next
 * build, several tests add to the plan and build again.
 */
#include <gmock/gmock.h>

#include <set>

#include "city/location.h"
#include "city/poi/mapoccupants.h"
#include "city/testtown.h"
#include "config/technicalconfig.h"
#include "support/scriptedchance.h"

namespace corvantis {
namespace {

using enum PoiType;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

class Places : public TestTown {
 protected:
  // The street runs from 1 to 29 in quarter units, which makes 112 pieces; the road counts below
  // are built on that number.
  Places() {
    AddDistrict(0, 30);
    AddStreet(1, 29);
  }

  std::vector<std::string> Names(PoiType type) { return Addresses(Store().GetPoisOfType(type)); }
  // The store hands its answer to a callback, and the model's Find turns that into an optional,
  // which stays empty when the kind has no place.
  std::optional<Vector3> Closest(PoiType type, Vector3 from, SearchType how, std::vector<Vector3> scenes = {}) {
    return model->Find([&](auto result) { return Store().GetClosestPoiOfType(type, from, result, how, scenes); });
  }
};

TEST_F(Places, AreSortedByKindAndThinned) {
  // The border between the two kinds of building is 20: 19.9 is still an ordinary one, 20 itself
  // is tall.
  AddBuilding({2, -5}, "low").height = 19.9f;
  AddBuilding({2, -5}, "tall").height = 20;
  AddBuilding({2, -5}, "church").amenity = "church";
  // Three units away from the street at -5, so it ends up in neither list, like the church.
  AddBuilding({2, -8}, "far from roads");
  // Four types of eating place become one kind. The gaps are 0.06, 0.06 and 0.09, and of the three
  // that stand closer together just the last survives. The bank on the same spot as the first
  // stays, because thinning compares places of one kind.
  AddPlace("bar", {3, -5}, "first");
  AddPlace("cafe", {3.06f, -5}, "second");
  AddPlace("pub", {3.12f, -5}, "last of the row");
  AddPlace("restaurant", {3.21f, -5}, "apart");
  AddPlace("bank", {3, -5}, "bank");
  Add(plan.data->constructionAreas, {{4, -5}});
  // Piece 7 of the street runs from 2.75 to 3.
  plan.data->highways[7]->isBridge = true;
  Build();
  EXPECT_THAT(Names(BUILDING), ElementsAre("low"));
  EXPECT_THAT(Names(TALL_BUILDING), ElementsAre("tall"));
  EXPECT_THAT(Names(RESTAURANT), ElementsAre("last of the row", "apart"));
  EXPECT_THAT(Names(BANK), ElementsAre("bank"));
  EXPECT_EQ(Names(CONSTRUCTION).size(), 1u);
  EXPECT_THAT(Store().GetPoisOfType(BRIDGE), ElementsAre(plan.data->highways[7]));
  EXPECT_TRUE(Store().GetPoiOfType(AIRPORT).unknown);
  // Afterwards a kind without places of its own has a road to stand in, while kinds that had some
  // keep them.
  Store().FillAllPoisForTest();
  EXPECT_TRUE(Store().GetPoiOfType(AIRPORT).road);
  EXPECT_THAT(Names(BANK), ElementsAre("bank"));
}

TEST_F(Places, RoadsAreThoseThatCanBeDrivenAlong) {
  AddRoad({5, -5}, {5, -5.01f}).isOneWay = true;  // too short for its cost to tell
  AddRoad({6, -5}, {6, -6}).isOneWay = true;
  Build();
  // Each street piece counts once per direction and the two one-way roads once each: 224 + 2 =
  // 226.
  EXPECT_EQ(Store().RoadCount(), 2 * 112 + 2u);  // and no way to a station
  // Here the one-way roads count for two as well, and three more pairs come on top: 2 * 117 = 234.
  EXPECT_EQ(DistrictAt(0).NavConnections().size(), 2 * (112 + 2 + 3u));
  EXPECT_TRUE(IsAt(model->city->GetClosestRoad({6, 0, -7})->GetPoint(), {6, -6}));
  // Piece 8 starts at x = 3. With no range just the two connections at that junction are found;
  // 0.3 also reaches the junctions at 2.75 and 3.25, so three times two.
  const Vector3 junction = plan.data->highways[8]->worldCoordinates.front();
  EXPECT_EQ(Store().GetNavConnectionsInRange(junction, 0).size(), 2u);
  EXPECT_EQ(Store().GetNavConnectionsInRange(junction, 0.3f).size(), 6u);
}

TEST_F(Places, RoadsTakeTheNumberOfTheNearestHouseOfTheirStreet) {
  // Ties the side street at -7 to the main one.
  AddRoad({5, -5}, {5, -7});
  // Eight pieces: the six that start from 5 to 6.25 are High Street, the two from 6.5 on are Low
  // Street.
  for (float x = 5; x < 7; x += 0.25f) AddRoad({x, -7}, {x + 0.25f, -7}).name = x < 6.5f ? "High Street" : "Low Street";
  AddBuilding({5.25f, -7}, "12 High Street");
  AddBuilding({6.25f, -7}, "50 High Street");
  Build();
  // The keys are rounded to quarters, since a position that went through the map projection may
  // come back as 5.4999 and would miss the key 5.5.
  std::map<float, std::string> addresses;
  for (const auto& road : DistrictAt(0).NavConnections())
    if (road->name.find("High Street") != std::string::npos)
      addresses[std::round(road->GetPoint().x * 4) / 4] = road->name;
  EXPECT_EQ(addresses[5.5f], "12 High Street");
  EXPECT_EQ(addresses[6.5f], "50 High Street");
}

TEST_F(Places, AFewAreComparedByTheWayThere) {
  // A dead end that comes back close to the start.
  AddRoad({9, -5}, {9, -6});
  // The bank at its end is 1 unit from the start as the crow flies but 7 + 1 + 7 = 15 by road; the
  // bank at 5 is about 3 away either way.
  for (float x = 9; x > 2; x -= 0.25f) AddRoad({x, -6}, {x - 0.25f, -6});
  AddPlace("bank", {2, -6});
  AddPlace("bank", {5, -5.1f});
  Build();
  const Vector3 start{2, 0, -5};
  EXPECT_TRUE(IsAt(Closest(BANK, start, SearchType::BY_ROADS_AND_DISTANCE), {5, -5}));
  EXPECT_TRUE(IsAt(Closest(BANK, start, SearchType::ONLY_BY_DISTANCE), {2, -6}));

  // Nine more banks make eleven. With that many the mixed search goes by distance alone, while the
  // search by roads still compares the ways.
  for (float x = 20; x < 29; ++x) AddPlace("bank", {x, -5});
  Build();
  EXPECT_TRUE(IsAt(Closest(BANK, start, SearchType::BY_ROADS_AND_DISTANCE), {2, -6}));
  EXPECT_TRUE(IsAt(Closest(BANK, start, SearchType::ONLY_BY_ROADS), {5, -5}));
  // With this setting even the search by roads answers with the bank that is nearest in a straight
  // line.
  settings.optimizationConfig->useGetPoiFast2 = true;
  EXPECT_TRUE(IsAt(Closest(BANK, start, SearchType::ONLY_BY_ROADS), {2, -6}));
  EXPECT_FALSE(Closest(AIRPORT, start, SearchType::ONLY_BY_ROADS));
}

TEST_F(Places, TheClosestMovesOffASceneUnlessItIsTheOnlyOne) {
  const Vector3 park = AddPlace("park", {3, -5}).GetPoint(), bank = AddPlace("bank", {3, -5}).GetPoint();
  AddPlace("bank", {9, -5});
  Build();
  // The only park is returned exactly where it is, although a scene is there already.
  EXPECT_EQ(Closest(PARK, {}, SearchType::ONLY_BY_DISTANCE, {park}), park);
  // The nearer bank still wins over the one at 9, but the point is shifted by about 0.05 to 0.1
  // units.
  EXPECT_NEAR(Distance(*Closest(BANK, {}, SearchType::ONLY_BY_DISTANCE, {bank}), bank), 0.075f, 0.0251f);
}

TEST_F(Places, AwayFromUnitsThatCanBeSeen) {
  for (const float x : {2, 6, 20}) AddPlace("bank", {x, -5}, std::to_string(static_cast<int>(x)));
  Build();
  // The unit at 20 carries 0.5 and does not keep the bank beside it from being drawn; the one at 2
  // does.
  const MapOccupants occupants{.units = {{{2, 0, -5}}, {{20, 0, -5}, 0.5f}}, .scenes = {{20, 0, -5}}};
  std::set<std::string> drawn;
  // Sixty draws make it very unlikely that one of two possible banks never turns up.
  for (int i = 0; i < 60; ++i) drawn.insert(Store().GetPoiAwayFromUnitsAndIncydents(BANK, occupants, 3).address);
  EXPECT_THAT(drawn, UnorderedElementsAre("6", "20"));

  // No bank is 100 units away from the units, so the farthest one is taken, moved a little off the
  // scene that is there.
  const PoiInfo farthest = Store().GetPoiAwayFromUnitsAndIncydents(BANK, occupants, 100);
  EXPECT_EQ(farthest.address, "20");
  EXPECT_NEAR(Distance(farthest.position, occupants.scenes[0]), 0.05f, 0.031f);
  EXPECT_EQ(Store().GetFarthestPoiOfType(BANK, {19, 0, 0}).address, "2");
}

TEST_F(Places, AtAboutADistance) {
  for (const float x : {2, 9, 12, 20}) AddPlace("bank", {x, -5}, std::to_string(static_cast<int>(x)));
  Build();
  std::set<std::string> drawn;
  // From 0, the banks at 9 and 12 both miss 10.5 by 1.5, and those at 2 and 20 miss it by more
  // than 8.
  for (int i = 0; i < 60; ++i)
    drawn.insert(Store().GetPoiOfTypeWithDistanceFromPosition(BANK, {0, 0, -5}, 10.5f).address);
  EXPECT_THAT(drawn, UnorderedElementsAre("9", "12"));
  // The nearest candidates, 12 and 20, are both off by 4, which is too much.
  EXPECT_TRUE(Store().GetPoiOfTypeWithDistanceFromPosition(BANK, {0, 0, -5}, 16).unknown);
  EXPECT_EQ(log.lines.back(), "None poi met requirements");
  EXPECT_EQ(Store().DeletePoi({11, 0, -5}, BANK)->GetAddress(), "12");  // the index follows the shuffling
}

TEST_F(Places, StationsTakeTurnsFarApart) {
  for (const float x : {2, 3, 20}) AddPlace("hospital", {x, -5});
  Build();
  const ScriptedChance lastOne({0.9});
  // After 2 the far station at 20 comes before the neighbour at 3, and the fourth request starts
  // the round again.
  for (const float x : {2, 20, 3, 2}) EXPECT_TRUE(IsAt(Store().GetNextStation(HOSPITAL).position, {x, -5}));
  EXPECT_TRUE(Store().GetNextStation(SCHOOL).unknown);
  EXPECT_EQ(log.lines.back(), "Requested incorrect unit stations: SCHOOL");
}

TEST_F(Places, DeployedStationsStandSideBySideAndGiveBackWhatTheyCovered) {
  AddPlace("hospital", {2, -5}, "clinic");
  Build();
  // This one is put 0.01 beside the clinic and takes its place in the list; the clinic comes back
  // once it is removed.
  const Station first = Store().AddDeployedStation({2.01f, 0, -5}, HOSPITAL);
  const Station second = Store().AddDeployedStation({9, 0, -5}, HOSPITAL);
  EXPECT_NE(first.poi->id, second.poi->id);
  EXPECT_THAT(Store().GetPoisOfType(HOSPITAL), ElementsAre(first.poi, second.poi));
  Store().RemoveStation(second);
  EXPECT_THAT(Store().GetPoisOfType(HOSPITAL), ElementsAre(first.poi));
  Store().RemoveStation(first);
  EXPECT_THAT(Names(HOSPITAL), ElementsAre("clinic"));
}

TEST_F(Places, AnAddressIsTheNearestHousesElseARoadsElseTheDistrictsId) {
  // Reads the model anew at each call, so it answers for the town as last built.
  const auto addressAt = [&](float x) { return Location(model->city->districts[0], {x, 0, -5}, nullptr).address; };
  // A house without an address is no help, and no road has a name yet, so the district's id is all
  // that is left.
  AddBuilding({3, -5});
  Build();
  EXPECT_EQ(addressAt(3), "1");
  plan.data->highways[0]->name = "Long Lane";
  Build();
  // The one named piece lies at the west end, yet it gives the address for a point 19 units away.
  EXPECT_THAT(addressAt(20), testing::StartsWith("Long Lane "));
  AddBuilding({10, -5}, "Elm Street 1");
  AddBuilding({20, -5}, "Oak Street 2");
  AddPlace("hospital", {19, -5}, "Clinic");
  AddPlace("restaurant", {19, -5}, "Inn");
  model.reset();  // and with it the hospital that was added
  Build();
  // As soon as a house has an address it goes before the road's name, even though the road is much
  // closer.
  EXPECT_EQ(addressAt(1), "Elm Street 1");
  EXPECT_EQ(DistrictAt(0).GetPoiOfType(HOSPITAL)->address, "Clinic");
  // The restaurant goes by the address of the house next to it, the hospital by its own name.
  EXPECT_EQ(DistrictAt(0).GetPoiOfType(RESTAURANT)->address, "Oak Street 2");
  EXPECT_TRUE(DistrictAt(0).GetPoiOfType(AIRPORT)->unknown);
  EXPECT_EQ(Store().GetPoiOfType(AIRPORT).address, "");
  EXPECT_EQ(Location(nullptr, {}, nullptr).address, "");
}

}  // namespace
}  // namespace corvantis
