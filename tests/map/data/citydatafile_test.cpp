/*
 * Checks how city data is turned into bytes and read back. One test fills a tile, writes it, reads
 * it and writes it again; the others build tiles by hand with msgpack, so that they can hold what
 * the writer itself would not produce. The helpers nest: Pack writes the outer map, PackRoad puts
 * a single road into it, and ReadRoad hands that to the reader and returns the road. Small
 * oddities must be read with defaults, while damaged tiles must end in a std::runtime_error. The
 * plain JSON reader is held to similar rules.
 */
#include "map/data/citydatafile.h"

#include <gtest/gtest.h>

#include <functional>
#include <msgpack.hpp>

#include "map/data/minigriddata.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

using namespace corvantis;

namespace {

using Packer = msgpack::packer<msgpack::sbuffer>;

// A tile with the given entries, as another program might write it.
std::string Pack(uint32_t entries, const std::function<void(Packer&)>& write) {
  // The number of entries goes out before the entries and isn't checked against them. The callback
  // must pack exactly that many pairs of key and value, or the tile is malformed.
  msgpack::sbuffer out;
  Packer packer(out);
  packer.pack_map(entries);
  write(packer);
  // Passes the length along, because packed bytes can include zeros that would otherwise end the
  // string.
  return {out.data(), out.size()};
}

// A tile with one road.
std::string PackRoad(uint32_t entries, const std::function<void(Packer&)>& write) {
  // The outer map has the single key "h" with an array of one road. The entries given by the
  // caller are those of the road, not of the tile.
  return Pack(1, [&](Packer& p) {
    p.pack("h");
    p.pack_array(1);
    p.pack_map(entries);
    write(p);
  });
}

std::shared_ptr<OsmRoute> ReadRoad(uint32_t entries, const std::function<void(Packer&)>& write) {
  // Throws std::out_of_range if the reader left the road out, so a test can't go on with a missing
  // road.
  return ReadCityData(PackRoad(entries, write))->highways.at(0);
}

}  // namespace

TEST(CityDataFile, KeepsEverything) {
  CityData data;
  // The id needs more than 32 bits. The coordinates are picked so that a float holds them exactly:
  // near 1477000 its steps are 0.125, so .25 and .5 survive.
  auto road = data.highways.emplace_back(std::make_shared<OsmRoute>());
  road->id = 4000000000000;
  road->x = {1477000.25f, 1477010.5f}, road->y = {7080000, 7080010};
  road->source = 1, road->target = -2;
  road->isOneWay = road->isBridge = true;
  road->roadClass = -50;
  road->name = "Große Straße";
  road->lengthM = 14.5f;
  auto building = data.buildings.emplace_back(std::make_shared<OsmBuilding>());
  building->x = building->y = {0, 1, 2, 3};
  building->height = 12, building->address = "Große Straße 1", building->amenity = "cafe";
  building->holes.push_back(std::make_shared<OsmShape>());
  building->holes[0]->x = building->holes[0]->y = {1, 2, 1};
  // The outline has four corners and the hole three, so 6 is the last of seven. The reader has to
  // count the corners of holes too, or it would refuse this triangle.
  building->tri = {0, 3, 6};
  auto poi = data.poi.emplace_back(std::make_shared<OsmPOI>());
  poi->type = "bank", poi->name = "Bank", poi->isBuilding = true, poi->meta = {"a", "b"};
  data.constructionAreas.push_back(std::make_shared<OsmPolygon>());
  data.minigridData = std::make_shared<MinigridData>();
  data.minigridData->resolution = 2;
  data.minigridData->fireFuel = {{0.5, 1}, {2, 3}};
  data.minigridData->hasWater = {{0, 1}, {1, 0}};
  data.intersectingAreas = {7, 8000000000};

  const std::string bytes = WriteCityData(data);
  const auto read = ReadCityData(bytes);

  EXPECT_EQ(read->highways[0]->name, road->name);
  EXPECT_EQ(read->highways[0]->x, road->x);
  EXPECT_EQ(read->highways[0]->roadClass, -50);
  EXPECT_TRUE(read->highways[0]->isOneWay);
  EXPECT_EQ(read->buildings[0]->holes[0]->x, building->holes[0]->x);
  EXPECT_EQ(read->minigridData->fireFuel, data.minigridData->fireFuel);
  EXPECT_EQ(read->intersectingAreas, data.intersectingAreas);
  // A written field that is lost or changed in reading makes the second writing differ. This
  // covers fields without a line above, such as the target of -2 or the height of 12.
  EXPECT_EQ(WriteCityData(*read), bytes) << "all the rest";
}

TEST(CityDataFile, TakesWhatOthersWrite) {
  const auto empty = ReadCityData(Pack(0, [](Packer&) {}));
  EXPECT_TRUE(empty->buildings.empty() && empty->highways.empty() && !empty->minigridData);

  const auto plain = ReadRoad(0, [](Packer&) {});
  EXPECT_FALSE(plain->isOneWay);
  EXPECT_EQ(plain->id, 0);
  // The limit itself counts as one way: 9999.9 is below it, 10000 is not. The cost alone decides
  // here, as the road has no other key.
  for (const auto& [cost, oneWay] : {std::pair{9999.9f, false}, {10000.0f, true}, {25000.0f, true}})
    EXPECT_EQ(ReadRoad(1, [&](Packer& p) { p.pack("rc").pack(cost); })->isOneWay, oneWay) << cost;
  // 65535 has the same 16 bits as -1, so a class written without a sign still comes back negative.
  EXPECT_EQ(ReadRoad(1, [](Packer& p) { p.pack("r").pack(65535); })->roadClass, -1);
  EXPECT_EQ(ReadRoad(2, [](Packer& p) { p.pack("id").pack(1).pack("id").pack(2); })->id, 2) << "the last one counts";

  // The unknown key comes first and has a nested map as its value. The reader must skip all of it,
  // or it would take the remains for the next keys. Whole numbers and doubles both end up as
  // floats, and a nil name leaves the default.
  const auto mixed = ReadRoad(4, [](Packer& p) {
    p.pack("unknown");
    p.pack_map(1);
    p.pack(1).pack(std::vector<std::vector<int>>{{1}, {2}});
    p.pack("x").pack(std::vector<int>{1, 2});
    p.pack("y").pack(std::vector<double>{1.5, 2});
    p.pack("n").pack_nil();
  });
  EXPECT_EQ(mixed->x, (std::vector<float>{1, 2}));
  EXPECT_EQ(mixed->name, "");

  // The nil road must vanish without leaving an empty pointer in the list. The traffic point has
  // just one of its values, which must not stop the reading.
  const auto gaps = ReadCityData(Pack(2, [](Packer& p) {
    p.pack("h");
    p.pack_array(1);
    p.pack_nil();
    p.pack("trafficSummaryPoints");
    p.pack_array(1);
    p.pack_map(1);
    p.pack("totalTraffic");
    p.pack_map(1);
    p.pack("emission").pack(0.5);
  }));
  EXPECT_TRUE(gaps->highways.empty()) << "missing entries are left out";
}

TEST(CityDataFile, RefusesDamagedTiles) {
  using namespace std::string_literals;
  const std::string huge = "\x81\xa1h\xdd\xff\xff\xff\xff";  // four thousand million roads in no bytes
  // The literals with zero bytes need the s suffix, since a string made from a plain literal ends
  // at the first zero. The million roads and nine million districts do have a byte for each entry
  // (1 << 20 and 9 << 20), so comparing the count with the bytes left isn't enough to refuse them.
  const std::vector<std::pair<const char*, std::string>> cases{
      {"nothing", ""},
      {"no map", "\x01"},
      {"more roads than bytes", huge},
      {"a million roads of a byte each", "\x81\xa1h\xdd\0\x10\0\0"s + std::string(1 << 20, '\x80')},
      {"nine million districts", "\x81\xa1i\xdd\0\x90\0\0"s + std::string(9 << 20, '\x01')},
      {"deep nesting", "\x81\xa1z" + std::string(100000, '\x91') + "\x01"},
      {"bytes after the end", Pack(0, [](Packer&) {}) + "x"},
      {"a key that is no text", Pack(1, [](Packer& p) { p.pack(1).pack(1); })},
      {"a fraction as id", PackRoad(1, [](Packer& p) { p.pack("id").pack(1.5f); })},
      {"nothing as id", PackRoad(1, [](Packer& p) { p.pack("id").pack_nil(); })},
      {"nothing as cost", PackRoad(1, [](Packer& p) { p.pack("rc").pack_nil(); })},
      {"a number as bool", PackRoad(1, [](Packer& p) { p.pack("b").pack(1); })},
      {"unequal coordinates", PackRoad(1,
                                       [](Packer& p) {
                                         // Two values for x and none for y.
                                         p.pack("x").pack(std::vector<int>{1, 2});
                                       })},
      {"a triangle outside", PackRoad(1,
                                      [](Packer& p) {
                                        // The road has no points, so even corner 0 lies outside.
                                        p.pack("tri").pack(std::vector<int>{0, 1, 2});
                                      })},
      {"a corner too few", PackRoad(1,
                                    [](Packer& p) {
                                      p.pack("tri").pack(std::vector<int>{0, 0});
                                    })},
      {"a corner too big", PackRoad(1,
                                    [](Packer& p) {
                                      // Cut to 32 bits, this last value would turn into 0 and look
                                      // like an ordinary corner.
                                      p.pack("tri").pack(std::vector<int64_t>{0, 0, 1ll << 32});
                                    })},
      {"a grid of another size", Pack(1,
                                      [](Packer& p) {
                                        p.pack("mg");
                                        p.pack_map(2);
                                        // A resolution of 2 calls for two rows of two, but the
                                        // second row has one cell.
                                        p.pack("r").pack(2).pack("f").pack(std::vector<std::vector<int>>{{1, 2}, {1}});
                                      })},
  };
  // std::bad_alloc is not a std::runtime_error, so a reader that runs out of memory over a huge
  // count fails here.
  for (const auto& [what, bytes] : cases) EXPECT_THROW(ReadCityData(bytes), std::runtime_error) << what;

  CityData data;
  data.highways.push_back(std::make_shared<OsmRoute>());
  data.highways[0]->x = data.highways[0]->y = {1, 2, 3};
  data.highways[0]->name = "Road";
  const std::string whole = WriteCityData(data);
  // Tries each cut from no bytes up to one byte short. The full length is left out because it is
  // valid.
  for (size_t size = 0; size < whole.size(); ++size)
    EXPECT_THROW(ReadCityData(whole.substr(0, size)), std::runtime_error) << size << " bytes";
}

TEST(CityDataFile, ReadsPlainJson) {
  const auto data = ReadCityDataJson(
      R"({"highways":[{"id":5,"x":[1,2],"y":[3,4],"name":"Road","isOneWay":true}, null],"intersectingAreas":[9]})");
  // The null is skipped, so one road remains. The lines below index it and must not run without
  // it.
  ASSERT_EQ(data->highways.size(), 1u);
  EXPECT_EQ(data->highways[0]->y, (std::vector<float>{3, 4}));
  EXPECT_TRUE(data->highways[0]->isOneWay);
  EXPECT_EQ(data->intersectingAreas, std::vector<int64_t>{9});
  EXPECT_THROW(ReadCityDataJson(R"({"highways":[{"x":[1]}]})"), std::runtime_error);
  EXPECT_ANY_THROW(ReadCityDataJson("{"));
}
