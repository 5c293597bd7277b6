// Fetches the pictures of tiles that the game doesn't ship with.
#pragma once
#include "engine/graphics/picture.h"
#include "map/imagery/tilestyle.h"
#include "map/loading/mapdownloader.h"

namespace corvantis {

class GraphicDownloader final : public MapDownloader {
 public:
  explicit GraphicDownloader(TileStyle tileStyle) : tileStyle(tileStyle) {}

  const TileStyle tileStyle;

  std::filesystem::path CacheFile(const GeoTile& tile) const override;
  // Throws std::runtime_error for what is no picture of a tile.
  static engine::Picture Decode(std::string_view bytes);

 private:
  std::string GetRequestParams(const GeoTile& tile) const override;
  std::string GetRequestDir(const GeoTile& tile) const override;
  WebServiceManager::Check ContentCheck() const override;
  int MaxConcurrentRequests() const override;

  bool IsForShader() const { return tileStyle == TileStyle::Corvantis_Shader; }
};

}  // namespace corvantis
