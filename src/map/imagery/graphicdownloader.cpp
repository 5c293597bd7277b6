#include "map/imagery/graphicdownloader.h"

#include <stdexcept>

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "engine/files/folders.h"
#include "engine/graphics/picturefile.h"
#include "map/vars.h"

namespace corvantis {

using std::to_string;

constexpr int PLACEHOLDER_SIDE = 8;  // what servers send for a tile that they don't have

std::filesystem::path GraphicDownloader::CacheFile(const GeoTile& tile) const {
  const std::string name = std::string(IsForShader() ? "shader" : "tile") + "_tx" + to_string(tile.tx) + "_ty" +
                           to_string(tile.ty) + "_z" + to_string(tile.zoom) + "_v" + Vars::MAPS_VERSION + ".png";
  return engine::GameFolders().user / "Maps" / name;
}

engine::Picture GraphicDownloader::Decode(std::string_view bytes) {
  engine::Picture picture = engine::DecodePicture({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
  if (picture.width == PLACEHOLDER_SIDE && picture.height == PLACEHOLDER_SIDE)
    throw std::runtime_error("a placeholder instead of the tile");
  return picture;
}

std::string GraphicDownloader::GetRequestParams(const GeoTile& tile) const {
  return std::string(IsForShader() ? "ShaderTile" : "MapTile") + "?tx=" + to_string(tile.tx) +
         "&ty=" + to_string(tile.ty) + "&zoom=" + to_string(tile.zoom);
}

std::string GraphicDownloader::GetRequestDir(const GeoTile& tile) const {
  return (IsForShader() ? "shader/" : "map/") + to_string(tile.tx) + "-" + to_string(tile.ty) + "-" +
         to_string(tile.zoom) + ".png";
}

WebServiceManager::Check GraphicDownloader::ContentCheck() const { return Decode; }

int GraphicDownloader::MaxConcurrentRequests() const {
  return Config::instance().devConfig.webService->maxGraphicConcurrentRequests;
}

}  // namespace corvantis
