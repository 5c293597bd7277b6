/*
 * Checks which hospitals, stations and schools on the map become places, and which are dropped or
 * merged because they are doubles or something else in truth. Each test draws a few of them and
 * compares what FindPlaces returns.
 */
#include "citydata/places.h"

#include <gmock/gmock.h>

#include "tools/citydata/testextract.h"

namespace citydata {
namespace {

TEST(FindPlaces, OneStationForEachRealOne) {
  TestExtract town;
  town.Rectangle(100, 100, 200, 200, {{"amenity", "hospital"}, {"emergency", "yes"}, {"name", "General"}});
  town.Rectangle(900, 100, 50, 50, {{"amenity", "hospital"}, {"emergency", "no"}, {"name", "Day clinic"}});
  town.Node(1500, 100, {{"amenity", "hospital"}, {"name", "Doctors"}});
  // This station has no name and is 100 m from Precinct, so the two count as one and the name
  // survives. Customs is 200 m further on and stays a station of its own.
  town.Node(100, 900, {{"amenity", "police"}});
  town.Node(200, 900, {{"amenity", "police"}, {"name", "Precinct"}});
  town.Node(400, 900, {{"amenity", "police"}, {"name", "Customs"}});
  town.Rectangle(2000, 100, 200, 200, {{"amenity", "police"}});
  // The building stands within the grounds drawn above; the two make one station, with the
  // building's name.
  town.Rectangle(2050, 150, 50, 50, {{"amenity", "police"}, {"building", "yes"}, {"name", "Headquarters"}});
  // Only 10 m from Customs, but of another type, so it is kept. Its address doesn't serve as a
  // name.
  town.Node(410, 900, {{"amenity", "fire_station"}, {"addr:street", "High Street"}, {"addr:housenumber", "1"}});
  std::vector<std::string> found;
  for (const Place& place : FindPlaces(town.Parse())) found.push_back(place.type + ":" + place.name);
  EXPECT_THAT(found, testing::UnorderedElementsAre("hospital:General", "police:Headquarters", "police:Precinct",
                                                   "police:Customs", "fire_station:"));
}

TEST(FindPlaces, ASchoolTeachesMoreThanMusic) {
  TestExtract town;
  // Tagged like the other school; only its name gives it away.
  town.Node(100, 100, {{"amenity", "school"}, {"name", "Musikschule"}});
  town.Node(900, 100, {{"amenity", "school"}, {"name", "Primary School"}});
  const std::vector<Place> places = FindPlaces(town.Parse());
  ASSERT_EQ(places.size(), 1);
  EXPECT_EQ(places[0].name, "Primary School");
}

}  // namespace
}  // namespace citydata
