// A component that the update system runs while it is enabled. Overridden hooks call these.
#pragma once
#include "core/update/iupdatable.h"
#include "engine/scene/component.h"

namespace corvantis {

class Updatable : public engine::Component, public IUpdatable {
 public:
  void Enabled() override;
  void Disabled() override;
};

}  // namespace corvantis
