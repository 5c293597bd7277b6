// Spreads marks that would cover each other. Everything is in pixels of the canvas, with y up.
#pragma once
#include <span>

#include "engine/base/math.h"

namespace corvantis {

struct StackedTag {
  engine::Vector2 position;     // of its unit; or of the scene where that works
  const void* scene = nullptr;  // those of one scene gather below its mark
  bool isParked = false;
  bool opensStack = false;  // it is pointed at or selected

  engine::Vector2 shownAt = {};
  bool isCovered = false;  // the next one lies on most of it
};

// A stack begins at the first of its marks. A few stand side by side; more overlap until one of them opens the stack.
// One that is parked on a station stands beside that.
void StackTags(std::span<StackedTag> tags, std::span<const engine::Vector2> stations = {});

}  // namespace corvantis
