#include "duty/management/squadselection.h"

#include <algorithm>
#include <utility>

#include "duty/gamemanager.h"
#include "duty/management/managementcontroller.h"
#include "model/economy/squads.h"
#include "model/level/viewdata.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {

SquadSelection::SquadSelection(GameManager& game, ManagementPanels& panels) : game_(game), panels_(panels) {
  game.unitSelection->SquadSelected.Add(this, &SquadSelection::SelectSquadLabel);
  game.unitSelection->SquadDeselected.Add(this, &SquadSelection::OnUnitDeselected);
}

bool SquadSelection::IsSelected(const Squad& squad) const {
  return std::ranges::any_of(squads_, [&](const auto& one) { return one.lock().get() == &squad; });
}

bool SquadSelection::IsSelected(const Squad& squad, SelectionType slot, const TeamMember* member) const {
  return slot == slot_ && LevelDataHelper::SelectedSquad.lock().get() == &squad &&
         LevelDataHelper::SelectedMember.lock().get() == member;
}

void SquadSelection::SelectSquad(const std::shared_ptr<Squad>& squad, ShopType shop) {
  Select(squad, SelectionType::SQUAD, nullptr, shop);
}

void SquadSelection::ToggleSquad(const std::shared_ptr<Squad>& squad) {
  panels_.ToggleShop(ShopType::NONE);
  IsSelected(*squad) ? DropSquad(squad) : AddSquad(squad, false);
  SelectOnMap();
}

void SquadSelection::SelectSquadLabel(const std::shared_ptr<Squad>& squad, const SelectionGesture& gesture) {
  if (isSelectingOnMap_ || IsSelected(*squad)) return;
  panels_.ToggleShop(ShopType::NONE);
  if (!gesture.multiSelect) Clear();
  AddSquad(squad, gesture.wasClicked);
}

// An open shop keeps its squad, whose unit also leaves the map for a moment when it gets another vehicle.
void SquadSelection::OnUnitDeselected(const std::shared_ptr<Squad>& squad) {
  if (!isSelectingOnMap_ && panels_.CurrentShop() == ShopType::NONE) DropSquad(squad);
}

void SquadSelection::SelectOnMap() {
  if (game_.gameMode != GameMode::MANAGEMENT && !game_.management->ViewOnly()) return;
  UnitSelection& units = *game_.unitSelection;
  isSelectingOnMap_ = true;
  for (const auto& unit : std::vector(units.SelectedUnits()))
    if (unit && !IsSelected(*unit->squad)) units.DeselectUnit(*unit);
  for (const auto& one : squads_)
    if (const auto squad = one.lock(); squad && squad->unit && !squad->unit->isSelected)
      squads_.size() == 1 ? units.SelectUnit(*squad->unit) : units.SelectUnitWithoutDeselect(*squad->unit);
  isSelectingOnMap_ = false;
}

void SquadSelection::SelectVehicle(const std::shared_ptr<Squad>& squad) {
  Select(squad, SelectionType::VEHICLE, nullptr, ShopType::VEHICLES);
}

void SquadSelection::SelectAddingMembers(const std::shared_ptr<Squad>& squad) {
  Select(squad, SelectionType::TEAMMEMBER, nullptr, ShopType::TEAMMEMBERS);
}

void SquadSelection::ReplaceMember(const std::shared_ptr<TeamMember>& member) {
  if (const auto squad = member->assignedSquad.lock())
    Select(squad, SelectionType::TEAMMEMBER, member, ShopType::TEAMMEMBERS);
}

void SquadSelection::SelectGear(const std::shared_ptr<TeamMember>& member) {
  if (const auto squad = member->assignedSquad.lock(); squad && member->canUseGear)
    Select(squad, SelectionType::GEAR, member, ShopType::GEARS);
}

void SquadSelection::SelectLastGear() {
  if (const auto member = LastMember()) SelectGear(member);
  if (panels_.CurrentShop() != ShopType::GEARS) panels_.ToggleShop(ShopType::GEARS);
}

void SquadSelection::DeselectAll() {
  Clear();
  SelectOnMap();
}

void SquadSelection::DropSquad(const std::shared_ptr<Squad>& squad) {
  if (!std::erase_if(squads_, [&](const auto& one) { return one.lock() == squad; })) return;
  SelectSlot(SelectionType::SQUAD, nullptr);
  LevelDataHelper::SelectSquad(squads_.empty() ? nullptr : squads_.back().lock(), nullptr);
  ElementSelected({SelectionType::SQUAD, false, squad});
}

void SquadSelection::Clear() {
  SelectSlot(SelectionType::SQUAD, nullptr);
  LevelDataHelper::SelectSquad(nullptr, nullptr);
  for (const auto& one : std::exchange(squads_, {}))
    if (const auto squad = one.lock()) ElementSelected({SelectionType::SQUAD, false, squad});
}

void SquadSelection::MemberJoined(const std::shared_ptr<TeamMember>& member) {
  if (slot_ == SelectionType::TEAMMEMBER && !LevelDataHelper::SelectedMember.expired()) SelectSlot(slot_, member);
  lastMember_ = member;
}

void SquadSelection::MemberLeft(const TeamMember& member) {
  if (LevelDataHelper::SelectedMember.lock().get() == &member)
    SelectAddingMembers(LevelDataHelper::SelectedSquad.lock());
  else if (LastMember().get() == &member)
    lastMember_.reset();
}

void SquadSelection::Select(const std::shared_ptr<Squad>& squad, SelectionType slot,
                            const std::shared_ptr<TeamMember>& member, ShopType shop) {
  if (squads_.size() != 1 || squad != LevelDataHelper::SelectedSquad.lock()) {
    Clear();
    AddSquad(squad, false);
  }
  SelectSlot(slot, member);
  SelectOnMap();
  ViewData::ChangeFilter(false, squad->Type());
  panels_.ToggleShop(shop);
}

void SquadSelection::AddSquad(const std::shared_ptr<Squad>& squad, bool wasClicked) {
  SelectSlot(SelectionType::SQUAD, nullptr);
  squads_.push_back(squad);
  LevelDataHelper::SelectSquad(squad, nullptr);
  ElementSelected({SelectionType::SQUAD, true, squad, nullptr, wasClicked});
}

// SQUAD stands for no slot.
void SquadSelection::SelectSlot(SelectionType slot, const std::shared_ptr<TeamMember>& member) {
  const auto squad = LevelDataHelper::SelectedSquad.lock();
  const SelectedElement before{std::exchange(slot_, slot), false, squad, LevelDataHelper::SelectedMember.lock()};
  lastMember_ = LevelDataHelper::SelectedMember = member;
  LevelDataHelper::SelectSquad(squad, slot == SelectionType::TEAMMEMBER ? member : nullptr);
  if (!squad) return;
  if (before.type != SelectionType::SQUAD) ElementSelected(before);
  if (slot != SelectionType::SQUAD) ElementSelected({slot, true, squad, member});
}

}  // namespace corvantis
