#include "map/loading/dataloader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

#include "config/webserviceconfig.h"
#include "engine/data/json.h"
#include "map/data/citydatafile.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmroute.h"
#include "map/data/tilefiles.h"
#include "map/loading/loadingprogress.h"
#include "map/mapfailure.h"
#include "support/headlessgame.h"
#include "support/httpserver.h"
#include "support/testfolders.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::StartsWith;
using Fault = HttpServer::Fault;
using Reply = HttpServer::Reply;

const GeoTile FIRST = GeoTiling::tileForXY(9000, 5000, MapGrid::ZOOM);

// A tile with one road, which runs east from inside the first tile.
CityData TileWithRoad(int64_t id, float length = 100) {
  CityData tile;
  OsmRoute& road = *tile.highways.emplace_back(std::make_shared<OsmRoute>());
  road.id = id;
  road.x = {FIRST.mx + 10, FIRST.mx + 10 + length};
  road.y = {-FIRST.my - 10, -FIRST.my - 10};
  return tile;
}
std::string Bytes(int64_t id, float length = 100) { return WriteCityData(TileWithRoad(id, length)); }

class Loading : public testing::Test {
 protected:
  Loading() { LoadingProgress::Reset(); }

  void Ship(int column, int row, const std::string& bytes, const char* extension = "bytes") {
    engine::WriteFile(TileFiles::Builtin(grid.At(column, row), extension), bytes);
  }
  std::shared_ptr<CityData> Load(DataFormat format = DataFormat::MSGPACK, bool isReloading = false) {
    DataLoader loader(grid, format, isReloading);
    game.Run(loader.Load());
    return loader.merged;
  }
  std::vector<int64_t> LoadRoads() {
    const auto merged = Load();
    std::vector<int64_t> ids;
    for (const auto& road : merged->highways) ids.push_back(road->id);
    return ids;
  }

  HeadlessGame game;
  TestFolders folders;
  WebServiceConfig& config = *Config::instance().devConfig.webService;
  MapGrid grid{FIRST, 1, 1};
};

TEST_F(Loading, MergesRowByRowWhereverTheTilesComeFrom) {
  grid = {FIRST, 2, 2};
  const HttpServer server([](const auto&) { return Reply{.body = Bytes(1)}; });
  config.generateAddresses = {server.Address("")};
  config.dataTileFilters = "only=roads";
  engine::WriteFile(folders.User() / "Maps/tile_tx9001_ty5000_z14_v1.0.bytes", Bytes(2));
  Ship(0, 1, Bytes(3, 9000));
  Ship(1, 1, Bytes(4));

  const auto merged = Load();
  ASSERT_EQ(merged->highways.size(), 4u);
  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(merged->highways[i]->id, i + 1);
    EXPECT_EQ(merged->highways[i]->boundary, i == 2);
  }
  ASSERT_EQ(server.Requests().size(), 1u);
  EXPECT_THAT(server.Requests()[0].target, StartsWith("/CityDataTileSlim?tx=9000&ty=5000&zoom=14&only=roads"));
  EXPECT_EQ(LoadingProgress::Percent(), 40);
  EXPECT_EQ(LoadingProgress::Stage(), "Downloading the map [4/4]");
}

TEST_F(Loading, ReadsJsonAndSaysWhenItReloads) {
  Ship(0, 0, engine::WriteRecord(TileWithRoad(5)), "json");
  EXPECT_EQ(Load(DataFormat::JSON, true)->highways.at(0)->id, 5);
  EXPECT_EQ(LoadingProgress::Stage(), "Reloading the map [1/1]");
}

TEST_F(Loading, DownloadsOnceUnlessToldToSkipFiles) {
  const HttpServer server([id = 10](const auto&) mutable { return Reply{.body = Bytes(++id)}; });
  config.cdnAdresses = {server.Address("")};
  Ship(0, 0, Bytes(1));
  EXPECT_THAT(LoadRoads(), ElementsAre(1));
  config.skipBuiltin = true;
  EXPECT_THAT(LoadRoads(), ElementsAre(11));
  EXPECT_THAT(LoadRoads(), ElementsAre(11));
  config.skipCache = true;
  EXPECT_THAT(LoadRoads(), ElementsAre(12));
  EXPECT_THAT(server.Requests()[0].target, StartsWith("/data_slim/9000-5000-14.bytes?"));
}

TEST_F(Loading, GetsPastDamagedFilesAndACacheThatCantBeWritten) {
  const HttpServer server([](const auto&) { return Reply{.body = Bytes(7)}; });
  config.cdnAdresses = {server.Address("")};
  Ship(0, 0, Bytes(1).substr(0, 9));
  const auto cached = TileFiles::Cached(FIRST, "bytes");
  engine::WriteFile(cached, "");
  EXPECT_THAT(LoadRoads(), ElementsAre(7));
  EXPECT_EQ(engine::ReadFile(cached), Bytes(7));

  std::filesystem::remove_all(cached.parent_path());
  engine::WriteFile(cached.parent_path(), "a file in the folder's place");
  EXPECT_THAT(LoadRoads(), ElementsAre(7));
}

TEST_F(Loading, PassesOverBadServersAndKeepsNothingOfThem) {
  CityData tower = TileWithRoad(1);
  tower.buildings.emplace_back(std::make_shared<OsmBuilding>())->height = INFINITY;
  const std::vector<Reply> cases{
      {.status = 500, .body = Bytes(1)},
      {.body = ""},
      {.body = "<html></html>"},
      {.body = "\x81\xa1h\xdd\xff\xff\xff\xff"},  // four thousand million roads in no bytes
      {.body = "\x81\xa1z" + std::string(100'000, '\x91') + "\x01"},
      {.body = Bytes(1, NAN)},
      {.body = Bytes(1, 1e30f)},
      {.body = WriteCityData(tower)},
      {.body = Bytes(1), .fault = Fault::BREAK_OFF},
      {.body = Bytes(1), .fault = Fault::NONSENSE},
      {.fault = Fault::HANG},
  };
  config.timeout = 1;
  config.skipCache = true;
  const HttpServer good([](const auto&) { return Reply{.body = Bytes(2)}; });
  config.generateAddresses = {good.Address("")};
  for (size_t i = 0; i < cases.size(); ++i) {
    const HttpServer bad([&](const auto&) { return cases[i]; });
    config.cdnAdresses = {bad.Address("")};
    EXPECT_THAT(LoadRoads(), ElementsAre(2)) << "case " << i;
    EXPECT_EQ(bad.Requests().size(), 1u) << "case " << i;
    EXPECT_EQ(engine::ReadFile(TileFiles::Cached(FIRST, "bytes")), Bytes(2)) << "case " << i;
  }
}

TEST_F(Loading, DropsRoadsThatAreNoLines) {
  CityData tile = TileWithRoad(1);
  tile.highways.push_back(std::make_shared<OsmRoute>());
  Ship(0, 0, WriteCityData(tile));
  EXPECT_THAT(LoadRoads(), ElementsAre(1));
}

TEST_F(Loading, TriesAgainButNotForEver) {
  EXPECT_THROW(Load(), MapFailure) << "without servers";

  const HttpServer server([count = 0](const auto&) mutable {
    return Reply{.status = ++count < 2 * MapDownloader::MAX_TRIES ? 503 : 200, .body = Bytes(1)};
  });
  config.cdnAdresses = {server.Address("")};
  const double start = engine::TheClock().Time();
  EXPECT_THROW(Load(), MapFailure);
  EXPECT_EQ(std::ssize(server.Requests()), MapDownloader::MAX_TRIES);
  EXPECT_GT(engine::TheClock().Time() - start, 0.3) << "pauses between the tries";
  EXPECT_FALSE(std::filesystem::exists(TileFiles::Cached(FIRST, "bytes")));
  EXPECT_THAT(LoadRoads(), ElementsAre(1));
}

TEST_F(Loading, AsksForThreeTilesAtATimeAndCanBeStoppedWhileAServerHangs) {
  grid = {FIRST, 5, 2};
  const HttpServer server([](const auto&) { return Reply{.fault = Fault::HANG}; });
  config.cdnAdresses = {server.Address("")};
  config.timeout = 100'000;
  {
    DataLoader loader(grid, DataFormat::MSGPACK);
    engine::Routine loading = loader.Load();
    loading.Step();
    game.application.jobs.WaitForAll();
    for (int frame = 0; frame < 5; ++frame) loading.Step();
    server.WaitForRequests(3);
  }
  game.application.jobs.WaitForAll();
  std::vector<std::string> asked;
  for (const auto& request : server.Requests()) asked.push_back(request.target.substr(11, 9));
  EXPECT_THAT(asked, testing::UnorderedElementsAre("9000-5000", "9001-5000", "9002-5000"));
}

TEST_F(Loading, GivesUpAllWaitingTilesWhenNoServerAnswers) {
  const HttpServer server([](const auto&) { return Reply{.body = "?", .fault = Fault::NONSENSE}; });
  config.cdnAdresses = {server.Address("")};
  DataDownloader downloader(DataFormat::MSGPACK);
  constexpr int TILES = 200;
  std::vector<engine::Routine> downloads;
  for (int i = 0; i < TILES; ++i) downloads.push_back(downloader.DownloadDataQueued(grid.At(i, 0), {}));
  game.Run(engine::All(std::move(downloads)));
  EXPECT_LT(std::ssize(server.Requests()), config.maxDataConcurrentRequests * (MapDownloader::MAX_TRIES + 1));
}

}  // namespace
}  // namespace corvantis
