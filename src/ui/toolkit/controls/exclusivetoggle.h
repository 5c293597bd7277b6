// Shows elements by the state of the toggle on its object, however that was set:
//   <Toggle ExclusiveToggle.activeWhenOn="details arrowUp" activeWhenOff="arrowDown">
#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/controls/controllook.h"

namespace corvantis {

class ExclusiveToggle final : public engine::Component, public engine::ControlLook {
 public:
  static constexpr const char* typeName = "ExclusiveToggle";
  static void Describe(engine::Members<ExclusiveToggle>& members);

  void ControlChanged(const engine::Control& control) override;

 private:
  void Enabled() override;

  std::vector<engine::Ref<engine::SceneObject>> activeWhenOn_, activeWhenOff_;
};

}  // namespace corvantis
