#pragma once
#include <vector>

namespace corvantis {

// Heights of the terrain on a grid whose first row lies in the north and first column in the west.
class Elevation {
 public:
  static constexpr float DEFAULT_ELEVATION_SCALING_FACTOR = 1 / 350.0f;

  // Needs at least one sample in every row. Rows count as long as the shortest.
  Elevation(std::vector<std::vector<double>> ele, float scalingFactor);

  // Above the lowest sample. Fractions run from 0 to 1, fx to the east and fy to the south.
  double GetElevationByFraction(float fx, float fy) const;

 private:
  std::vector<std::vector<double>> ele;
  int terrainSamplesX, terrainSamplesY;
  float baseline, scalingFactor;
};

}  // namespace corvantis
