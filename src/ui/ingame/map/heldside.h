#pragma once
#include <limits>
#include <span>

#include "engine/base/math.h"

namespace corvantis {

// On which side of its foot a mark stands. Marks that pass each other keep to their sides, because a player needs a
// while to take aim; one steps aside when another has been in its way for longer than its patience.
class HeldSide {
 public:
  // The sides are ways from the foot, the best first; two marks of this size touch.
  HeldSide(std::span<const engine::Vector2> sides, float size) : sides_(sides), size_(size) {}

  // Each frame. The patience is in real seconds; the first choice needs none.
  engine::Vector2 Choose(engine::Vector2 foot, std::span<const engine::Vector2> others, double patience);

 private:
  float RoomAt(engine::Vector2 place, std::span<const engine::Vector2> others) const;

  std::span<const engine::Vector2> sides_;
  float size_;
  size_t side_ = 0;
  double contentAt_ = std::numeric_limits<double>::lowest();
};

}  // namespace corvantis
