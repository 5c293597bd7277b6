/*
 * Answers height queries by interpolating between the four samples around a point. The constructor
 * settles the usable grid size and the lowest sample once, and each query relies on them.
 */
#include "core/geo/elevation.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace corvantis {

// `ele` is declared first in the class, so it is filled before `terrainSamplesY` takes its size.
Elevation::Elevation(std::vector<std::vector<double>> samples, float scalingFactor)
    : ele(std::move(samples)),
      terrainSamplesX(std::numeric_limits<int>::max()),
      terrainSamplesY(static_cast<int>(ele.size())),
      baseline(std::numeric_limits<float>::max()),
      scalingFactor(scalingFactor) {
  for (const auto& row : ele) {
    // Cutting the width to the shortest row keeps queries inside every row. The baseline still
    // counts the samples beyond it.
    terrainSamplesX = std::min(terrainSamplesX, static_cast<int>(row.size()));
    for (double sample : row) baseline = std::min(baseline, static_cast<float>(sample));
  }
  if (ele.empty() || terrainSamplesX == 0) throw std::invalid_argument("An elevation grid needs samples");
}

double Elevation::GetElevationByFraction(float fx, float fy) const {
  const float x = static_cast<float>(terrainSamplesX - 1) * std::clamp(fx, 0.0f, 1.0f);
  const float y = static_cast<float>(terrainSamplesY - 1) * std::clamp(fy, 0.0f, 1.0f);
  const int west = static_cast<int>(x), north = static_cast<int>(y);
  // On the far edge a sample is its own neighbour: with 5 columns and fx = 1, west and east are
  // both 4.
  const int east = std::min(west + 1, terrainSamplesX - 1), south = std::min(north + 1, terrainSamplesY - 1);
  const double upper = std::lerp(ele[north][west], ele[north][east], x - static_cast<float>(west));
  const double lower = std::lerp(ele[south][west], ele[south][east], x - static_cast<float>(west));
  return (std::lerp(upper, lower, y - static_cast<float>(north)) - baseline) * scalingFactor;
}

}  // namespace corvantis
