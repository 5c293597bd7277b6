#include "ui/ingame/map/heldside.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace corvantis {
namespace {

constexpr float IN_SIGHT = 0.75f;       // of the size: from there on each shows what it is
constexpr float LEAST_PATIENCE = 0.1f;  // of all of it

}  // namespace

engine::Vector2 HeldSide::Choose(engine::Vector2 foot, std::span<const engine::Vector2> others, double patience) {
  const double now = engine::TheClock().Time();
  const auto room = [&](engine::Vector2 side) { return RoomAt(foot + side, others); };
  const bool couldReturn = patience == 0 && side_ > 0 && room(sides_.front()) == size_;
  const float inSight = room(sides_[side_]) / (IN_SIGHT * size_);
  if (inSight >= 1 && !couldReturn) contentAt_ = now;
  // One that lies right under another can't be aimed at anyway.
  if (now - contentAt_ > patience * std::max(inSight, LEAST_PATIENCE)) {
    side_ = std::ranges::max_element(sides_, {}, room) - sides_.begin();
    contentAt_ = now;
  }
  return sides_[side_];
}

// More than its size makes no difference.
float HeldSide::RoomAt(engine::Vector2 place, std::span<const engine::Vector2> others) const {
  float least = size_;
  for (const engine::Vector2 other : others) least = std::min(least, Distance(other, place));
  return least;
}

}  // namespace corvantis
