#pragma once
#include <limits>
#include <map>

#include "catalogue/objecttype.h"

namespace corvantis {

class OnsiteScene;

// Will those who are at a stage and those who are coming be done in time, and if not, who is missing? It looks anew a
// few times a second at most, however often it is asked.
class StageOutlook {
 public:
  explicit StageOutlook(const OnsiteScene& stage) : stage_(stage) {}

  // Whom to call for what will be lost first, and could still be saved. NONE where they will be done.
  ObjectType Missing() const { return Look().missing; }
  // Or here already. Whoever is stuck or cut off, or fights a great fire first, may never come.
  bool IsComing(ObjectType service) const { return Look().arrivals.contains(service); }
  // The service itself or, where somebody keeps its people off, the police.
  ObjectType WhomToCallFor(ObjectType service) const;

 private:
  struct View {
    ObjectType missing = ObjectType::NONE;
    std::map<ObjectType, float> arrivals;  // of the first of each service, in game seconds
  };
  class Forecast;
  const View& Look() const;

  const OnsiteScene& stage_;
  mutable View view_;
  mutable double lookedAt_ = std::numeric_limits<double>::lowest();  // real seconds
};

}  // namespace corvantis
