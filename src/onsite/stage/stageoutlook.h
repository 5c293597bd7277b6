#pragma once
#include <limits>

#include "catalogue/objecttype.h"

namespace corvantis {

class OnsiteScene;

// Will those who are at a stage and those who are coming be done in time, and if not, who is missing?
class StageOutlook {
 public:
  explicit StageOutlook(const OnsiteScene& stage) : stage_(stage) {}

  // Whom to call for what will be lost first, and could still be saved. NONE where they will be done. It looks anew a
  // few times a second at most, however often it is asked.
  ObjectType Missing() const;
  // Or here already. Whoever is stuck or cut off, or does something else first, may never come.
  bool IsComing(ObjectType service) const { return ArrivalOfFirst(service) < std::numeric_limits<float>::infinity(); }
  // Those whom somebody threatens stay in their cars until the police come: so many game seconds, or INFINITY.
  float SafeIn() const;

 private:
  float ArrivalOfFirst(ObjectType service) const;

  const OnsiteScene& stage_;
  mutable ObjectType missing_ = ObjectType::NONE;
  mutable double lookedAt_ = std::numeric_limits<double>::lowest();  // real seconds
};

}  // namespace corvantis
