// Spreads marks that would cover each other. Everything is in pixels of the canvas, with y up.
#pragma once
#include <span>

#include "engine/base/math.h"

namespace corvantis {

struct StackedTag {
  engine::Vector2 position;     // of its unit; or of the scene where that works
  const void* scene = nullptr;  // those of one scene gather below its mark
  bool isParked = false;        // the short stops of a patrol don't count
  bool opensStack = false;      // it is pointed at or selected
  double pointedAt = 0;         // until when an open stack keeps this one where it stands; the latest counts

  engine::Vector2 shownAt = {};  // set to where it stands now
  bool isCovered = false;        // the next one lies on most of it
  bool isInOpenStack = false;
  size_t stackSize = 1;
};

// What a mark covers, with its number.
constexpr engine::Rect AreaOfTag(engine::Vector2 shownAt) {
  return engine::Rect::FromCorners(shownAt - engine::Vector2{18, 38}, shownAt + engine::Vector2{18, 18});
}

// Parked ones stand in stacks, beside their stations: a few side by side, while more overlap until one of them opens
// the stack. Those on the road keep near their places. They step apart where they drive together, and a little around
// parked ones.
void StackTags(std::span<StackedTag> tags, std::span<const engine::Vector2> stations = {});

}  // namespace corvantis
