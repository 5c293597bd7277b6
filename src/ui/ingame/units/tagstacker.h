// Gives the marks of units places where they don't cover each other. Everything is in pixels of the canvas, with y up.
#pragma once
#include <optional>
#include <span>

#include "engine/base/math.h"

namespace corvantis {

struct StackedTag {
  engine::Vector2 position;     // of its unit; or of the scene where that works
  const void* scene = nullptr;  // those of one scene gather below its mark
  bool isParked = false;        // the short stops of a patrol don't count

  // Seen from its position. Whoever stands keeps it until it is taken away, which happens when the map changes its
  // scale. Those who share one are a heap.
  std::optional<engine::Vector2> seat;
  std::optional<engine::Vector2> cell;  // in a heap that is open, seen from the seat
  double pointedAt = 0;                 // the heap that was pointed at last is open
  bool isSelected = false, isTaught = false;

  engine::Vector2 heading = {0, 1};  // of one that drives
  engine::Vector2 shownAt = {};      // before, where it stood; set to where it stands now

  // In a closed heap, the face stands for all, with its number and a count. One more shows below it.
  enum class Look { WHOLE, FACE, BELOW, HIDDEN } look = Look::WHOLE;
  size_t heapSize = 1;
  bool coversOthers = false;  // its open heap found no room

  bool Drives() const { return !scene && !isParked; }
  bool IsInClosedHeap() const { return look != Look::WHOLE; }
};

// What a mark covers, with its number.
constexpr engine::Rect AreaOfTag(engine::Vector2 shownAt) {
  return engine::Rect::FromCorners(shownAt - engine::Vector2{18, 38}, shownAt + engine::Vector2{18, 18});
}

// Up to three that stand at one place have seats side by side, more are a heap. They keep clear of stations, of the
// discs of scenes and of each other. Those on the road keep near their places: one that passes another leaves its
// middle in sight, as it does with discs.
void StackTags(std::span<StackedTag> tags, std::span<const engine::Vector2> stations = {},
               std::span<const engine::Vector2> discs = {});

}  // namespace corvantis
