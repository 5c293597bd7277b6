/*
 * Cuts a script's points down to a whole number, and gives a valid int for every float.
 */
#include "script/commonscriptfunctions.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/log.h"
#include "engine/text/format.h"

namespace corvantis {

int CommonScriptFunctions::RoundWithWarning(float points, std::string_view name) {
  // Clamping would let NaN through, and casting it to int is undefined.
  if (std::isnan(points)) return 0;
  const float fraction = points - std::trunc(points);
  if (fraction > 0.01f)
    engine::LogWarning(engine::Format("Fractional amount of {1} dropped {0:0.000}", fraction, name));
  using Limits = std::numeric_limits<int>;
  // Clamped as a double, which holds both int limits exactly; a float would round the upper one up
  // and out of range.
  return static_cast<int>(std::clamp<double>(points, Limits::min(), Limits::max()));
}

}  // namespace corvantis
