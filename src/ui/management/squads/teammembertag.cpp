/*
 * Shows one member in a squad's card and offers the ways to change that seat. A click starts the
 * choice of a replacement, the gear button that of other gear, while the reserve button and the
 * trash both unassign the member. UpdateElementData draws the member and tells the drop target
 * whose seat this is; the card calls ShowSelection separately, so frames can change without a
 * redraw. A drop on another squad moves nobody and only raises a warning, which SquadsPanel puts
 * on that squad's card.
 */
#include "ui/management/squads/teammembertag.h"

#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "level/levelevents.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "ui/management/descriptions.h"
#include "ui/management/drag/carrydrag.h"
#include "ui/management/drag/droppable.h"
#include "ui/management/drag/droprules.h"
#include "ui/management/featurelock.h"
#include "ui/management/squads/newsquadlabel.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/personimage.h"
#include "ui/toolkit/servicelook.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {

void TeamMemberTag::Describe(engine::Members<TeamMemberTag>& m) {
  using T = TeamMemberTag;
  m.Base<ListRow>()("picture", &T::picture_)("memberName", &T::memberName_)("driverIcon", &T::driverIcon_);
  m("gearButton", &T::gearButton_)("gearIcon", &T::gearIcon_)("plusSign", &T::plusSign_);
  m("toReserveButton", &T::toReserveButton_)("memberFrame", &T::memberFrame_)("gearFrame", &T::gearFrame_);
}
REGISTER_TYPE(TeamMemberTag);

void TeamMemberTag::Created() {
  ButtonAssignment::Assign(*gearButton_, [this] { ManagementController::Current().selection.SelectGear(Element()); });
  ButtonAssignment::Assign(*toReserveButton_, [this] { RemoveFromSquadAction(); });
  auto& drag = *Object().Get<CarryDrag>();
  // The tag must already sit under its card when this runs, because the trash is found through its
  // parents.
  drag.trash = Object().GetInParents<NewSquadLabel>()->Trash();
  // Asked through a function and not stored as a value, so a feature unlocked later counts without
  // wiring the tag again.
  drag.mayDrag = [] { return ProgressController::Allows(SquadFeature::MEMBER_SWAP); };
  drag.Trashed.Add(this, &TeamMemberTag::RemoveFromSquadAction);
  drag.Dropped.Add(this, &TeamMemberTag::ExplainMove);
  SetTooltips();
}

void TeamMemberTag::SetTooltips() {
  // The sources are functions that read Element() when called, so the tooltips follow the member
  // and the gear of that moment.
  Object().Get<TooltipTrigger>()->SetSource([this] { return DescribePerson(*Element()); });
  gearButton_->Object().Get<TooltipTrigger>()->SetSource([this] {
    const GearType* gear = Element()->WornGearType();
    return gear ? DescribeGear(*gear) : TooltipContent{.text = "text.management.noGear"};
  });
}

void TeamMemberTag::UpdateElementData() {
  TeamMember& member = *Element();
  auto& target = *Object().Get<Droppable>();
  // Both are set together on each update, so a drop here finds the member along with the squad
  // that he is in now.
  target.member = Element(), target.squad = member.assignedSquad;
  picture_->Init(*member.appearance);
  picture_->SetPlate(ServiceTint(member.type));
  // A human goes by surname alone, any other member by the full name.
  memberName_->SetText(member.isHuman ? member.appearance->surname : member.FullName());
  driverIcon_->SetActive(IsDriver());
  UpdateGear();
  LockByProgress(*this, SquadFeature::MEMBER_SWAP);
  LockByProgress(*toReserveButton_, SquadFeature::MEMBER_SWAP);
}

void TeamMemberTag::UpdateGear() {
  const GearType* gear = Element()->WornGearType();
  // A member who can't use gear has no button at all. Otherwise it shows either the gear's icon or
  // the plus sign, never both.
  gearButton_->Object().SetActive(Element()->canUseGear);
  gearIcon_->Object().SetActive(gear);
  plusSign_->SetActive(!gear);
  if (gear && gearIcon_->SpriteName() != gear->Icon()) gearIcon_->SetSprite(gear->Icon());
  LockByProgress(*gearButton_, SquadFeature::GEAR_SWAP);
}

bool TeamMemberTag::IsDriver() const {
  // The member holds the squad weakly. Without a squad there is no vehicle, and so no driver.
  const auto squad = Element()->assignedSquad.lock();
  const VehicleType* vehicle = squad ? squad->GetVehicleType() : nullptr;
  // In a vehicle where all drive, each human gets the icon; in others only the one that GetDriver
  // names. With three humans that makes three icons or one.
  return vehicle && Element()->isHuman && (vehicle->allDrive || squad->GetDriver() == Element());
}

void TeamMemberTag::ShowSelection() {
  const SquadSelection& selection = ManagementController::Current().selection;
  const auto squad = Element()->assignedSquad.lock();
  // The squad is tested first because IsSelected takes a reference. A member without a squad gets
  // no frame.
  memberFrame_->SetActive(squad && selection.IsSelected(*squad, SelectionType::TEAMMEMBER, Element().get()));
  gearFrame_->SetActive(squad && selection.IsSelected(*squad, SelectionType::GEAR, Element().get()));
}

void TeamMemberTag::ButtonAction() { ManagementController::Current().selection.ReplaceMember(Element()); }

// A member can't be dragged from squad to squad, only by way of the reserve: a warning says so.
void TeamMemberTag::ExplainMove(const engine::PointerEvent& drop) {
  const auto squad = DropRules::SquadAt(drop);
  // A drop outside any squad, or back on the member's own, needs no explanation.
  if (!squad || squad == Element()->assignedSquad.lock()) return;
  // A squad without a vehicle has no service to clash with, so the hint is then to go by way of
  // the reserve.
  const bool isTrained = !squad->vehicle || squad->Type() == Element()->type;
  const char* text = isTrained ? "text.management.moveByReserve" : "text.management.otherService";
  // The warning appears on the squad that was dropped on, and the next selection clears it.
  LevelDataHelper::DisplayWarningMessage(squad, LXManager::GetFormat(text, Element()->FullName()), false);
}

// The reserve button and the drop in the trash both end here.
void TeamMemberTag::RemoveFromSquadAction() { ManagementController::Current().shop.Unassign(Element()); }

}  // namespace corvantis
