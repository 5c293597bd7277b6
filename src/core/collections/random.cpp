/*
 * Draws from the engine's random source; several indices come from a shrinking list of those left,
 * so none repeats.
 */
#include "core/collections/random.h"

#include <numeric>
#include <stdexcept>

#include "engine/base/chance.h"
#include "engine/base/log.h"

namespace corvantis {

float RandomFraction() {
  float fraction;
  // Draws again on exactly 1, which the promised range leaves out.
  do fraction = engine::Chance().Value();
  while (fraction == 1);
  return fraction;
}

size_t RandomIndex(size_t count) {
  if (count == 0) throw std::out_of_range("no element to choose from");
  return static_cast<size_t>(engine::Chance().Below(static_cast<int>(count)));
}

std::vector<size_t> RandomIndices(size_t count, int amount) {
  // Only logs: with count 2 and amount 3, the third draw finds nothing left and RandomIndex
  // throws.
  if (amount > static_cast<int>(count)) engine::LogError("List size can't be smaller than amount of random objects'");
  std::vector<size_t> left(count);
  std::iota(left.begin(), left.end(), size_t{0});
  std::vector<size_t> drawn;
  for (int i = 0; i < amount; ++i) drawn.push_back(DrawRandomElement(left));
  return drawn;
}

}  // namespace corvantis
