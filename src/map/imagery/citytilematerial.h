// One tile of the ground. It shows what the game ships with, else a picture from the cache or the servers, and a
// plain colour as long as it has neither.
#pragma once
#include <memory>
#include <optional>

#include "core/collections/array2d.h"
#include "engine/view/view.h"
#include "map/imagery/streetlabels.h"
#include "map/imagery/tileimagery.h"

namespace corvantis {

class GraphicDownloader;
struct CityTileBuilder;

class CityTileMaterial final : public engine::View {
 public:
  void Set(const CityTileBuilder& builder, int ix, int iy);

  // The column and the row in its grid; -1 in the ring's west and north.
  int Ix() const { return ix_; }
  int Iy() const { return iy_; }
  bool IsLoading() const { return loading_; }
  bool IsTextureSet() const { return imagery_.has_value(); }

  // Which of so many parts along each side are water; rows count from the south.
  Array2D<bool> GetWaterArray(int divider) const;
  // Those whose middle is here, in the space of the tile's parent.
  std::vector<Street> Streets() const;

 private:
  engine::Routine SetTile(TileSources sources, std::shared_ptr<GraphicDownloader> downloader);
  void Show(engine::RenderQueue& queue, const engine::Camera& camera) const override;
  bool IsWaterQuad(int x, int y, int divider) const;

  int ix_ = 0, iy_ = 0;
  TileScale scale_;
  bool isForShader_ = false, loading_ = false;
  std::optional<TileImagery> imagery_;
};

}  // namespace corvantis
