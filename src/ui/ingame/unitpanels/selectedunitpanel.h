// The selected unit with its crew and its orders; of several, one at a time.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class Toggle;
}  // namespace engine

namespace corvantis {

class Unit;

class SelectedUnitPanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "SelectedUnitPanel";
  static void Describe(engine::Members<SelectedUnitPanel>& members);

 private:
  void Created() override;
  void Update() override;
  void AssignButtons();
  void OnSelectionChanged();
  void Step(int by);
  void SetData(Unit* unit);
  void ShowCrew();
  void ShowOrders();
  void SwitchPatrols();

  engine::Ref<engine::SceneObject> memberTemplate_;
  engine::Ref<engine::Toggle> patrolToggle_;
  engine::Ref<Unit> selectedUnit_;
};

}  // namespace corvantis
