#pragma once
#include <array>

#include "engine/base/math.h"

namespace corvantis {

class TeamMemberObject;

// The ring of places around an item on which its workers stand. Positions count from the item.
class WorkingSpots {
 public:
  // The nearest that is free, if any is.
  void AssignSpotForMember(const TeamMemberObject* member, engine::Vector3 memberOffset);
  // Any, for one who has none.
  engine::Vector3 GetSpotForMember(const TeamMemberObject* member) const;
  void RemoveFromSpot(const TeamMemberObject* member);

 private:
  std::array<const TeamMemberObject*, 8> takenBy_ = {};
};

}  // namespace corvantis
