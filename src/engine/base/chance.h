// The engine's random source, for every choice of content. Tests put a script in its place.
#pragma once
#include <cstdint>
#include <memory>

#include "engine/base/math.h"

namespace engine {

class RandomSource {
 public:
  virtual ~RandomSource() = default;
  virtual uint32_t Next() = 0;  // all 32 bits are random

  // Uniform in [0, 1], 1 included.
  virtual float Value();
  // Uniform in [0, 1).
  virtual double NextDouble();
  // Uniform in [0, count); 0 where count is below 1.
  virtual int Below(int count);
};

// The same seed gives the same numbers on every machine.
class SeededRandom : public RandomSource {
 public:
  explicit SeededRandom(uint64_t seed = 0);
  uint32_t Next() override;

 private:
  uint64_t state_;
};

// The source that content choices draw from; never null.
RandomSource& Chance();
// Returns the source that was there before.
std::shared_ptr<RandomSource> SetChance(std::shared_ptr<RandomSource> source);

// Both ends included.
float RandomRange(float from, float to);
// The upper end is left out; `from` where nothing lies between.
int RandomRange(int from, int to);
Vector2 RandomInsideUnitCircle();

}  // namespace engine
