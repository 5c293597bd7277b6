#include "engine/ui/controls/togglegroup.h"

#include "engine/base/type.h"
#include "engine/ui/controls/toggle.h"

namespace engine {

void ToggleGroup::Describe(Members<ToggleGroup>& m) { m.Base<Component>()("allowsNone", &ToggleGroup::allowsNone_); }
REGISTER_TYPE(ToggleGroup);

Toggle* ToggleGroup::On() const {
  for (const auto& toggle : toggles_)
    if (toggle && toggle->IsOn()) return toggle;
  return nullptr;
}

void ToggleGroup::TurnOffOthers(const Toggle& toggle, Tell tell) {
  std::erase_if(toggles_, [](const auto& one) { return !one; });
  for (const auto& other : std::vector(toggles_))
    if (other && other != &toggle) other->SetOn(false, tell);
}

}  // namespace engine
