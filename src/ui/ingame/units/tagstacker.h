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

  engine::Vector2 heading = {0, 1};  // of one that drives
  engine::Vector2 aside = {};        // how far its stack has gone for others; that holds on to it while it can
  engine::Vector2 shownAt = {};      // set to where it stands now
  bool hidesNumber = false;          // the next one lies on most of it; before, whether it did
  bool isInOpenStack = false;
  size_t stackSize = 1;

  static constexpr size_t MOST_ALWAYS_OPEN = 3;
  bool Drives() const { return !scene && !isParked; }
};

// What a mark covers, with its number.
constexpr engine::Rect AreaOfTag(engine::Vector2 shownAt) {
  return engine::Rect::FromCorners(shownAt - engine::Vector2{18, 38}, shownAt + engine::Vector2{18, 18});
}

// Parked ones stand in stacks, beside their stations: a few side by side, while more overlap until one of them opens
// the stack. Those on the road keep near their places: one that passes another leaves its middle in sight, as it does
// with the discs of scenes.
void StackTags(std::span<StackedTag> tags, std::span<const engine::Vector2> stations = {},
               std::span<const engine::Vector2> discs = {});

}  // namespace corvantis
