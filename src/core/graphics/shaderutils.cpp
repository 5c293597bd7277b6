/*
 * Collects nine values around a cell and hands them to a tiled shader under nine names. One table
 * gives both the places to read and the names to write, so the two steps agree on what each slot
 * means. Callers may keep the values between the steps and send only the slots that changed. The
 * other methods shape a fire's strength or set values that all shaders share.
 */
#include "core/graphics/shaderutils.h"

#include "engine/graphics/renderer.h"

namespace corvantis {
namespace {

using engine::ValueName;

struct TileCell {
  int x, y;  // from the cell in the middle
  ValueName name;
};

// The order is the slot order of TileValues and TileChanges, and must stay as the header lists it:
// slot 1 is the cell at x - 1, named "_V_N".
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
  // At the edge of a grid the getter is asked for cells beyond it: ix = 0 asks for x = -1. It has
  // to answer for those too.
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
  // A slot that isn't marked is not written, so the block keeps what it had there.
  for (size_t i = 0; i < valuesArray.size(); ++i)
    if (change[i]) block.Set(TileCells()[i].name, valuesArray[i]);
}

float ShaderUtils::ClampFire(double v) {
  // Up to 1 the strength counts in full, and a tenth of it is added on top: 5 gives 1 + 0.5 = 1.5.
  // From 19 on the result stays at 2.9.
  const float m = std::min(engine::Clamp01(static_cast<float>(v)) + static_cast<float>(v / 10), FIRE_SHADER_MAX_VALUE);
  // 0.2 gives 0.22, which is lifted to 1.22. Exactly 0 is left out, or cells without fire would
  // burn.
  return m != 0 && m <= FIRE_SHADER_MIN_VALUE ? m + FIRE_SHADER_INCREASE_VALUE : m;
}

void ShaderUtils::SetWindDirection(engine::Vector3 direction) {
  static const ValueName NOISE("_NoiseVector");
  engine::Renderer::Globals().Set(NOISE, direction);
}

void ShaderUtils::SetTutorialDot(engine::Vector2 pos, float r, float shp, float intX, float intY, bool pulse) {
  // The shaders spell two of them like this.
  static const ValueName POSITION("_TutorialDotPosition"), RADIUS("_TutorialDotRadius"), SHAPE("_TutorialDotShape"),
      INTERIOR_X("_TurorialDotInteriorX"), INTERIOR_Y("_TurorialDotInteriorY"), PULSE("_TutorialShowPulse");
  engine::ShaderValues& globals = engine::Renderer::Globals();
  globals.Set(POSITION, engine::Vector3(pos));
  globals.Set(RADIUS, r);
  globals.Set(SHAPE, shp);
  globals.Set(INTERIOR_X, intX);
  globals.Set(INTERIOR_Y, intY);
  // The switch goes to the shaders as a number, 1 or 0.
  globals.Set(PULSE, pulse ? 1.0f : 0.0f);
}

}  // namespace corvantis
