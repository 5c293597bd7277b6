/*
 * Loads whole cities without a window and checks the result, the failures and what is left after a
 * stop. ShippedCity drives through each built-in city, RepeatsExactly compares several loads of
 * one, and the Generation tests disturb a load through its districts, the settings or a local
 * server. A load advances as the game's frames are run, so the tests step frames until it is over.
 * Settings and districts are shared within a test, so a change to them holds for the loads after
 * it until it is undone.
 */
#include "city/citytilemap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "city/cityarea.h"
#include "city/district.h"
#include "config/cityconfig.h"
#include "config/gameconfig.h"
#include "config/webserviceconfig.h"
#include "core/geo/streetaddress.h"
#include "engine/files/file.h"
#include "map/data/citydatafile.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "map/data/tilefiles.h"
#include "map/imagery/tilegrid.h"
#include "map/loading/loadingprogress.h"
#include "map/mapfailure.h"
#include "map/paths/path.h"
#include "map/records/districtbounds.h"
#include "map/roads/roadgraph.h"
#include "support/builtincity.h"
#include "support/httpserver.h"
#include "support/loadedcity.h"

namespace corvantis {
namespace {

using engine::Vector3;

// The last two are lower bounds, so the map data may grow without a change here. leastRoads is
// compared with half the number of nav connections.
struct Shipped {
  const char* id;
  size_t districts, leastRoads, leastJunctions;
};

class ShippedCity : public testing::TestWithParam<Shipped> {};
// The id ends up in the test's name, where GoogleTest accepts letters, digits and underscores, so
// an id with a hyphen would need another name.
INSTANTIATE_TEST_SUITE_P(All, ShippedCity,
                         testing::Values(Shipped{"neubrandenburg", 12, 6000, 5000},
                                         Shipped{"liechtenstein", 10, 2800, 2400}, Shipped{"oswego", 5, 800, 500}),
                         [](const auto& city) { return std::string(city.param.id); });

// The junctions farthest to the east, west, north and south of those on the districts' larger roads.
std::vector<Vector3> FarEnds(const CityArea& city) {
  // Roads open both ways are used, since each of these junctions serves both as a start and as a
  // target. At least one must be found, because minmax of an empty range is undefined.
  std::vector<Vector3> junctions;
  for (const auto& district : city.districts)
    for (const auto& road : district->NavConnections())
      if (road->roadClass > 0 && road->roadClass < 40 && !road->isOneWay) junctions.push_back(road->from->position);
  const auto [west, east] = std::ranges::minmax(junctions, {}, &Vector3::x);
  const auto [south, north] = std::ranges::minmax(junctions, {}, &Vector3::z);
  return {west, east, south, north};
}

// Judged by the map's data, not by the graph that was made of it.
void ExpectLawful(const Path& path, const CityData& data) {
  // Pairs of junctions in the direction of travel: a one-way road from 1 to 2 adds (1, 2), any
  // other adds (2, 1) as well.
  std::set<std::pair<int64_t, int64_t>> allowed;
  for (const auto& road : data.highways) {
    allowed.emplace(road->source, road->target);
    if (!road->isOneWay) allowed.emplace(road->target, road->source);
  }
  const NavNode* last = nullptr;
  for (const CityPointNode* node : path.nodes) {
    // Nodes that aren't junctions are passed over, so each junction is compared with the junction
    // before it. The first has none before it and passes.
    if (!node->navNode) continue;
    EXPECT_TRUE(!last || allowed.contains({last->id, node->navNode->id})) << "to junction " << node->navNode->id;
    last = node->navNode;
  }
}

TEST_P(ShippedCity, LoadsAndCanBeDrivenThrough) {
  HeadlessGame game;
  const LoadedCity city(game, GetParam().id);
  const CityTileMap& map = *city.map;
  EXPECT_EQ(map.cityArea->districts.size(), GetParam().districts);
  EXPECT_GE(map.roadGraph->GetNavConnections().size() / 2, GetParam().leastRoads);
  EXPECT_GE(map.roadGraph->GetNavNodes().size(), GetParam().leastJunctions);
  // The pictures reach one tile beyond the grid on each side: a grid of 3 by 2 has 5 * 4 = 20.
  EXPECT_EQ(map.tileGrid->TotalGraphicsTiles(), (map.grid.gridSpanW + 2) * (map.grid.gridSpanH + 2));
  EXPECT_EQ(Config::instance().devConfig.game->maxDistanceFromTargetToFindPath, 1.5f);

  const bool isNumberFirst = city.map->districtBounds->areas.front()->isoCode == "US";
  for (const NavConnection& road : map.roadGraph->GetNavConnections())
    if (const std::string address = road.GetAddress(); !address.empty() && !HasNoHouses(address)) {
      // With the number first, the first character has to be a digit; otherwise the last word must
      // hold one. In an address without a space rfind gives npos, and npos + 1 is 0, so the whole
      // of it is searched.
      const std::string number = isNumberFirst ? address.substr(0, 1) : address.substr(address.rfind(' ') + 1);
      EXPECT_NE(number.find_first_of("0123456789"), number.npos) << address;
    }

  const std::vector<Vector3> ends = FarEnds(*map.cityArea);
  // The four ends make 16 pairs, among them each end with itself, where the limit of four times
  // the distance is 0.
  for (const Vector3 from : ends)
    for (const Vector3 to : ends) {
      const auto path = PathFinder::Current().StartPath(from, to);
      // The search goes on while frames run, so the path may be read only after isDone.
      game.RunUntil([&] { return path->isDone; });
      EXPECT_TRUE(path->reachesTarget);
      EXPECT_LE(path->GetTotalLength(), 4 * Distance(from, to));
      ExpectLawful(*path, *map.cityData);
    }
}

// All that a load leaves to chance or to the pace of workers.
std::string Outcome(const CityTileMap& map, const SpawnedPois& added) {
  // The frame number shows whether the load took equally many frames.
  std::string text = std::to_string(engine::TheClock().Frame());
  for (const NavConnection& road : map.roadGraph->GetNavConnections()) text += road.name + std::to_string(road.cost);
  for (const Station& station : map.cityArea->Stations()) text += station.poi->GetName();
  for (const PoiToSpawn& place : added.pois) text += place.poi->GetName();
  // The next random number depends on how many were drawn before, so it betrays a draw too many
  // even where names and costs agree. Drawing it moves the generator on, hence it comes last.
  return text + std::to_string(engine::Chance().Next());
}

TEST(CityTileMap, RepeatsExactly) {
  std::set<std::string> outcomes;
  for (int run = 0; run < 3; ++run) {
    // Each run gets a game of its own, so nothing drawn or counted in one run reaches the next.
    HeadlessGame game;
    const LoadedCity city(game, "oswego");
    outcomes.insert(Outcome(*city.map, *city.spawnedPois));
  }
  EXPECT_EQ(outcomes.size(), 1u);
}

class Generation : public testing::Test {
 protected:
  // The progress is static and would otherwise still hold what the test before left.
  Generation() { LoadingProgress::Reset(); }

  // Runs one load to its end and returns its message, or nullopt if the city was loaded. The map
  // is destroyed before returning, so a test can call this several times in a row.
  std::optional<std::string> FailureOf(std::shared_ptr<DistrictsData> districts) {
    LoadedCity city(std::move(districts));
    game.RunUntil([&] { return city.IsOver(); });
    // A load that is over must stay so: in these frames a late success after a failure, or the
    // reverse, would show up and break the check below.
    for (int frame = 0; frame < 30; ++frame) game.application.Frame();
    EXPECT_NE(city.loaded, city.failure.has_value());
    city.map->Object().Destroy();
    return city.failure;
  }

  // Declared first, so the game exists before the settings and districts are fetched and is
  // destroyed after them.
  HeadlessGame game;
  DevConfig& config = Config::instance().devConfig;
  const std::shared_ptr<DistrictsData> oswego = BuiltinCities::ReadDistricts("oswego");
};

TEST_F(Generation, ShowsItsStagesAndLeavesNothingBehind) {
  LoadedCity city(oswego);
  std::set<float> percents{LoadingProgress::Percent()};
  // The comma notes the percentage each time the condition is tested, then lets IsOver decide. The
  // set drops repeated readings.
  game.RunUntil([&] { return percents.insert(LoadingProgress::Percent()), city.IsOver(); });
  EXPECT_THAT(percents, testing::IsSupersetOf({20.f, 40.f, 60.f, 75.f, 90.f}));
  EXPECT_LT(*percents.rbegin(), 92);

  // Weak pointers watch the parts without owning them; a shared_ptr kept here would itself keep
  // them alive and fail the test.
  const std::vector<std::weak_ptr<void>> parts{city.map->cityData, city.map->cityData->highways[0], city.map->roadGraph,
                                               city.map->cityArea, city.map->cityArea->districts[0]};
  city.map->Object().Destroy();
  game.application.Frame();
  for (const auto& part : parts) EXPECT_TRUE(part.expired());
  EXPECT_FALSE(PathFinder::Exists());
}

TEST_F(Generation, NeedsEnoughRoadsThatCanBeReachedInTheDistrictsOrAroundThem) {
  const auto smallest = *std::ranges::min_element(oswego->areas, {}, &DistrictBounds::roads);
  EXPECT_EQ(FailureOf(oswego->WithAreas({smallest})), std::nullopt) << "it is offered for a start";
  // As many roads are demanded as the data holds. The graph leaves some out, so even the whole
  // city falls short.
  config.cityGeometry->minRoadsCount = static_cast<int>(BuiltinCity("oswego").data->highways.size());
  EXPECT_EQ(FailureOf(oswego), LXManager::Get(MapFailure::NOT_ENOUGH_ROADS)) << "some can't be reached";
}

TEST_F(Generation, ABarePlaceIsOneDistrict) {
  config.cityGeometry->minRoadsCount = 1;
  const MapGrid whole = MapGrid::Covering(oswego->areas);
  CityTileMap& map = game.application.world.Create("map").Add<CityTileMap>();
  map.GenerateFromPlace(oswego->lat, oswego->lon, 1, 1, "oswego", std::make_shared<SpawnedPois>());
  bool isLoaded = false;
  // Subscribing after the call is early enough, because the load finishes in the frames that
  // RunUntil runs.
  map.MapLoaded.Add(&map, [&](CityTileMap&) { isLoaded = true; });
  game.RunUntil([&] { return isLoaded; });
  EXPECT_GE(map.grid.topLeft.tx, whole.topLeft.tx);
  EXPECT_THAT(map.cityArea->GetAreasNames(), testing::ElementsAre("default"));
  EXPECT_TRUE(map.cityArea->GetClosestRoad({2, 0, -2}));
}

TEST_F(Generation, TellsThePlayerWhyItFailed) {
  EXPECT_EQ(FailureOf(nullptr), LXManager::Get(MapFailure::DAMAGED));
  // Without the built-in data and with no server set up, the tiles can't be had from anywhere.
  config.webService->skipBuiltin = true;
  EXPECT_EQ(FailureOf(oswego), LXManager::Get(MapFailure::DATA_MISSING));
  config.webService->skipBuiltin = false;
  // The areas are shared by all loads of this test, so the name has to be put back before the next
  // case.
  for (const auto& area : oswego->areas) area->city = "my_village_1_2";
  EXPECT_EQ(FailureOf(oswego), LXManager::Get(MapFailure::TOWN_REMOVED));
  for (const auto& area : oswego->areas) area->city = "oswego";

  // A district of no width holds no road.
  oswego->areas.resize(1);
  OsmPolygon& line = *oswego->areas[0]->bounds[0];
  line.x = {oswego->bbox.xMin, oswego->bbox.xMax};
  line.y = {oswego->bbox.yMin, oswego->bbox.yMax};
  EXPECT_EQ(FailureOf(oswego), LXManager::Get(MapFailure::NOT_ENOUGH_ROADS));
}

// Shapes that are well formed, but that no map would have.
void Mangle(CityData& tile, engine::RandomSource& random) {
  // Six of the 60 draws do harm, so about one road in ten is changed, each kind of harm striking
  // one in sixty.
  for (const auto& road : tile.highways) switch (random.Below(60)) {
      case 0:
        road->target = road->source;
        break;
      case 1:
        road->x.back() = 2e7f, road->y.front() = -2e7f;
        break;
      case 2:
        // All points fall together, so the road has no length and no direction.
        road->x.assign(road->x.size(), road->x[0]), road->y.assign(road->y.size(), road->y[0]);
        break;
      case 3:
        // The cut to 16 bits gives any class, negative ones included.
        road->roadClass = static_cast<int16_t>(random.Next());
        break;
      case 4:
        road->source = INT64_MIN, road->target = INT64_MAX;
        break;
      case 5:
        // The name has a byte that isn't valid UTF-8, a format placeholder and an unclosed tag.
        // NAN makes each ordered comparison with the length false.
        road->name = "\xff{0}<b", road->lengthM = NAN;
        break;
    }
  for (const auto& place : tile.poi)
    if (random.Below(5) == 0) place->x = {-2e7f}, place->y = {2e7f}, place->tri = {}, place->holes = {};
}

TEST_F(Generation, TakesAWholeCityFromAServerThatHasNoImageryAndAbsurdShapes) {
  const HttpServer server([](const HttpServer::Request& request) {
    long x = 0, y = 0;
    // Whatever isn't a request for a data tile is taken for one for a picture and gets a body that
    // is no image.
    if (std::sscanf(request.target.c_str(), "/data_slim/%ld-%ld-14", &x, &y) != 2)
      return HttpServer::Reply{.body = "no picture"};
    const auto tile =
        ReadCityData(engine::ReadFile(TileFiles::Builtin(GeoTiling::tileForXY(x, y, 14), "bytes", "oswego")));
    // Seeded by the tile's position, so a tile is mangled alike in whatever order the requests
    // arrive.
    engine::SeededRandom random(x * y);
    Mangle(*tile, random);
    return HttpServer::Reply{.body = WriteCityData(*tile)};
  });
  config.webService->cdnAdresses = {server.Address("")};
  // Otherwise the built-in tiles would be used and the mangled ones not asked for.
  config.webService->skipBuiltin = true;
  EXPECT_EQ(FailureOf(oswego), std::nullopt);
}

TEST_F(Generation, CanBeStoppedInAnyFrameWithoutHarmToTheNext) {
  // Each round lets the load run one frame longer than the last, until one finishes by itself. A
  // load that takes n frames is thus broken off n times, at 0 to n - 1.
  for (int frames = 0;; ++frames) {
    LoadedCity city(oswego);
    for (int frame = 0; frame < frames; ++frame) game.application.Frame();
    if (city.IsOver()) {
      EXPECT_TRUE(city.loaded);
      break;
    }
    // Odd rounds stop the load and wait for anything that comes late; even rounds destroy the map
    // in the middle of its work.
    if (frames % 2) {
      city.map->StopGeneration();
      for (int frame = 0; frame < 30; ++frame) game.application.Frame();
    }
    // A stopped load reports neither success nor failure.
    EXPECT_FALSE(city.IsOver());
    city.map->Object().Destroy();
    game.application.world.EndFrame();
  }
}

TEST_F(Generation, StopsItsDownloads) {
  const HttpServer server([](const auto&) { return HttpServer::Reply{.fault = HttpServer::Fault::HANG}; });
  *config.webService = {.timeout = 100'000, .cdnAdresses = {server.Address("")}, .skipBuiltin = true};
  LoadedCity city(oswego);
  // As many requests as may run at once, so the stop comes when all places are taken by downloads
  // that hang.
  const size_t atOnce = config.webService->maxDataConcurrentRequests + config.webService->maxGraphicConcurrentRequests;
  while (server.Requests().size() < atOnce) game.FrameBesideWorkers();
  city.map->StopGeneration();
  game.FrameBesideWorkers();
  // The server doesn't reply and the timeout is long, so the wait ends soon only if the stop has
  // broken off the downloads.
  game.application.jobs.WaitForAll();
  EXPECT_FALSE(city.IsOver());
}

TEST_F(Generation, HasFourCorners) {
  auto& map = game.application.world.Create("map").Add<CityTileMap>();
  map.grid = {{}, 3, 2};
  std::set<std::pair<float, float>> corners;
  // If the four corners are equally likely, the chance that 50 draws miss one is about two in a
  // million.
  for (int draw = 0; draw < 50; ++draw) {
    const Vector3 corner = map.RandomCorner();
    corners.emplace(corner.x, corner.z);
  }
  // A tile is 4 units wide, so 3 by 2 tiles reach to 12 in x and to -8 in z.
  EXPECT_EQ(corners, (std::set<std::pair<float, float>>{{0, 0}, {12, 0}, {0, -8}, {12, -8}}));
}

}  // namespace
}  // namespace corvantis
