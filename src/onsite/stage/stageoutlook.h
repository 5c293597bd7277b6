#pragma once
#include <limits>
#include <map>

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
  // Something will be lost for want of this service, even if it is too late to send any.
  bool IsLate(ObjectType service) const;
  // Or here already. Whoever is stuck or cut off, or does something else first, may never come.
  bool IsComing(ObjectType service) const { return ArrivalOfFirst(service) < std::numeric_limits<float>::infinity(); }
  // Those whom somebody threatens stay in their cars until the police come: so many game seconds, or INFINITY.
  float SafeIn() const;

 private:
  const std::multimap<float, ObjectType>& Losses() const;
  float ArrivalOfFirst(ObjectType service) const;

  const OnsiteScene& stage_;
  mutable std::multimap<float, ObjectType> losses_;                  // in how many game seconds, and for want of whom
  mutable double lookedAt_ = std::numeric_limits<double>::lowest();  // real seconds
};

}  // namespace corvantis
