#include "core/graphics/shaderutils.h"

#include "engine/graphics/renderer.h"

namespace corvantis {
namespace {

using engine::ValueName;

struct TileCell {
  int x, y;  // from the cell in the middle
  ValueName name;
};

const std::array<TileCell, 9>& TileCells() {
  static const std::array<TileCell, 9> cells{{{0, 0, "_V"},
                                              {-1, 0, "_V_N"},
                                              {0, -1, "_V_E"},
                                              {0, 1, "_V_W"},
                                              {1, 0, "_V_S"},
                                              {-1, -1, "_V_NE"},
                                              {-1, 1, "_V_NW"},
                                              {1, -1, "_V_SE"},
                                              {1, 1, "_V_SW"}}};
  return cells;
}

}  // namespace

void ShaderUtils::SetMaterialPropsInTiledShader(const std::function<float(int, int)>& getter, int ix, int iy,
                                                TileValues& valuesArray) {
  std::ranges::transform(TileCells(), valuesArray.begin(),
                         [&](const TileCell& cell) { return getter(ix + cell.x, iy + cell.y); });
}

void ShaderUtils::SetMaterialPropsInTiledShader(const TileValues& valuesArray, engine::ShaderValues& block) {
  TileChanges all;
  all.fill(true);
  SetMaterialPropsInTiledShader(valuesArray, block, all);
}

void ShaderUtils::SetMaterialPropsInTiledShader(const TileValues& valuesArray, engine::ShaderValues& block,
                                                const TileChanges& change) {
  for (size_t i = 0; i < valuesArray.size(); ++i)
    if (change[i]) block.Set(TileCells()[i].name, valuesArray[i]);
}

void ShaderUtils::SetWindDirection(engine::Vector3 direction) {
  static const ValueName NOISE("_NoiseVector");
  engine::Renderer::Globals().Set(NOISE, direction);
}

}  // namespace corvantis
