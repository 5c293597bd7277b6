#pragma once
#include <functional>

namespace corvantis {

// Random values around a centre, with a band above it and a band below.
class FivePointDistribution {
 public:
  FivePointDistribution();  // draws from the engine's random source
  explicit FivePointDistribution(std::function<float()> randomizer) : randomizer(std::move(randomizer)) {}

  // The five points: maximum, upper middle, centre, lower middle, minimum.
  float GetValue(float mx, float mxa, float a, float mia, float mi) const;

 private:
  std::function<float()> randomizer;  // uniform in 0..1
};

}  // namespace corvantis
