#include "ui/toolkit/controls/exclusivetoggle.h"

#include "engine/ui/controls/control.h"

namespace corvantis {

void ExclusiveToggle::Describe(engine::Members<ExclusiveToggle>& m) {
  m.Base<Component>()("activeWhenOn", &ExclusiveToggle::activeWhenOn_);
  m("activeWhenOff", &ExclusiveToggle::activeWhenOff_);
}
REGISTER_TYPE(ExclusiveToggle);

void ExclusiveToggle::Enabled() { ControlChanged(*Object().Get<engine::Control>()); }

void ExclusiveToggle::ControlChanged(const engine::Control& control) {
  for (engine::SceneObject* element : activeWhenOn_) element->SetActive(control.IsOn());
  for (engine::SceneObject* element : activeWhenOff_) element->SetActive(!control.IsOn());
}

}  // namespace corvantis
