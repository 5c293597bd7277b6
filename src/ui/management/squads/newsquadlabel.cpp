/*
 * Draws one squad's card and turns what the player does on it into calls. Created wires the
 * controls once, OnSetupElementData ties the card to its squad, and UpdateElementData redraws
 * header, vehicle, members, frames and locks in that order. Edits go to the squad, LevelDataHelper
 * or the ManagementController, and the card shows the outcome when it is next updated. The warning
 * and the dispatchers box exclude each other, a rule that UpdateHeader and SetWarningMessage both
 * keep.
 */
#include "ui/management/squads/newsquadlabel.h"

#include "catalogue/vehicletype.h"
#include "core/audio/buttonassignment.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/ui/controls/textfield.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/shape.h"
#include "engine/ui/graphics/text.h"
#include "game/gamemanager.h"
#include "level/economy/squads.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "staff/squad.h"
#include "ui/ingame/units/unitplate.h"
#include "ui/management/descriptions.h"
#include "ui/management/drag/carrydrag.h"
#include "ui/management/drag/droppable.h"
#include "ui/management/featurelock.h"
#include "ui/management/squads/teammembertag.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lists/listview.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/servicelook.h"
#include "ui/toolkit/shineoverlay.h"
#include "ui/toolkit/vehicleicon.h"

namespace corvantis {
namespace {

// A single click takes effect only after this wait, so a longer one would make the shop feel slow
// to open.
constexpr double SECOND_CLICK_SECONDS = 0.2;

}  // namespace

void NewSquadLabel::Describe(engine::Members<NewSquadLabel>& m) {
  using L = NewSquadLabel;
  m.Base<ListRow>()("nameInput", &L::nameInput_)("nameWidth", &L::nameWidth_)("number", &L::number_)("serviceShape",
                                                                                                     &L::serviceShape_);
  m("usableByDispatchersToggle", &L::usableByDispatchersToggle_)("dispatchers", &L::dispatchers_);
  m("vehicleButton", &L::vehicleButton_)("vehicleIcon", &L::vehicleIcon_)("vehicleName", &L::vehicleName_);
  m("noVehicle", &L::noVehicle_)("noSeats", &L::noSeats_)("squadMembersList", &L::squadMembersList_);
  m("addMemberSeat", &L::addMemberSeat_)("addMemberButton", &L::addMemberButton_);
  m("emptySeatTemplate", &L::emptySeatTemplate_)("removeButton", &L::removeButton_)("trash", &L::trash_);
  m("warning", &L::warning_)("warningText", &L::warningText_)("warningFrame", &L::warningFrame_)("shine", &L::shine_);
  m("editIcon", &L::editIcon_);
  m("selectedFrame", &L::selectedFrame_)("vehicleFrame", &L::vehicleFrame_)("addingFrame", &L::addingFrame_);
}
REGISTER_TYPE(NewSquadLabel);

void NewSquadLabel::Created() {
  Object().name = "squadCard";  // for scripts: its members are rows too
  SquadSelection& selection = ManagementController::Current().selection;
  // The handler holds a reference to the controller's own selection, not to the local name, so it
  // outlives this method but not the controller.
  ButtonAssignment::Assign(*addMemberButton_, [this, &selection] { selection.SelectAddingMembers(Element()); });
  // Element() is read at the click, not here, so the handler acts on the squad that the card holds
  // by then.
  ButtonAssignment::Assign(*removeButton_, [this] { RemoveSquad(); });
  ButtonAssignment::Assign(*usableByDispatchersToggle_,
                           [this] { Element()->SetUsableByDispatcher(usableByDispatchersToggle_->IsOn()); });
  nameInput_->Ended.Add(this, &NewSquadLabel::NameEditEnded);
  nameInput_->Changed.Add(this, [this](const std::string& name) { nameWidth_->SetText(name); });
  number_->Ended.Add(this, &NewSquadLabel::IndexChanged);
  // Submitting gives up the keyboard. While the name field has it, UpdateHeader leaves the typed
  // name alone.
  for (engine::TextField* field : {nameInput_.Get(), number_.Get()})
    field->Submitted.Add(this, [](const std::string&) { engine::Input::Current().Focus(nullptr); });
  WireVehicle();
}

void NewSquadLabel::WireVehicle() {
  ButtonAssignment::Assign(*vehicleButton_, [this] {
    // Only the first click starts the routine. Later ones just raise the count, which the routine
    // reads when its wait is over.
    if (++vehicleClickCount_ == 1) Parent().StartRoutine(SelectVehicleAction());
  });
  auto& drag = *vehicleButton_->Object().Get<CarryDrag>();
  drag.trash = trash_;
  // Dropping the vehicle in the trash removes the whole squad, as the remove button does, so the
  // drag asks for DELETE_SQUAD and not for VEHICLE_SWAP.
  drag.mayDrag = [this] { return ProgressController::Allows(SquadFeature::DELETE_SQUAD, Element().get()); };
  drag.Trashed.Add(this, &NewSquadLabel::RemoveSquad);
}

void NewSquadLabel::OnSetupElementData() {
  // The card and its vehicle button are separate drop targets, and both must name the same squad.
  Object().Get<Droppable>()->squad = vehicleButton_->Object().Get<Droppable>()->squad = Element();
  SetWarningMessage({}, false);
  // The flag lives in the squad, not in the card, so a new squad shines once and not again when
  // another card is set up for it.
  if (!std::exchange(Element()->wasAddedToList, true)) shine_->Play();
}

void NewSquadLabel::UpdateElementData() {
  // While the count is above 0 a click only adds to it and starts no routine, so a redraw begins
  // again from 0.
  vehicleClickCount_ = 0;
  UpdateHeader();
  UpdateVehicle();
  UpdateMembers();
  // Comes after UpdateMembers, because it also sets the frames of the member tags, which must
  // exist by then.
  ShowSelection();
  LockByProgress(*removeButton_, SquadFeature::DELETE_SQUAD, Element().get());
  LockByProgress(*vehicleButton_, SquadFeature::VEHICLE_SWAP, Element().get());
  // Asked for no squad in particular, unlike the two locks above.
  LockByProgress(*addMemberButton_, SquadFeature::ADD_MEMBER);
}

void NewSquadLabel::UpdateHeader() {
  const Squad& squad = *Element();
  // A redraw in the middle of typing must not replace the player's text with the old name.
  if (!nameInput_->HasKeyboard() && nameInput_->GetText() != squad.Name) nameInput_->SetText(squad.Name);
  ShowNumber(squad.number);
  // The number can be edited only with neither a service filter nor a district set. A district
  // alone hides no squad, yet it locks the field too.
  number_->SetInteractable(ViewData::FilterModeWithFilterSquad() == ObjectType::NONE && !ViewData::SelectedDistrict());
  ShowService(*serviceShape_, squad.Type());
  SetText(Object(), "unitNumber", UnitNumber(squad));
  // Tells nobody, so that a redraw doesn't count as the player's edit.
  usableByDispatchersToggle_->SetOn(squad.UsableByDispatcher(), engine::Tell::NOBODY);
  dispatchers_->SetActive(LevelDataHelper::GetProgressData().dispatchersUnlocked && !warning_->IsActiveSelf());
}

void NewSquadLabel::UpdateVehicle() {
  // Null stands for a squad without a vehicle: the placeholders take the icon's place and the name
  // is emptied, so nothing of an earlier vehicle remains.
  const VehicleType* vehicle = Element()->GetVehicleType();
  vehicleIcon_->Object().SetActive(vehicle);
  noVehicle_->SetActive(!vehicle);
  noSeats_->SetActive(!vehicle);
  vehicleName_->SetText(vehicle ? CatalogueName(*vehicle) : "");
  if (vehicle) vehicleIcon_->SetVehicleType(*vehicle);
}

void NewSquadLabel::UpdateMembers() {
  const Squad& squad = *Element();
  squadMembersList_->Object().SetActive(squad.vehicle != nullptr);
  squadMembersList_->UpdateList(squad.members);
  // ShowSelection walks these rows right after, so they are brought up to date here and not left
  // for later.
  squadMembersList_->Flush();
  // The cast keeps the subtraction signed. With size_t, more members than seats would wrap to a
  // huge number instead of going below 0.
  const int freeSeats = squad.MaxMemberCount() - static_cast<int>(squad.members.size());
  addMemberSeat_->SetActive(freeSeats > 0);
  // The first free seat is the one with the add button, the others are copies of the template.
  // With 6 seats and 2 members, 4 are free: the add seat and 3 copies. A full squad gives -1,
  // which max turns into 0.
  Repeat(*emptySeatTemplate_, std::max(freeSeats - 1, 0));
}

void NewSquadLabel::ShowChange() {
  SetWarningMessage({}, false);
  RequestRefresh();
  shine_->Play();
}

void NewSquadLabel::ShowSelection() {
  const SquadSelection& selection = ManagementController::Current().selection;
  // The same frame marks a dragged card, so a change of selection during the drag can't switch it
  // off.
  selectedFrame_->SetActive(isDragged_ || selection.IsSelected(*Element()));
  vehicleFrame_->SetActive(selection.IsSelected(*Element(), SelectionType::VEHICLE));
  addingFrame_->SetActive(selection.IsSelected(*Element(), SelectionType::TEAMMEMBER));
  for (TeamMemberTag* tag : squadMembersList_->Rows<TeamMemberTag>()) tag->ShowSelection();
}

void NewSquadLabel::ShowNumber(int number) {
  // Pads to two digits, so 7 becomes "07" and 12 stays "12". It tells nobody, since during a drag
  // the number is only a preview.
  if (const std::string text = engine::Format("{0:00}", number); text != number_->GetText())
    number_->SetText(text, engine::Tell::NOBODY);
}

void NewSquadLabel::SetDragState(bool isDragged) {
  isDragged_ = isDragged;
  // At the end of a drag this hides the frame even if the squad is selected. The refresh that
  // NewSquadLabelDrag::PutBack asks for brings it back through ShowSelection.
  selectedFrame_->SetActive(isDragged);
}

// An empty message clears the warning and brings back the edit icon and, once unlocked, the
// dispatchers box.
void NewSquadLabel::SetWarningMessage(const std::string& message, bool stays) {
  warningNeedToStayTillValidation_ = stays;
  warningText_->SetText(message);
  warning_->SetActive(!message.empty());
  warningFrame_->SetActive(!message.empty());
  editIcon_->SetActive(message.empty());
  dispatchers_->SetActive(LevelDataHelper::GetProgressData().dispatchersUnlocked && message.empty());
}

void NewSquadLabel::ClearPassingWarning() {
  // A warning that stays is left for ShowChange, a change of the squad list or the next message to
  // replace.
  if (warning_->IsActiveSelf() && !warningNeedToStayTillValidation_) SetWarningMessage({}, false);
}

void NewSquadLabel::ButtonAction() {
  SquadSelection& selection = ManagementController::Current().selection;
  if (engine::Input::Current().IsControlHeld())
    selection.ToggleSquad(Element());
  else
    selection.SelectSquad(Element());
}

// One click opens the shop; two show the squad on the map.
engine::Routine NewSquadLabel::SelectVehicleAction() {
  // Kept from before the wait, because the card may hold another squad afterwards.
  const auto squad = Element();
  co_await engine::Seconds(SECOND_CLICK_SECONDS);
  // The count is reset before the early return below, or later clicks would find it above 0 and
  // start no routine. Clicks at 0 and 0.15 seconds leave 2 here, which is a double click; one
  // alone leaves 1.
  const bool isSingle = std::exchange(vehicleClickCount_, 0) <= 1;
  if (squad != Element()) co_return;
  ManagementController& controller = ManagementController::Current();
  if (isSingle) co_return controller.selection.SelectVehicle(squad);
  controller.selection.SelectSquad(squad);
  controller.panels.ToggleManagementPanelsState();
}

void NewSquadLabel::NameEditEnded(const std::string& name) {
  // Leaving the field without a change must not count as a rename.
  if (Element() && name != Element()->Name) LevelDataHelper::RenameSquad(Element(), name);
}

void NewSquadLabel::IndexChanged(const std::string& text) {
  if (!Element()) return;
  // Text that isn't a number, such as letters, is dropped and the squad's own number comes back.
  if (const auto number = engine::ToNumber<int>(text))
    ManagementController::Current().Renumber(Element(), *number);
  else
    ShowNumber(Element()->number);
}

// Serves both the remove button and the vehicle dropped in the trash.
void NewSquadLabel::RemoveSquad() { ManagementController::Current().Remove(Element()); }

}  // namespace corvantis
