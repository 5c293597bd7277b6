// One tile of the ground. It shows what the game ships with, else a picture from the cache or the servers, and a
// plain colour as long as it has neither.
#pragma once
#include <memory>
#include <optional>

#include "core/collections/array2d.h"
#include "engine/view/view.h"
#include "map/imagery/citytilebuilder.h"
#include "map/imagery/streetlabels.h"
#include "map/imagery/tileimagery.h"
#include "map/imagery/tilestyle.h"

namespace corvantis {

class CityTileMaterial final : public engine::View {
 public:
  void Set(const CityTileBuilder& builder, int ix, int iy);
  // A picture is joined by the four of the next zoom while the camera is near. `view` is the ground that it sees.
  void OnCameraPositionChanged(const engine::Rect& view, engine::Vector3 camera);

  // The column and the row in its grid; -1 in the ring's west and north.
  int Ix() const { return ix_; }
  int Iy() const { return iy_; }
  bool IsLoading() const { return loading_; }
  bool IsTextureSet() const { return imagery_.has_value(); }
  // Where the first server that makes pictures has its own; empty without servers.
  const std::string& DownloadUrl() const { return downloadUrl_; }
  static std::string GetTileUrl(const std::string& server, TileStyle style, const GeoTile& tile);

  // Which of so many parts along each side are water; rows count from the south.
  Array2D<bool> GetWaterArray(int divider) const;
  // Those whose middle is here, in the space of the tile's parent.
  std::vector<Street> Streets() const;

 private:
  engine::Routine SetTile(TileSources sources, CityTileBuilder builder);
  void CreateChildTiles();
  void Show(engine::RenderQueue& queue, const engine::Camera& camera) const override;
  bool IsWaterQuad(int x, int y, int divider) const;

  int ix_ = 0, iy_ = 0;
  TileScale scale_;
  std::string downloadUrl_;
  bool isForShader_ = false, loading_ = false, isChildTile_ = false;
  std::optional<TileImagery> imagery_;
  std::optional<CityTileBuilder> childTiles_;  // of a picture
  std::vector<engine::Ref<CityTileMaterial>> children_;
};

}  // namespace corvantis
