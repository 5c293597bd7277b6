#pragma once
#include "map/loading/mapdownloader.h"

namespace corvantis {

// Fetches tiles as vector pictures, which aren't kept.
class SVGDownloader final : public MapDownloader {
 public:
  std::filesystem::path CacheFile(const GeoTile&) const override { return {}; }

 private:
  std::string GetRequestParams(const GeoTile& tile) const override;
  std::string GetRequestDir(const GeoTile& tile) const override;
  WebServiceManager::Check ContentCheck() const override { return {}; }
  int MaxConcurrentRequests() const override;
};

}  // namespace corvantis
