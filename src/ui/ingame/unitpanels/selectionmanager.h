// With Ctrl held, a box that is dragged over the map selects the units in it, and a digit makes them a group.
#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/scene/component.h"

namespace corvantis {

class Unit;

class SelectionManager final : public engine::Component {
 public:
  static constexpr const char* typeName = "SelectionManager";
  static void Describe(engine::Members<SelectionManager>& members);

 private:
  void Created() override;
  void Selecting();

  engine::Ref<engine::SceneObject> selectBox_;
  std::optional<engine::Vector3> mouseDownPoint_;  // on the ground, during a drag
  // With the ground under the marks of those that were parked when it began: a heap opens when some of it are selected.
  std::vector<std::pair<engine::Ref<Unit>, std::optional<engine::Vector3>>> marks_;
};

}  // namespace corvantis
