#pragma once
#include "ui/state/progresscontroller.h"

namespace engine {
class Component;
}

namespace corvantis {

// Blocks the control, which needs a ButtonInteractableChange, as far as the career or the view-only mode locks this.
void LockByProgress(engine::Component& control, SquadFeature feature, const Squad* squad = nullptr);

}  // namespace corvantis
