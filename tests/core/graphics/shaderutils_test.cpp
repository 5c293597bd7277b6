/*
 * Checks how a grid cell and its neighbours reach a tile shader as named values, and how fire,
 * wind and tutorial settings are passed on. Cells go through TileValues into a ShaderValues block,
 * or straight into the block in one call. Wind and tutorial settings land in the renderer's global
 * block instead.
 */
#include "core/graphics/shaderutils.h"

#include <gtest/gtest.h>

#include "engine/graphics/renderer.h"

namespace corvantis {
namespace {

using engine::ShaderValues;

// Returns -1 for a name that was not set, so that a missing value is not mistaken for 0.
float Value(const ShaderValues& values, const char* name) {
  const engine::Vector4* value = values.Find(name);
  return value ? value->x : -1;
}

TEST(ShaderUtils, ACellAndItsNeighboursGoUnderTheirNames) {
  // The number at (x, y) is 10 x + y.
  Array2D<int> grid(4, 4);
  for (int x = 0; x < 4; ++x)
    for (int y = 0; y < 4; ++y) grid(x, y) = 10 * x + y;
  const auto itself = [](int value) { return value; };
  ShaderUtils::TileValues values;
  // Cell (1, 2) holds 12. South is one more in the first index (22) and west one more in the
  // second (13); mixing up the two would swap neighbours.
  ShaderUtils::SetMaterialPropsInTiledShader(grid, itself, 1, 2, values);
  ShaderValues block;
  ShaderUtils::SetMaterialPropsInTiledShader(values, block);
  for (auto [name, value] : {std::pair{"_V", 12},
                             {"_V_N", 2},
                             {"_V_S", 22},
                             {"_V_E", 11},
                             {"_V_W", 13},
                             {"_V_NE", 1},
                             {"_V_NW", 3},
                             {"_V_SE", 21},
                             {"_V_SW", 23}})
    EXPECT_EQ(Value(block, name), value) << name;

  ShaderUtils::SetMaterialPropsInTiledShader(grid, itself, 3, 3, values);
  // Neighbours outside the grid become 0. At this corner only north (23), east (32) and north-east
  // (22) exist.
  EXPECT_EQ(values, (ShaderUtils::TileValues{33, 23, 32, 0, 0, 22, 0, 0, 0}));
  // The flags choose what is written: _V is off and keeps the 12 from before, _V_N is on and
  // becomes 23.
  ShaderUtils::SetMaterialPropsInTiledShader(values, block, {false, true});
  EXPECT_EQ(Value(block, "_V"), 12);
  EXPECT_EQ(Value(block, "_V_N"), 23);
}

TEST(ShaderUtils, OccupiedCellsCountAsOne) {
  const auto grid = ToMultidimensionalTransposedArray<double>({{1, 0}, {0, 2}});
  ShaderValues block;
  // The 2 to the south-west counts as 1. Neighbours outside are set to 0, not left out, or Value
  // would return -1.
  ShaderUtils::SetMaterialPropsInTiledShader(grid, 0, 0, block);
  for (auto [name, value] : {std::pair{"_V", 1}, {"_V_S", 0}, {"_V_W", 0}, {"_V_SW", 1}, {"_V_N", 0}, {"_V_E", 0}})
    EXPECT_EQ(Value(block, name), value) << name;
}

TEST(ShaderUtils, SmallFiresCanBeSeen) {
  // The curve does not rise steadily: 0.2 becomes 1.22, above the 0.55 for 0.5. 1 and 5 follow 1 +
  // fire / 10, but 30 stops at 2.9.
  for (auto [fire, shown] :
       {std::pair{0.0, 0.0f}, {0.2, 1.22f}, {0.5, 0.55f}, {1.0, 1.1f}, {5.0, 1.5f}, {30.0, 2.9f}, {-1.0, 0.9f}})
    EXPECT_FLOAT_EQ(ShaderUtils::ClampFire(fire), shown) << fire;
}

TEST(ShaderUtils, GlobalValuesNeedNoWindow) {
  ShaderUtils::SetWindDirection({1, 2, 3});
  ShaderUtils::SetTutorialDot({4, 5}, 6, 7, 8, 9, true);
  // Values are found by exact name, so the spellings below must match those written here. The flag
  // arrives as 1.
  const ShaderValues& globals = engine::Renderer::Globals();
  EXPECT_EQ(*globals.Find("_NoiseVector"), (engine::Vector4{1, 2, 3, 0}));
  EXPECT_EQ(*globals.Find("_TutorialDotPosition"), (engine::Vector4{4, 5, 0, 0}));
  for (auto [name, value] : {std::pair{"_TutorialDotRadius", 6},
                             {"_TutorialDotShape", 7},
                             {"_TurorialDotInteriorX", 8},
                             {"_TurorialDotInteriorY", 9},
                             {"_TutorialShowPulse", 1}})
    EXPECT_EQ(Value(globals, name), value) << name;
}

}  // namespace
}  // namespace corvantis
