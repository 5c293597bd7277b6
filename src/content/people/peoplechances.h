#pragma once
#include <memory>
#include <vector>

#include "content/people/peopleenums.h"

namespace corvantis {

class DistrictBounds;

// Who lives in a city. Each value is a threshold for one draw in [0, 1).
struct PeopleChances {
  // With the shares that the settings give now.
  PeopleChances();
  // With the mean mix of the districts, if there are any.
  explicit PeopleChances(const std::vector<std::shared_ptr<DistrictBounds>>& districts);

  float white = 0.33f, afam = 0.66f;  // the rest is Asian
  float female;
  float child, teen, old;  // rising; the rest is adult
  float hat;

  Age DrawAge() const;
  Sex DrawSex() const;
  Race DrawRace() const;
};

}  // namespace corvantis
