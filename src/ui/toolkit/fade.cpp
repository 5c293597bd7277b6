/*
 * Animates a group's alpha from its value at the call to the target; once the group is gone, steps
 * do nothing.
 */
#include "ui/toolkit/fade.h"

#include "engine/base/math.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/motion.h"

namespace corvantis {

engine::Routine Fade(engine::Ref<engine::CanvasGroup> group, float target, std::string motion) {
  return engine::Animate(std::move(motion), [group, target, from = group->Alpha()](float part) {
    if (group) group->SetAlpha(engine::Lerp(from, target, part));
  });
}

}  // namespace corvantis
