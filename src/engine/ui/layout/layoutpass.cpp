/*
 * Collects rectangles whose layout changed and works through them in rounds, widths before
 * heights. While depth is above zero a pass is running: Run does nothing then, and resized
 * rectangles wait in a list. Their components hear of it once the pass is over, and what they
 * change in response is queued for another round.
 */
#include "engine/ui/layout/layoutpass.h"

#include <utility>

#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layoutgroup.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

constexpr int MAX_ROUNDS = 20;

std::vector<Ref<Rectangle>> changed, resized;
int depth = 0;

void TellComponents(Rectangle& rectangle) {
  const auto& components = rectangle.Object().Components();
  for (size_t i = 0; i < components.size(); ++i) {  // handlers may add some
    if (!components[i]->IsActive()) continue;
    Guarded([&] { components[i]->RectChanged(); });
  }
}

}  // namespace

void LayoutPass::Add(Rectangle& top) {
  if (std::exchange(top.queued_, true)) return;
  changed.push_back(&top);
}

void LayoutPass::Run() {
  if (depth) return;
  for (int round = 0; !changed.empty(); ++round) {
    // Taking the list out first lets layouts and handlers queue more while this round runs.
    const auto now = std::exchange(changed, {});
    // After 20 full rounds the remaining work is dropped. The flags must be cleared with it, or
    // Add would ignore these rectangles from then on.
    if (round == MAX_ROUNDS) {
      for (const auto& top : now)
        if (top) top->queued_ = false;
      LogError("The layout doesn't come to rest: " + (now[0] ? now[0]->Object().name : std::string("?")));
      return;
    }
    // Held over the whole round, so the count in LayOut doesn't fall to zero and tell components
    // before the last rectangle is done.
    ++depth;
    for (const auto& top : now)
      if (top) LayOut(*top);
    --depth;
    TellAll();
  }
}

void LayoutPass::LayOut(Rectangle& top) {
  // Cleared before the work, so a change made during it can queue the rectangle again.
  top.queued_ = false;
  ++depth;
  LayOut(top, Axis::HORIZONTAL);
  LayOut(top, Axis::VERTICAL);
  if (--depth == 0) TellAll();
}

void LayoutPass::LayOut(Rectangle& top, Axis axis) {
  top.FitContent(axis);
  Arrange(top, axis);
}

void LayoutPass::Arrange(Rectangle& rectangle, Axis axis) {
  LayoutGroup* group = rectangle.GetParts().group;
  // The flag stops a group from being arranged twice along an axis until something clears it, as
  // the end of this method does for heights.
  if (!group || std::exchange(rectangle.arranged_[static_cast<int>(axis)], true)) return;
  group->Arrange(axis);
  bool heightsKnown = true;
  for (Rectangle* child : group->Placed()) {
    Arrange(*child, axis);
    // Read after the child was arranged, since that may have cleared its height. One unknown
    // height makes this rectangle's unknown too, and the caller then finds it so in turn.
    heightsKnown &= child->measured_[1];
  }
  // Heights follow widths, all the way up.
  if (axis == Axis::HORIZONTAL && !heightsKnown) rectangle.measured_[1] = rectangle.arranged_[1] = false;
}

void LayoutPass::TellResized(Rectangle& rectangle) {
  if (!depth)
    TellComponents(rectangle);
  else if (!std::exchange(rectangle.resizeUntold_, true))
    resized.push_back(&rectangle);
}

void LayoutPass::TellAll() {
  // The list is emptied before the first handler runs, and references that have become null are
  // skipped.
  for (const auto& rectangle : std::exchange(resized, {}))
    if (rectangle) {
      rectangle->resizeUntold_ = false;
      TellComponents(*rectangle);
    }
}

}  // namespace engine
