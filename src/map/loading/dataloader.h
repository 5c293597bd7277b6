#pragma once
#include <memory>
#include <vector>

#include "map/data/mapgrid.h"
#include "map/loading/datadownloader.h"

namespace corvantis {

// Gets the map data of one grid: each tile from the game's own files, else from the cache, else from the servers.
class DataLoader {
 public:
  DataLoader(const MapGrid& grid, DataFormat format, bool isReloading = false);

  // Once. Moves the loading bar from 20 to 40, and throws a MapFailure as soon as a tile can't be had.
  engine::Routine Load();

  std::vector<std::shared_ptr<CityData>> list;  // row by row
  std::shared_ptr<CityData> merged;

 private:
  engine::Routine LoadTile(int column, int row);
  std::vector<std::filesystem::path> FilesOf(const GeoTile& tile) const;
  void Add(std::shared_ptr<CityData> data, int column, int row, bool downloaded);

  const MapGrid grid_;
  const DataFormat format_;
  const bool isReloading_;
  DataDownloader downloader_;
  int loaded_ = 0, downloaded_ = 0;
};

}  // namespace corvantis
