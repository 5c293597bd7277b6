#pragma once
#include <string>

#include "engine/base/ref.h"
#include "engine/base/routine.h"

namespace engine {
class CanvasGroup;
}

namespace corvantis {

// From where its alpha stands, for as long as that motion of the style table takes.
engine::Routine Fade(engine::Ref<engine::CanvasGroup> group, float target, std::string motion = "screen");

}  // namespace corvantis
