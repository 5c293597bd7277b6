#pragma once
#include "map/loading/dataformat.h"
#include "map/loading/mapdownloader.h"

namespace corvantis {

// Fetches the tiles of map data that the game doesn't ship with.
class DataDownloader : public MapDownloader {
 public:
  explicit DataDownloader(DataFormat format) : format_(format) {}

  std::filesystem::path CacheFile(const GeoTile& tile) const override;

 private:
  std::string GetRequestParams(const GeoTile& tile) const override;
  std::string GetRequestDir(const GeoTile& tile) const override;
  WebServiceManager::Check ContentCheck() const override;
  int MaxConcurrentRequests() const override;
  bool QueuesAnew() const override { return true; }

  DataFormat format_;
};

}  // namespace corvantis
