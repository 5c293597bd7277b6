// Extracts that nobody wrote settings for.
#include "citydata/install.h"

#include <bzlib.h>
#include <gmock/gmock.h>

#include "city/cityarea.h"
#include "citydata/city.h"
#include "citydata/climate.h"
#include "citydata/lines.h"
#include "citydata/outline.h"
#include "engine/files/file.h"
#include "map/records/districtbounds.h"
#include "support/loadedcity.h"
#include "support/temporaryfolder.h"
#include "tools/citydata/testextract.h"

namespace citydata {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;
namespace BuiltinCities = corvantis::BuiltinCities;

// TestExtract counts its ids up from 1, so no way drawn in these tests gets this one.
constexpr int64_t MISSING = 999999999;  // a way that the extract lacks

// Takes metres, like TestExtract, and turns them into the degrees that the settings want.
DistrictSettings DistrictAt(const char* name, double x, double y) {
  const Point point = TestExtract::ToPoint(x, y);
  return {.name = name, .longitude = Longitude(point), .latitude = Latitude(point)};
}

// Returns the id under which the city can be read back. The lines meant for the player are dropped
// here; the test that checks them calls Install itself.
std::string AddForThePlayer(const Extract& extract, const CitySettings& settings = {}) {
  return Install(extract, settings, BuiltinCities::PlayersFolder(), {}, [](const std::string&) {});
}

// The west grid ends at x = 4300 and the east one begins at 4400, so the two cities are only one
// block apart. Neither extract has a box, which leaves the extent to be worked out from the
// content.
TEST(AddedCity, NeedsNothingButStreetsAndTakesNoneFromItsNeighbour) {
  HeadlessGame game;
  TestExtract west, east;
  west.Streets(0, 0, 44, 24);
  east.Streets(4400, 0, 20, 20);
  // No name is set here, so the city has to take that of its file.
  const std::string id = AddForThePlayer(west.ParseCareless(), {.population = 40'000'000, .fileName = "West"});
  const std::string neighbour = AddForThePlayer(east.ParseCareless(), {.name = "East"});
  EXPECT_THAT(BuiltinCities::List(), testing::IsSupersetOf({id, neighbour}));

  const auto city = BuiltinCities::ReadDistricts(id);
  EXPECT_EQ(city->name, "West");
  // Files and folders alike must be readable for group and others, which is what the bits 0044
  // stand for.
  for (const auto& file : std::filesystem::recursive_directory_iterator(BuiltinCities::PlayersFolder()))
    EXPECT_EQ(file.status().permissions() & std::filesystem::perms(0044), std::filesystem::perms(0044)) << file.path();
  EXPECT_GE(city->areas.size(), 2u);
  int roads = 0, people = 0;
  for (const auto& district : city->areas) {
    EXPECT_GT(district->roads, 500);
    EXPECT_THAT(district->name, testing::StartsWith("Street "));
    EXPECT_EQ(district->isoCode.size(), 2u);
    roads += district->roads, people += *district->population;
  }
  // The people are shared out among the districts in whole numbers, so their sum may miss the
  // total by a few.
  EXPECT_NEAR(people, 40'000'000, 5);
  EXPECT_GT(roads, 1900);
  // The west grid has 43 * 24 + 44 * 23 = 2044 roads. The east one has 760, so the upper bound
  // would be passed if the city took in its neighbour's streets.
  EXPECT_THAT(LoadedCity(game, id).map->cityData->highways.size(),
              testing::AllOf(testing::Gt(1900u), testing::Le(43u * 24 + 44 * 23 + 5)));
}

TEST(AddedCity, WhatCannotBeOneIsRefusedAndLeavesNothing) {
  const HeadlessGame game;
  TestExtract hamlet, country, lakes, town;
  // A grid of 8 by 8 junctions has 2 * 7 * 8 = 112 roads, the number that the message has to name.
  hamlet.Streets(0, 0, 8, 8);
  // Two tiny grids about 200 km apart in each direction: few roads, but an extent that no city
  // has.
  country.Streets(0, 0, 3, 3), country.Streets(200'000, 200'000, 3, 3);
  town.Streets(0, 0, 20, 20);
  lakes.Streets(0, 0, 20, 20);
  // Every one of these lakes has a shore of 10 m and lacks the rest of its outline.
  for (int64_t i = 0; i < 1001; ++i)
    lakes.Relation({lakes.Way({lakes.Node(0, 3000), lakes.Node(10, 3000)}, {}), MISSING}, {},
                   {{"type", "multipolygon"}, {"natural", "water"}});
  // Corner lies 50 m inside the grid's corner and Rest only 200 m further each way, which leaves
  // few streets for Corner.
  const CitySettings lopsided{.districts = {DistrictAt("Corner", 50, 50), DistrictAt("Rest", 250, 250)}};
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[&] { AddForThePlayer(hamlet.Parse()); }, "more than 500 connected roads, and this one has 112"},
      {[&] {
         // The two roads lie on either side of the meridian, 0.2 degrees apart on the ground but
         // 359.6 degrees apart as plain numbers.
         ParseExtract(R"(<osm version="0.6"><node id="1" lat="-17" lon="179.9"/><node id="2" lat="-17" lon="179.8"/>
                         <node id="3" lat="-17" lon="-179.9"/><node id="4" lat="-17" lon="-179.8"/>
                         <way id="5"><nd ref="1"/><nd ref="2"/><tag k="highway" v="residential"/></way>
                         <way id="6"><nd ref="3"/><nd ref="4"/><tag k="highway" v="residential"/></way></osm>)");
       },
       "180th meridian"},
      {[&] { country.ParseCareless(); }, "far more than a city"},
      {[&] { lakes.Parse(); }, "far more than a city"},
      {[&] { ParseExtract("<html>Not found</html>"); }, "no map"},
      {[&] { ParseExtract(R"(<osm version="0.6"><way id="1"/></osm>)"); }, "no roads"},
      {[&] { AddForThePlayer(town.Parse(), lopsided); }, "\"Corner\" has only"}};
  // Some attempts fail while the extract is parsed and others during the installation; both must
  // throw a runtime_error with a sentence that the player can use.
  for (const auto& [attempt, sentence] : cases)
    EXPECT_THAT(attempt, ThrowsMessage<std::runtime_error>(HasSubstr(sentence)));
  // Not even an empty folder may remain, so a refusal has to come before the first write.
  EXPECT_FALSE(std::filesystem::exists(BuiltinCities::PlayersFolder()));
}

// The library reads a file by the megabyte.
TEST(AddedCity, ATagOfEndlessLengthIsNotReadToItsEnd) {
  const TemporaryFolder folder;
  // The value is 8 MiB long and the XML around it is well formed, so the error can only come from
  // the length and not from broken markup.
  engine::WriteFile(folder / "tag.osm", "<osm version='0.6'><node id='1' lat='1' lon='1'><tag k='name' v='" +
                                            std::string(8 << 20, 'A') + "'/></node></osm>");
  EXPECT_THAT([&] { ReadExtract(folder / "tag.osm"); }, ThrowsMessage<std::runtime_error>(HasSubstr("than a city")));
}

// Packs the text as one complete bzip2 stream. The 1000 spare bytes are there because short or
// empty text grows when packed. The size goes in as the room in the buffer and comes back as the
// length of the stream, to which the result is cut. The text is a copy because the library asks
// for a pointer that isn't const.
std::string Packed(std::string text) {
  std::string packed(text.size() + 1000, '\0');
  auto size = static_cast<unsigned>(packed.size());
  BZ2_bzBuffToBuffCompress(packed.data(), &size, text.data(), static_cast<unsigned>(text.size()), 9, 0, 0);
  return packed.substr(0, size);
}

TEST(AddedCity, MayBePackedInSeveralStreamsOfAnyLength) {
  const TemporaryFolder folder;
  const std::string xml = R"(<osm version="0.6"><node id="1" lat="1" lon="1"/><node id="2" lat="1" lon="1.01"/>
                             <way id="3"><nd ref="1"/><nd ref="2"/><tag k="highway" v="road"/></way></osm>)";
  // Four streams follow each other: the first 100 characters, nothing at all, the middle, and the
  // last 5 characters. A reader that stops at the end of the first stream, or takes the empty one
  // for the end of the file, would see broken XML.
  const std::string whole = Packed(xml.substr(0, 100)) + Packed("") + Packed(xml.substr(100, xml.size() - 105)) +
                            Packed(xml.substr(xml.size() - 5));
  engine::WriteFile(folder / "whole.osm.bz2", whole);
  // Even an empty bzip2 stream is longer than 10 bytes, so the cut falls inside the last stream
  // and leaves the three before it whole.
  engine::WriteFile(folder / "cut.osm.bz2", whole.substr(0, whole.size() - 10));
  EXPECT_EQ(ReadExtract(folder / "whole.osm.bz2").ways.size(), 1u);
  EXPECT_THAT([&] { ReadExtract(folder / "cut.osm.bz2"); }, ThrowsMessage<std::runtime_error>(HasSubstr("missing")));
}

TEST(AddedCity, TellsWhereItsSquadsComeTooLate) {
  // The road between the towns is about 4 km long with the small bend and about 21 km with the
  // large one, as each of its seven middle legs grows from 308 m to 2501 m. The towns themselves
  // stay where they are, so only a measure along the roads can tell the two cases apart.
  for (const double bend : {300, 2500}) {  // how far the only road between two towns winds to the south
    TestExtract place;
    const int64_t west = place.Streets(0, 0, 20, 20), east = place.Streets(2500, 0, 15, 20);
    // The only police station is in the west, so the squads for East must take the winding road.
    place.Node(100, 100, {{"amenity", "police"}});
    std::vector<int64_t> road{west};
    // The points alternate between y = bend and y = 0. They are new nodes, so the road meets the
    // two grids only at its ends.
    for (int i = 0; i < 8; ++i) road.push_back(place.Node(1910 + 70 * i, i % 2 ? 0 : bend));
    road.push_back(east);
    place.Way(road, {{"highway", "primary"}});
    const City city(place.Parse(), {.districts = {DistrictAt("West", 950, 950), DistrictAt("East", 3200, 950)}});
    const auto far = city.FarDistricts();
    // The 1000 merely separates the two bends of the loop; it isn't a limit of the code under
    // test.
    EXPECT_EQ(far.size(), bend > 1000 ? 1u : 0u) << bend;
    EXPECT_TRUE(far.empty() || far[0].name == "East");
  }
}

TEST(AddedCity, CountsOnlyWhatLiesInsideItForItsCountry) {
  const HeadlessGame game;
  TestExtract town;
  town.Streets(0, 0, 20, 20);
  town.Node(500, 500, {{"addr:country", "CH"}});
  // These three addresses are inside the box of 4000 m but far outside the streets, which end at
  // 1900. Counted over the whole extract, AT would win by 3 to 1.
  for (int i = 0; i < 3; ++i) town.Node(3900, 3900 + i, {{"addr:country", "AT"}});
  CitySettings settings{.name = "Town"};
  // The settings are captured by reference, so each change below counts in the next call.
  const auto countryOf = [&](const TestExtract& extract) { return City(extract.Parse(), settings).Settings().isoCode; };
  EXPECT_EQ(countryOf(town), "CH");
  // A country that is asked for goes before the one that the addresses tell, and may be written in
  // small letters.
  settings.isoCode = "br";
  EXPECT_EQ(countryOf(town), "BR");
  settings.isoCode = "XX";
  EXPECT_THAT([&] { countryOf(town); }, ThrowsMessage<std::runtime_error>(HasSubstr("no country XX")));
}

TEST(AddedCity, StaysBesideOneOfTheSamePlaceWhoseNameIsInTheSameScript) {
  const HeadlessGame game;
  TestExtract town;
  town.Streets(0, 0, 20, 20);
  // Neither name has a Latin letter, and both are equally long. An id made from Latin letters
  // alone would be the same for both, and the second city would take the place of the first.
  const std::string id = AddForThePlayer(town.Parse(), {.name = "Пески"});
  EXPECT_NE(AddForThePlayer(town.Parse(), {.name = "Горки"}), id);
}

TEST(AddedCity, ItsPlayerHearsWhatIsGuessedAndWhatIsMissing) {
  const HeadlessGame game;
  TestExtract town;
  town.Streets(0, 0, 20, 20);
  std::vector<std::string> told;
  Install(town.Parse(), {.name = "Town"}, BuiltinCities::PlayersFolder(), {},
          [&](const std::string& line) { told.push_back(line); });
  // The grid has no banks, no buildings and no addresses, which gives one line for each of the
  // three. Other lines may come too, and the order doesn't matter.
  EXPECT_THAT(told, testing::IsSupersetOf({HasSubstr("0 banks"), HasSubstr("made up along"), HasSubstr("--country")}));
}

TEST(AddedCity, IsTheOneThatItsPlayerAsksFor) {
  // Two towns that a river parts, without a bridge on the map, and a village beside the larger one.
  TestExtract place;
  // This grid has 29 * 12 + 30 * 11 = 678 roads and the one below has 526. Both are enough for a
  // city, and no road joins them.
  place.Streets(100, 100, 30, 12);
  place.Streets(100, 2600, 20, 14);
  place.Node(1500, 600, {{"place", "town"}, {"name", "Northam"}, {"name:de", "Nordheim"}});
  place.Node(3000, 600, {{"place", "village"}, {"name", "Eastham"}});
  place.Node(1000, 3300, {{"place", "town"}, {"name", "Southam"}});
  const Extract extract = place.Parse();
  const auto town = [&](const char* name) { return City(extract, {.name = name, .isAskedFor = true}); };
  // Looks only at the first district, and only from north to south, which is enough because the
  // towns lie one above the other. Y grows to the south while a northing grows to the north, hence
  // the conversion.
  const auto isIn = [&](const City& city, double y) {
    const auto box = city.MakeDistricts("town").areas.front()->bbox;
    const double northing = Northing(TestExtract::ToPoint(0, y).Y);
    return box.yMin < northing && northing < box.yMax;
  };
  // Case doesn't matter, and a name in another language finds the town as well.
  EXPECT_TRUE(isIn(town("northam"), 600) && isIn(town("Nordheim"), 600) && isIn(town("Southam"), 3300));
  EXPECT_FALSE(isIn(town("Southam"), 600));
  EXPECT_FALSE(town("Southam").standIn);
  EXPECT_EQ(town("Nortam").standIn->name, "Northam");
  EXPECT_EQ(town("Nortam").standIn->roads, 0);
  // Eastham is on the map but is only a village at the edge of Northam's streets. The larger town
  // stands in for it, and here the number of roads isn't 0.
  EXPECT_EQ(town("Eastham").standIn->name, "Northam");
  EXPECT_GT(town("Eastham").standIn->roads, 100);

  // Without a name the larger net of roads becomes the city, and the other is reported with the
  // town that lies in it.
  const City largest(extract, {});
  ASSERT_EQ(largest.cutOff.size(), 1u);
  EXPECT_EQ(largest.cutOff[0].place, "Southam");
  EXPECT_EQ(largest.cutOff[0].roads, 19 * 14 + 20 * 13);
}

TEST(AddedCity, FromAmidATownIsAllThatItsExtractHolds) {
  for (const double piece : {600, 2000}) {  // of the land, cut off by the only part of the boundary that is there
    TestExtract place;
    place.Streets(100, 100, 38, 38);
    // The line cuts a square off the north-east corner of the box: 600 m wide the first time and a
    // quarter of the land the second. The rest of the boundary is a way that the extract lacks.
    const int64_t corner =
        place.Way({place.Node(4000 - piece, -500), place.Node(4000 - piece, piece), place.Node(4500, piece)}, {});
    place.Relation({corner, 999999}, {}, {{"type", "boundary"}, {"boundary", "administrative"}, {"name", "Greatham"}});
    const City city(place.Parse(), {.name = "Greatham", .isAskedFor = true});
    int roads = 0;
    for (const auto& district : city.MakeDistricts("town").areas) roads += district->roads;
    // The grid has 2 * 37 * 38 = 2812 roads, and the quarter in the north-east has only about 650
    // of them. More than 2000 shows that the city was not reduced to the piece cut off.
    EXPECT_GT(roads, 2000) << piece;
  }
}

TEST(AddedCity, HasThePeopleOfItsRegionWhateverLanguageItIsNamedIn) {
  TestExtract town;
  town.Streets(0, 0, 20, 20);
  // The comma in the population has to be read as a separator of thousands, not as the end of the
  // number.
  town.Node(500, 500, {{"place", "town"}, {"name", "Havn"}, {"name:en", "Haven"}, {"population", "54,321"}});
  // Whichever name the player uses, the other one ends up in otherNames, closed by a line break.
  for (const auto& [name, other] : {std::pair("Havn", "Haven\n"), {"Haven", "Havn\n"}}) {
    const City city(town.Parse(), {.name = name});
    EXPECT_EQ(city.Settings().population, 54321);
    const corvantis::DistrictsData districts = city.MakeDistricts("my_havn");
    EXPECT_EQ(districts.otherNames, other);
    // No address names a country, so the region has to follow from the position, near 10 degrees
    // east and 50 degrees north.
    EXPECT_GT(districts.areas.front()->races.white, 80);
  }
}

TEST(AddedCity, KeepsAllRingsOfItsBoundary) {
  TestExtract place;
  const int64_t boundary =
      place.Boundary({place.Rectangle(100, 100, 900, 900, {}), place.Rectangle(2000, 100, 1500, 1500, {}),
                      place.Rectangle(2500, 500, 300, 300, {})});
  const Extract extract = place.Parse();
  const Paths rings = OutlineOf(extract, boundary).rings;
  // At y = 600 the four points lie in the first ring, between the rings, in the second ring and in
  // the third. The third ring lies within the second and so makes a hole, although it is listed as
  // an outer one too.
  for (const auto& [x, inside] : {std::pair(500, true), {1500, false}, {2200, true}, {2600, false}})
    EXPECT_EQ(IsInside(TestExtract::ToPoint(x, 600), rings), inside) << x;
}

TEST(AddedCity, HasItsSeaOnTheRightOfTheCoastAndOnlyRealHospitals) {
  TestExtract place;
  // The node is shared by the two ways of the coast, which is how they can be joined although they
  // are drawn in reverse order.
  const int64_t bend = place.Node(2000, 1500), island = place.Node(1000, 3000);
  place.Way({bend, place.Node(3950, 2000)}, {{"natural", "coastline"}});  // cut off before the edge
  place.Way({place.Node(-600, 900), place.Node(50, 2000), bend}, {{"natural", "coastline"}});  // goes on outside
  place.Way({island, place.Node(1000, 3400), place.Node(1600, 3400), place.Node(1600, 3000), island},
            {{"natural", "coastline"}});
  place.Node(500, 500, {{"amenity", "hospital"}, {"name", "General"}});
  place.Node(1500, 500, {{"amenity", "hospital"}, {"name", "Oak Nursing Home"}});
  place.Node(2500, 500, {{"amenity", "hospital"}, {"healthcare:speciality", "psychiatry"}});
  const Extract extract = place.Parse();
  const auto isSea = [&](double x, double y) {
    return std::ranges::any_of(extract.areas,
                               [&](const Area& a) { return a.IsWater() && a.Contains(TestExtract::ToPoint(x, y)); });
  };
  // The coast runs from west to east, so its right-hand side is the south. The third point is west
  // of the box, where the sea has to go on.
  EXPECT_TRUE(isSea(2000, 1600) && isSea(3000, 3200) && isSea(-500, 3000));
  // The island is drawn with its land on the left. The last point shows that the drawn line
  // doesn't count beyond the box: at x = -500 that line is at y = 1069, yet 1300 must still be
  // land, because the coast crosses the edge of the box only at y = 1915.
  EXPECT_FALSE(isSea(2000, 1400) || isSea(1300, 3200) || isSea(-500, 1300));
  const std::vector<Place> places = FindPlaces(extract);
  EXPECT_GE(std::ranges::count(places, "coastline", &Place::type), 3);
  // The nursing home is ruled out by its name and the psychiatric hospital by its speciality,
  // which leaves General.
  EXPECT_EQ(std::ranges::count(places, "hospital", &Place::type), 1);
}

TEST(AddedCity, KeepsTheLakesAndRiversThatItsExtractCuts) {
  const TestExtract::Tags lake = {{"type", "multipolygon"}, {"natural", "water"}};
  TestExtract place;
  place.Streets(100, 100, 10, 10);
  place.Streets(100, 3000, 10, 10);
  // A river from the west, which bends to the south; each of its shores is cut twice.
  const int64_t north = place.Way({place.Node(-500, 1500), place.Node(3000, 1500), place.Node(3000, 4500)}, {});
  // This shore stops 10 m before the southern edge of the box, while the other runs past it. Both
  // have to be closed into one river.
  const int64_t south = place.Way({place.Node(-500, 2500), place.Node(2000, 2500), place.Node(2000, 3990)}, {});
  const int64_t island = place.Rectangle(1000, 1800, 400, 400, {});
  // The river lacks part of its outline and one of its islands; what is there must still give
  // water with a hole.
  place.Relation({north, south, MISSING}, {island, MISSING}, lake);
  // Of this one an island is all that the extract holds, and of that one the outline is whole.
  place.Relation({MISSING}, {place.Rectangle(2000, 200, 50, 50, {})}, lake);
  // The lake reaches 1000 m past the eastern edge, and only an island of it is missing.
  place.Relation({place.Rectangle(3500, 500, 1500, 500, {})}, {MISSING}, lake);
  const Extract extract = place.Parse();
  const auto isWater = [&](double x, double y) {
    return std::ranges::any_of(extract.areas, [&](const Area& a) { return a.Contains(TestExtract::ToPoint(x, y)); });
  };
  EXPECT_TRUE(isWater(100, 2000) && isWater(2500, 2000) && isWater(2500, 3900) && isWater(3800, 700)) << "water";
  EXPECT_FALSE(isWater(500, 500) || isWater(500, 3500) || isWater(3500, 3500) || isWater(3300, 700)) << "land";
  // The second point is on the island whose lake is lost: without an outer shore there must be no
  // water, and the island itself must not turn into a lake.
  EXPECT_FALSE(isWater(1200, 2000) || isWater(2025, 225)) << "islands";
}

TEST(AddedCity, HasTheClimateOfItsLatitude) {
  corvantis::CityClimate north, south, equator;
  // Set beforehand to show that values which are already known are kept.
  north.windSpeed.fill(9);
  FillInClimate(north, 60), FillInClimate(south, -40), FillInClimate(equator, 0);
  EXPECT_LT(north.temperature.avg[0], 0);
  EXPECT_GT(north.temperature.avg[6], 10);
  EXPECT_EQ(north.windSpeed[3], 9);
  // Index 0 is January and 6 is July, so south of the equator the first has to be the warmer one.
  EXPECT_GT(south.temperature.avg[0], south.temperature.avg[6] + 8);
  EXPECT_GT(equator.temperature.absMin[0], 15);
}

}  // namespace
}  // namespace citydata
