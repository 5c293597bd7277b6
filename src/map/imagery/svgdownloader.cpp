#include "map/imagery/svgdownloader.h"

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "engine/text/format.h"

namespace corvantis {

std::string SVGDownloader::GetRequestParams(const GeoTile& tile) const {
  return engine::Format("MapTile?tx={0}&ty={1}&zoom={2}", tile.tx, tile.ty, tile.zoom);
}

std::string SVGDownloader::GetRequestDir(const GeoTile& tile) const {
  return engine::Format("svg/{0}-{1}-{2}.svg", tile.tx, tile.ty, tile.zoom);
}

int SVGDownloader::MaxConcurrentRequests() const {
  return Config::instance().devConfig.webService->maxGraphicConcurrentRequests;
}

}  // namespace corvantis
