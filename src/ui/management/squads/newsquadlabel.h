// A squad's card: its place in the list, number and name, its vehicle, a tag for each member and the free seats.
#pragma once
#include <memory>
#include <string>

#include "ui/toolkit/lists/listelement.h"

namespace engine {
class Button;
class Shape;
class Text;
class TextField;
class Toggle;
}  // namespace engine

namespace corvantis {

class ShineOverlay;
class Squad;
class VehicleIcon;

class NewSquadLabel final : public ListElement<std::shared_ptr<Squad>> {
 public:
  static constexpr const char* typeName = "NewSquadLabel";
  static void Describe(engine::Members<NewSquadLabel>& members);

  void UpdateElementData() override;
  // Shows that the squad was changed. The warning goes, since that may be what it asked for.
  void ShowChange();
  void ShowSelection();
  void ShowNumber(int number);
  void SetDragState(bool isDragged);
  engine::SceneObject* Trash() const { return trash_; }

  // A warning that stays outlasts the next selection.
  void SetWarningMessage(const std::string& message, bool stays);
  void ClearPassingWarning();

 private:
  void Created() override;
  void WireVehicle();
  void OnSetupElementData() override;
  void ButtonAction() override;
  engine::Routine SelectVehicleAction();
  void NameEditEnded(const std::string& name);
  void IndexChanged(const std::string& text);
  void RemoveSquad();

  void UpdateHeader();
  void UpdateVehicle();
  void UpdateMembers();

  engine::Ref<engine::TextField> nameInput_, number_;
  engine::Ref<engine::Shape> serviceShape_;
  engine::Ref<engine::Toggle> usableByDispatchersToggle_;
  engine::Ref<engine::Button> vehicleButton_, addMemberButton_, removeButton_;
  engine::Ref<VehicleIcon> vehicleIcon_;
  engine::Ref<engine::Text> nameWidth_, vehicleName_, warningText_;
  engine::Ref<ListView> squadMembersList_;
  engine::Ref<ShineOverlay> shine_;
  engine::Ref<engine::SceneObject> dispatchers_, warning_, noVehicle_, noSeats_, addMemberSeat_, emptySeatTemplate_,
      trash_, editIcon_;
  engine::Ref<engine::SceneObject> selectedFrame_, warningFrame_, vehicleFrame_, addingFrame_;

  bool warningNeedToStayTillValidation_ = false, isDragged_ = false;
  int vehicleClickCount_ = 0;
};

}  // namespace corvantis
