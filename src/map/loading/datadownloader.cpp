#include "map/loading/datadownloader.h"

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "engine/text/format.h"
#include "map/data/tilefiles.h"

namespace corvantis {

std::filesystem::path DataDownloader::CacheFile(const GeoTile& tile) const {
  return TileFiles::Cached(tile, ExtForFormat(format_));
}

std::string DataDownloader::GetRequestParams(const GeoTile& tile) const {
  return engine::Format("CityDataTileSlim?tx={0}&ty={1}&zoom={2}&{3}", tile.tx, tile.ty, tile.zoom,
                        Config::instance().devConfig.webService->dataTileFilters);
}

std::string DataDownloader::GetRequestDir(const GeoTile& tile) const {
  return engine::Format("data_slim/{0}-{1}-{2}.bytes", tile.tx, tile.ty, tile.zoom);
}

WebServiceManager::Check DataDownloader::ContentCheck() const {
  return [format = format_](const std::string& body) { DecodeTile(body, format); };
}

int DataDownloader::MaxConcurrentRequests() const {
  return Config::instance().devConfig.webService->maxDataConcurrentRequests;
}

}  // namespace corvantis
