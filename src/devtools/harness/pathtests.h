#pragma once
#include "devtools/ondemand.h"
#include "engine/base/enumerators.h"

namespace corvantis {

// Searches from all that move on the map, by their own rules. Both throw while their last run goes on, and where
// nothing moves.
class PathTests final : public OnDemand<PathTests> {
 public:
  enum class Target { option1, option2, option3 };  // the map's corner; 1 unit to the west; 10 units

  // Logs how long so many rounds took.
  void TimeSearches(Target target, int count);
  // From each to a random other, so many times at once, in rounds that are so many seconds apart.
  void Flood(int rounds, int timesInFrame, float pause);

 private:
  engine::Routines::Id timing_ = 0, flooding_ = 0;
};
ENUMERATORS(PathTests::Target, option1, option2, option3)

}  // namespace corvantis
