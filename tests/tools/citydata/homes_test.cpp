/*
 * Checks where houses are made up along streets, and how they are numbered. Each test starts from
 * the two streets of TwoStreets, may add to the map, and sends it through AllHouses, which joins
 * mapped and made-up houses in one numbered list. NumbersAlong then picks one side of one street
 * out of that list. Y grows to the south, so side 1 is the south side and -1 the north.
 */
#include "citydata/homes.h"

#include <gmock/gmock.h>

#include "citydata/lines.h"
#include "tools/citydata/testextract.h"

namespace citydata {
namespace {

std::vector<Building> AllHouses(const TestExtract& town) {
  // The steps build on each other: MakeUpHouses gets the mapped houses in the vector that it works
  // on, and NumberHouses comes last so that it sees both kinds.
  const Extract extract = town.Parse();
  std::vector<Building> houses = FindBuildings(extract);
  MakeUpHouses(extract, extract.box, houses);
  NumberHouses(extract, houses);
  return houses;
}

// From west to east, on one side of a street that runs along y.
std::vector<std::string> NumbersAlong(std::vector<Building> houses, const std::string& street, double y, int side) {
  // The vector is a copy, so the caller's houses stay as they are. A house whose middle is at y =
  // 1085 is not south of Low Street at 1100: it goes when side is 1 and stays when side is -1.
  std::erase_if(houses, [&](const Building& house) {
    const Point middle = Middle(house.rings.front());
    return house.address.street != street || (middle.Y > TestExtract::ToPoint(0, y).Y) != (side > 0);
  });
  std::ranges::sort(houses, {}, [](const Building& house) { return Middle(house.rings.front()).X; });
  std::vector<std::string> numbers;
  for (const Building& house : houses) numbers.push_back(house.address.number);
  return numbers;
}

TestExtract TwoStreets() {
  TestExtract town;
  for (const auto& [name, y] : {std::pair("High Street", 1000), {"Low Street", 1100}})
    town.Way({town.Node(0, y), town.Node(200, y)}, {{"highway", "residential"}, {"name", name}});
  return town;
}

TEST(MadeUpHouses, FitBetweenThoseOfTheMap) {
  TestExtract town = TwoStreets();
  // The mapped houses leave 88 m free between x = 12 and 100. Numbers 13 and 15 have to fill that
  // gap, and 21 and 23 go on after 19.
  for (const auto& [x, number] : {std::pair(0, "11"), {100, "17"}, {125, "19"}})
    town.Rectangle(x, 980, 12, 10,
                   {{"building", "house"}, {"addr:street", "High Street"}, {"addr:housenumber", number}});
  const std::vector<Building> houses = AllHouses(town);
  EXPECT_THAT(NumbersAlong(houses, "High Street", 1000, -1),
              testing::ElementsAre("11", "13", "15", "17", "19", "21", "23"));
  EXPECT_THAT(NumbersAlong(houses, "Low Street", 1100, 1), testing::SizeIs(8));
  EXPECT_THAT(NumbersAlong(houses, "Low Street", 1100, -1),
              testing::ElementsAre("1", "3", "5", "7", "9", "11", "13", "15"));
}

TEST(MadeUpHouses, StandOnFreeLandWherePeopleLive) {
  TestExtract town = TwoStreets();
  // Park and industry together cover x = -10 to 210 south of Low Street, so that side has to stay
  // empty.
  town.Rectangle(-10, 1102, 110, 80, {{"leisure", "park"}});
  town.Rectangle(100, 1102, 110, 80, {{"landuse", "industrial"}});
  town.Way({town.Node(0, 3000), town.Node(900, 3000)}, {{"highway", "tertiary"}, {"name", "Country Road"}});
  town.Way({town.Node(0, 2000), town.Node(300, 2000)},
           {{"highway", "residential"}, {"name", "High Bridge"}, {"bridge", "yes"}});
  // The railway crosses Low Street at x = 60 and takes room from the 8 houses that its north side
  // has otherwise.
  town.Way({town.Node(60, 900), town.Node(60, 1200)}, {{"railway", "rail"}});
  const std::vector<Building> houses = AllHouses(town);
  EXPECT_THAT(NumbersAlong(houses, "Low Street", 1100, 1), testing::IsEmpty());
  EXPECT_THAT(NumbersAlong(houses, "Low Street", 1100, -1),
              testing::SizeIs(testing::AllOf(testing::Ge(5u), testing::Lt(8u))));
  for (const Building& house : houses)
    EXPECT_TRUE(house.address.street == "Low Street" || house.address.street == "High Street") << house.address.street;
}

TEST(MadeUpHouses, KeepOffTheLanesBehindThem) {
  TestExtract town = TwoStreets();
  town.Way({town.Node(0, 1112), town.Node(200, 1124)}, {{"highway", "service"}});
  const Point a = TestExtract::ToPoint(0, 1112), b = TestExtract::ToPoint(200, 1124);
  for (const Building& house : AllHouses(town)) {
    // Tells whether a corner lies south of the slanting lane. Of four corners, 0 or 4 beyond it
    // mean that the house stands clear, while 1 to 3 would mean that the lane cuts it.
    const auto isBeyond = [&](Point p) { return (b.X - a.X) * (p.Y - a.Y) > (b.Y - a.Y) * (p.X - a.X); };
    EXPECT_EQ(std::ranges::count_if(house.rings.front(), isBeyond) % 4, 0) << house.address.number;
  }
}

TEST(MadeUpHouses, AreNoneWhereTheMapHasThem) {
  TestExtract town = TwoStreets();
  // Each row has nine houses and a gap of 28 m, from x = 92 to 120, which has to stay open.
  for (const int y : {980, 1015, 1080, 1115})
    for (int x = 0; x < 200; x += 20)
      if (x != 100) town.Rectangle(x, y, 12, 10, {{"building", "house"}});
  const std::vector<Building> houses = AllHouses(town);
  EXPECT_EQ(std::ranges::count(houses, true, &Building::isMadeUp), 0);
}

}  // namespace
}  // namespace citydata
