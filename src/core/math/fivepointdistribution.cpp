/*
 * Draws twice: the first number picks the inner or outer points and how far a range opens from the
 * centre towards them, the second places the value in that range.
 */
#include "core/math/fivepointdistribution.h"

#include "engine/base/chance.h"

namespace corvantis {

FivePointDistribution::FivePointDistribution() : randomizer([] { return engine::Chance().Value(); }) {}

float FivePointDistribution::GetValue(float mx, float mxa, float a, float mia, float mi) const {
  const float band = randomizer();
  const bool outer = band > 0.5f;
  // A draw of 0.75 gives 0.5: with centre 0 and limits -10 and 10, the range is -5 to 5.
  const float t = outer ? (band - 0.5f) * 2 : band;
  const float lower = engine::Lerp(a, outer ? mi : mia, t), upper = engine::Lerp(a, outer ? mx : mxa, t);
  return engine::Lerp(lower, upper, randomizer());
}

}  // namespace corvantis
