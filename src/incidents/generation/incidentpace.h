#pragma once
#include <optional>

#include "engine/base/chance.h"

namespace corvantis {

class LevelData;

// When the next random incident is due. Times are game seconds.
class IncidentPace {
 public:
  struct Load {
    int scenes = 0, units = 0;  // on the map
  };

  explicit IncidentPace(const LevelData& level);

  double timeToNextIncident = 0;
  // For developers: the formula by career points (true) or the older one by duties, either with its figures logged.
  std::optional<bool> forceToNewSystem;

  float FirstDelay();
  // Whether one may come now; if so, the countdown starts again.
  bool CheckForNewIncident(Load load, int cityCareerPoints);
  double CalculateTimeToNextIncident(int cityCareerPoints);
  static float IncidentsPerDuty(float careerPoints);

 private:
  struct Interval {
    float min, max;
  };
  int CountedCareerPoints(int cityCareerPoints) const;
  Interval NewSystemInterval(int cityCareerPoints) const;
  Interval OldSystemInterval() const;
  const char* ReasonToWait(Load load) const;  // null: none

  const LevelData& level_;
  engine::SeededRandom rng_;
  bool blockLogged_ = false;
};

}  // namespace corvantis
