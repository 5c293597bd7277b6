#include "map/loading/dataloader.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "config/webserviceconfig.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/ui/screen.h"
#include "map/data/citydataparser.h"
#include "map/data/tilefiles.h"
#include "map/loading/loadingprogress.h"
#include "map/mapfailure.h"
#include "map/records/builtincities.h"
#include "map/shapes/ways.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

constexpr size_t LARGEST_TILE = 32 << 20;
constexpr int FIRST_PERCENT = 20, PERCENT_OF_TILES = 20;

// The first that is there and whole; else null.
std::shared_ptr<CityData> ReadFirst(const std::vector<std::filesystem::path>& files, DataFormat format) {
  for (const auto& file : files) try {
      if (std::filesystem::exists(file)) return DecodeTile(engine::ReadFile(file, LARGEST_TILE), format);
    } catch (const std::exception& failure) {
      engine::LogWarning(file.string() + ": " + failure.what());
    }
  return nullptr;
}

std::string StageText(bool downloaded, bool isReloading) {
  if (downloaded) return LXManager::Get("text.descriptions.downloading_data_tile");
  return LXManager::GetFormat(
      "text.descriptions.loading_data_tile",
      LXManager::Get(isReloading ? "text.descriptions.reloading" : "text.descriptions.loading"));
}

}  // namespace

DataLoader::DataLoader(const MapGrid& grid, DataFormat format, bool isReloading)
    : list(grid.Count()), grid_(grid), format_(format), isReloading_(isReloading), downloader_(format) {}

engine::Routine DataLoader::Load() {
  const bool isPortrait = Config::instance().playerConfig.options.graphics.screenOrientation ==
                          static_cast<int>(engine::ScreenOrientation::PORTRAIT);
  Analytics::LogEvent({"Orientation", "Playing", "Landscape", !isPortrait});
  const Analytics::Stopwatch loading;
  std::vector<engine::Routine> underWay;
  for (int row = 0; row < grid_.gridSpanH; ++row)
    for (int column = 0; column < grid_.gridSpanW; ++column) underWay.push_back(LoadTile(column, row));
  co_await engine::All(std::move(underWay));
  loading.Log("Atlavend", "tilesLoading",
              downloaded_ == 0         ? "fromDisk"
              : downloaded_ == loaded_ ? "fromServer"
                                       : "fromDiskAndServer");

  const Analytics::Stopwatch merging;
  auto merge = [tiles = list, grid = grid_](std::stop_token) {
    auto all = CityDataParser::merge(tiles);
    Ways::MarkBoundaryHighways(grid.topLeft, grid.Corner(), *all);
    return all;
  };
  merged = co_await engine::OnWorker(std::move(merge));
  merging.Log("Atlavend", "merge", std::to_string(list.size()));
}

engine::Routine DataLoader::LoadTile(int column, int row) {
  const GeoTile tile = grid_.At(column, row);
  auto read = [files = FilesOf(tile), format = format_](std::stop_token) { return ReadFirst(files, format); };
  if (auto data = co_await engine::OnWorker(std::move(read))) co_return Add(std::move(data), column, row, false);

  const RoutineResponse<std::string> download;
  co_await downloader_.DownloadDataQueued(tile, download);
  if (download.responseObject.empty())
    throw MapFailure(
        grid_.city.starts_with(BuiltinCities::PLAYERS_PREFIX) ? MapFailure::TOWN_REMOVED : MapFailure::DATA_MISSING,
        "No map data for " + tile.ToString());
  auto decode = [download, format = format_](std::stop_token) { return DecodeTile(download.responseObject, format); };
  Add(co_await engine::OnWorker(std::move(decode)), column, row, true);
}

std::vector<std::filesystem::path> DataLoader::FilesOf(const GeoTile& tile) const {
  const WebServiceConfig& config = *Config::instance().devConfig.webService;
  std::vector<std::filesystem::path> files;
  if (!config.skipBuiltin) files.push_back(TileFiles::Builtin(tile, ExtForFormat(format_), grid_.city));
  if (!config.skipCache) files.push_back(downloader_.CacheFile(tile));
  return files;
}

void DataLoader::Add(std::shared_ptr<CityData> data, int column, int row, bool downloaded) {
  data->localX = column;
  data->localY = row;
  list[row * grid_.gridSpanW + column] = std::move(data);
  ++loaded_;
  downloaded_ += downloaded;
  LoadingProgress::SetProgress(
      engine::Format("{0} [{1}/{2}]", StageText(downloaded, isReloading_), loaded_, list.size()),
      static_cast<float>(FIRST_PERCENT + loaded_ * PERCENT_OF_TILES / grid_.Count()));
}

}  // namespace corvantis
