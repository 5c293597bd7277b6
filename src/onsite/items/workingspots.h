#pragma once
#include <array>
#include <functional>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class TeamMemberObject;

// The ring of places around an item on which its workers stand. Positions count from the item.
class WorkingSpots {
 public:
  // The nearest of those that fit and are free, if any is.
  void AssignSpotForMember(const TeamMemberObject* member, engine::Vector3 memberOffset,
                           const std::function<bool(engine::Vector3 spot)>& fits);
  // Any that fits, for one who has none.
  engine::Vector3 GetSpotForMember(const TeamMemberObject* member) const;
  void RemoveFromSpot(const TeamMemberObject* member);

 private:
  std::array<const TeamMemberObject*, 8> takenBy_ = {};
  std::vector<engine::Vector3> fitting_;  // also those that are taken
};

}  // namespace corvantis
