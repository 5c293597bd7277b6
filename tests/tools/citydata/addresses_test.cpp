/*
 * Checks how houses get street names and numbers, both from the map and made up where the map has
 * none. Each test draws a small town in metres, mostly beginning with HighStreet() and rows of
 * houses from AddRow. AddressesIn then parses it, finds the buildings, numbers them and writes
 * each address in the manner of a country. Tests that compare in order rely on the buildings
 * coming out as they were drawn.
 */
#include "citydata/addresses.h"

#include <gmock/gmock.h>

#include "citydata/places.h"
#include "tools/citydata/testextract.h"

namespace citydata {
namespace {

// Houses are 10 m deep, so those above reach from -20 to -10 and those below from 10 to 20: both
// rows stand 10 m off the street.
constexpr double ABOVE = -20, BELOW = 10;  // of a street that runs along y = 0

// Houses 15 m wide, in their order from west to east; an empty number leaves it out.
void AddRow(TestExtract& town, double x, double y, const std::vector<std::string>& numbers) {
  for (const std::string& number : numbers) {
    if (number.empty())
      town.Rectangle(x, y, 15, 10, {{"building", "house"}});
    else
      town.Rectangle(x, y, 15, 10,
                     {{"building", "house"}, {"addr:street", "High Street"}, {"addr:housenumber", number}});
    // Leaves a gap of 5 m between houses. One without a number still takes up its place.
    x += 20;
  }
}

// Numbering changes the buildings in place, so it must run between finding them and reading their
// addresses.
std::vector<std::string> AddressesIn(const TestExtract& town, const std::string& country = "DE") {
  const Extract extract = town.Parse();
  std::vector<Building> buildings = FindBuildings(extract);
  NumberHouses(extract, buildings);
  std::vector<std::string> addresses;
  for (const Building& building : buildings) addresses.push_back(building.address.In(country));
  return addresses;
}

// Runs from west to east at y = 1000, which is why rows are placed at 1000 + ABOVE or BELOW.
TestExtract HighStreet() {
  TestExtract town;
  town.Way({town.Node(0, 1000), town.Node(500, 1000)}, {{"highway", "residential"}, {"name", "High Street"}});
  return town;
}

// No house has a number, so all are made up: 1, 3, 5 on the upper side and 2, 4 on the lower one,
// both rising from the street's first node.
TEST(Addresses, RiseAlongTheStreetWithOddNumbersOnOneSide) {
  TestExtract town = HighStreet();
  AddRow(town, 0, 1000 + ABOVE, {"", "", ""});
  AddRow(town, 0, 1000 + BELOW, {"", ""});
  EXPECT_THAT(AddressesIn(town), testing::ElementsAre("High Street 1", "High Street 3", "High Street 5",
                                                      "High Street 2", "High Street 4"));
}

TEST(Addresses, FitBetweenThoseOfTheMap) {
  TestExtract town = HighStreet();
  // The known numbers set the parity of their side. 42 fits between 40 and 44, but no even number
  // is left between 44 and 46, so that house becomes 44a. The ends go on by two, to 38 and 48, and
  // the other side takes an odd number.
  AddRow(town, 0, 1000 + ABOVE, {"", "40", "", "44", "", "46", ""});
  AddRow(town, 0, 1000 + BELOW, {""});
  EXPECT_THAT(AddressesIn(town),
              testing::ElementsAre("High Street 38", "High Street 40", "High Street 42", "High Street 44",
                                   "High Street 44a", "High Street 46", "High Street 48", "High Street 41"));
}

TEST(Addresses, OfHousesBelowABridgeAreThoseOfTheStreetBeside) {
  TestExtract town = HighStreet();
  town.Way({town.Node(0, 1050), town.Node(500, 1050)},
           {{"highway", "primary"}, {"name", "High Bridge"}, {"bridge", "yes"}});
  AddRow(town, 0, 1000 + BELOW, {"2", "4"});
  // This house touches the line of the bridge at y = 1050, yet it carries on the row of High
  // Street with 6.
  AddRow(town, 25, 1040, {""});
  EXPECT_THAT(AddressesIn(town), testing::ElementsAre("High Street 2", "High Street 4", "High Street 6"));
}

TEST(Addresses, LieOnTheNearestStreetWithAName) {
  TestExtract town = HighStreet();
  // Three nearer streets that must not give their name: one with only a ref, a motorway, and a
  // roundabout. The first house therefore goes back to High Street, 110 m away, and the second on
  // to Low Street at 1500.
  town.Way({town.Node(0, 1100), town.Node(500, 1100)}, {{"highway", "residential"}, {"ref", "K 12"}});
  town.Way({town.Node(0, 1300), town.Node(500, 1300)}, {{"highway", "motorway"}, {"name", "Ring"}});
  town.Way({town.Node(0, 1120), town.Node(500, 1120)}, {{"highway", "primary"}, {"name", "High Street Roundabout"}});
  town.Way({town.Node(0, 1500), town.Node(500, 1500)}, {{"highway", "residential"}, {"name", "Low Street"}});
  AddRow(town, 100, 1110, {""});
  AddRow(town, 100, 1310, {""});
  EXPECT_THAT(AddressesIn(town), testing::ElementsAre("High Street 2", "Low Street 1"));
}

TEST(Addresses, NameTheFirstOfAHousesNumbers) {
  TestExtract town = HighStreet();
  // Lists give their first number, while a range such as 25-27 stays whole. A single letter
  // belongs to the number, a longer word doesn't, and "4 33" yields 33.
  AddRow(town, 0, 1000 + ABOVE, {"17,19", "21; 23", "25-27", "29 High", "31 H", "4 33"});
  EXPECT_THAT(AddressesIn(town), testing::ElementsAre("High Street 17", "High Street 21", "High Street 25-27",
                                                      "High Street 29", "High Street 31 H", "High Street 33"));
}

TEST(Addresses, OfABlocksDoorsAreAllThere) {
  TestExtract town = HighStreet();
  town.Rectangle(0, 1000 + BELOW, 90, 12, {{"building", "apartments"}});
  // Doors 4, 6 and 8 stand at x = 15, 45 and 75, inside the block of 90 m. Each must come out as
  // an address of its own.
  for (int i = 0; i < 3; ++i)
    town.Node(15 + 30 * i, 1000 + BELOW + 2,
              {{"addr:street", "High Street"}, {"addr:housenumber", std::to_string(4 + 2 * i)}});
  // A shop that repeats number 4 must not add a second address.
  town.Node(20, 1000 + BELOW + 2, {{"addr:street", "High Street"}, {"addr:housenumber", "4"}, {"shop", "bakery"}});
  town.Node(200, 980,
            {{"addr:street", "High Street"}, {"addr:housenumber", "21"}});  // of a house that nobody has drawn
  EXPECT_THAT(AddressesIn(town),
              testing::UnorderedElementsAre("High Street 4", "High Street 6", "High Street 8", "High Street 21"));
}

TEST(Addresses, AreWrittenAsInTheirCountry) {
  const Address address{"Main", "5"};
  // The country decides on order and separator; an unknown one gets the street first.
  const std::pair<const char*, const char*> cases[] = {
      {"AT", "Main 5"}, {"US", "5 Main"}, {"BR", "Main, 5"}, {"CN", "Main5号"}, {"", "Main 5"}};
  for (const auto& [country, text] : cases) EXPECT_EQ(address.In(country), text) << country;
  // Without a number there is no address at all, not a bare street name.
  EXPECT_EQ((Address{"Main", ""}.In("US")), "");
}

}  // namespace
}  // namespace citydata
