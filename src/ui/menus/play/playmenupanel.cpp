#include "ui/menus/play/playmenupanel.h"

#include "core/audio/buttonassignment.h"
#include "engine/base/type.h"
#include "engine/ui/controls/button.h"

namespace corvantis {

void PlayMenuPanel::Describe(engine::Members<PlayMenuPanel>& m) {
  m.Base<Component>()("backButton", &PlayMenuPanel::backButton_);
}
REGISTER_TYPE(PlayMenuPanel);

void PlayMenuPanel::Created() {
  ButtonAssignment::Assign(*backButton_, [this] { Back(); });
}

}  // namespace corvantis
