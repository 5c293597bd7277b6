// Feeds the shaders of tiled pictures, which blend a cell with its eight neighbours, and the shaders' global values.
#pragma once
#include <array>
#include <functional>

#include "core/collections/array2d.h"
#include "engine/graphics/shadervalues.h"

namespace corvantis {

class ShaderUtils {
 public:
  // The cell, then its neighbours north, east, west, south, north-east, north-west, south-east and south-west.
  // North is at the lower first index of the grid, east at the lower second one.
  using TileValues = std::array<float, 9>;
  using TileChanges = std::array<bool, 9>;

  static constexpr float FIRE_SHADER_MAX_VALUE = 2.9f;
  static constexpr float FIRE_SHADER_MIN_VALUE = 0.5f;
  static constexpr float FIRE_SHADER_INCREASE_VALUE = 1;

  static void SetMaterialPropsInTiledShader(const std::function<float(int x, int y)>& getter, int ix, int iy,
                                            TileValues& valuesArray);
  // Cells outside the grid count as 0.
  template <class T, class Selector>
  static void SetMaterialPropsInTiledShader(const Array2D<T>& values, Selector selector, int ix, int iy,
                                            TileValues& valuesArray) {
    SetMaterialPropsInTiledShader(
        [&](int x, int y) { return values.InBounds(x, y) ? static_cast<float>(selector(values(x, y))) : 0; }, ix, iy,
        valuesArray);
  }
  static void SetMaterialPropsInTiledShader(const TileValues& valuesArray, engine::ShaderValues& block);
  static void SetMaterialPropsInTiledShader(const TileValues& valuesArray, engine::ShaderValues& block,
                                            const TileChanges& change);
  // 1 for each cell that holds more than 0.
  template <class T>
  static void SetMaterialPropsInTiledShader(const Array2D<T>& values, int ix, int iy, engine::ShaderValues& block) {
    TileValues occupied;
    SetMaterialPropsInTiledShader(
        values, [](const T& value) { return value > 0; }, ix, iy, occupied);
    SetMaterialPropsInTiledShader(occupied, block);
  }

  // A fire's strength as its shader wants it: 0 stays 0, small ones are lifted so that they can be seen.
  static float ClampFire(double v);

  static void SetWindDirection(engine::Vector3 direction);
  // The tutorial's spotlight.
  static void SetTutorialDot(engine::Vector2 pos, float r, float shp, float intX, float intY, bool pulse);
};

}  // namespace corvantis
