#include "onsite/items/workingspots.h"

#include <algorithm>
#include <optional>

#include "core/collections/random.h"

namespace corvantis {
namespace {

constexpr std::array<engine::Vector3, 8> SPOTS = {
    {{0, 0, 1.5f}, {1, 0, 1}, {1.5f, 0, 0}, {1, 0, -1}, {0, 0, -1.5f}, {-1, 0, -1}, {-1.5f, 0, 0}, {-1, 0, 1}}};

}  // namespace

void WorkingSpots::AssignSpotForMember(const TeamMemberObject* member, engine::Vector3 memberOffset,
                                       const std::function<bool(engine::Vector3 spot)>& fits) {
  const auto distance = [&](size_t spot) { return (SPOTS[spot] - memberOffset).SquaredLength(); };
  std::optional<size_t> nearest;
  fitting_.clear();
  for (size_t spot = 0; spot < SPOTS.size(); ++spot) {
    if (!fits(SPOTS[spot])) continue;
    fitting_.push_back(SPOTS[spot]);
    if (!takenBy_[spot] && (!nearest || distance(spot) < distance(*nearest))) nearest = spot;
  }
  if (nearest) takenBy_[*nearest] = member;
}

engine::Vector3 WorkingSpots::GetSpotForMember(const TeamMemberObject* member) const {
  const auto own = std::ranges::find(takenBy_, member);
  if (own != takenBy_.end()) return SPOTS[own - takenBy_.begin()];
  return fitting_.empty() ? RandomElement(SPOTS) : RandomElement(fitting_);
}

void WorkingSpots::RemoveFromSpot(const TeamMemberObject* member) { std::ranges::replace(takenBy_, member, nullptr); }

}  // namespace corvantis
