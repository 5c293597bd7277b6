// Toggles of which at most one is on: those below its object, and others that name it as their group.
#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/tell.h"

namespace engine {

class Toggle;

class ToggleGroup final : public Component {
 public:
  static constexpr const char* typeName = "ToggleGroup";
  static void Describe(Members<ToggleGroup>& members);

  // Whether a click turns off the one that is on.
  bool AllowsNone() const { return allowsNone_; }
  void SetAllowsNone(bool allows) { allowsNone_ = allows; }

  Toggle* On() const;  // null: none

 private:
  friend class Toggle;
  void TurnOffOthers(const Toggle& toggle, Tell tell);

  bool allowsNone_ = false;
  std::vector<Ref<Toggle>> toggles_;
};

}  // namespace engine
