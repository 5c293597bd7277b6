#include "ui/management/shops/teammemberpanel.h"

#include "city/district.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "staff/dispatcher.h"
#include "staff/skilllines.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "ui/management/descriptions.h"
#include "ui/management/drag/droprules.h"
#include "ui/management/shops/facts.h"
#include "ui/management/shops/shopcard.h"
#include "ui/management/shops/tagshow.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/controls/blockingforreason.h"
#include "ui/toolkit/controls/holdablebutton.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/personimage.h"
#include "ui/toolkit/servicelook.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {
namespace {

void ShowPerson(engine::SceneObject& card, const PersonResource& person, bool isForHire) {
  auto& portrait = Part<PersonImage>(card, "picture");
  portrait.Init(*person.appearance);
  portrait.SetPlate(ServiceTint(person.type));
  SetText(card, "occupation", OccupationText(person));
  ShowFacts(card, PersonFacts(person, isForHire));
}

// Humans show their base skills in hospital, and elsewhere their skills with gear and vehicle. With dogs and robots it
// is the other way round.
TooltipContent DescribeOnCard(const PersonResource& person, bool isInHospital) {
  TooltipContent content = DescribePerson(person);
  if (const auto* member = dynamic_cast<const TeamMember*>(&person); member && member->isHuman == isInHospital)
    content.skills = TeamMemberSkillTooltip::GetBaseSkills(*member);
  return content;
}

const char* ObstacleFor(const PersonResource& person) {
  if (person.type == ObjectType::DISPATCHER) {
    const District* district = ViewData::SelectedDistrict();
    if (!district) return "text.descriptions.Choose an area";
    return district->GetDispatcher().get() == &person ? "text.management.worksHere" : "";
  }
  const auto squad = ManagementController::Current().selection.SelectedSquad();
  return !squad ? "text.management.chooseSquadFirst" : !squad->vehicle ? "text.management.needsVehicle" : "";
}

// The dispatcher of the selected district, or the member last chosen.
std::shared_ptr<PersonResource> PersonInFocus() {
  if (ViewData::CurrentFilterMode() != ObjectType::DISPATCHER)
    return ManagementController::Current().selection.LastMember();
  return ViewData::SelectedDistrict() ? ViewData::SelectedDistrict()->GetDispatcher() : nullptr;
}

}  // namespace

void TeamMemberPanel::Describe(engine::Members<TeamMemberPanel>& m) {
  using P = TeamMemberPanel;
  m.Base<Component>()("tagShow", &P::tagShow_)("teamMemberShop", &P::teamMemberShop_);
  m("teamMemberReserve", &P::teamMemberReserve_)("teamMemberHospital", &P::teamMemberHospital_);
  m("reserveTitle", &P::reserveTitle_);
  m("removeDispatcherButton", &P::removeDispatcherButton_);
}
REGISTER_TYPE(TeamMemberPanel);

void TeamMemberPanel::Created() {
  ShopPage::Created();
  RefreshOn(LevelDataHelper::UpdateTeamMemberShop, LevelDataHelper::UpdateTeamMemberReserve,
            LevelDataHelper::UpdateTeamMemberHospitalized, ViewData::DistrictSelected,
            District::DispatcherChangedStatic);
  ButtonAssignment::Assign(*removeDispatcherButton_,
                           [] { ManagementController::Current().RemoveDispatcher(*ViewData::SelectedDistrict()); });
}

void TeamMemberPanel::Refresh() {
  const LevelData& level = LevelDataHelper::Level();
  const bool viewOnly = ManagementController::Current().ViewOnly();
  const auto person = PersonInFocus();
  tagShow_->UpdateView(person ? DescribePerson(*person) : TooltipContent(), person ? person->type : ObjectType::NONE);
  removeDispatcherButton_->Object().SetActive(person && person->type == ObjectType::DISPATCHER && !viewOnly);
  // Dispatchers with a district are listed too: they can take another one.
  const bool areDispatchers = ViewData::CurrentFilterMode() == ObjectType::DISPATCHER;
  reserveTitle_->SetKey(areDispatchers ? "text.management.hired" : "text.management.inReserve");
  Part(Object(), "reserveSalary").SetActive(!areDispatchers);
  FillSection(*teamMemberReserve_, Shown(level.ReserveMembers()));
  FillSection(*teamMemberHospital_, Shown({level.injuredMembers.begin(), level.injuredMembers.end()}));
  Fill(*teamMemberShop_, Shown(level.buyableMembers));
  Part<HiddenWhileBlocked>(Object(), "recruits").SetBlocking(viewOnly, BlockReason::ONLY_VIEW);
}

TeamMemberPanel::People TeamMemberPanel::Shown(People people) {
  std::erase_if(people, [](const auto& person) { return !PassesFilter(person->type); });
  Sort(people, Orders().members);
  return people;
}

void TeamMemberInjuredLabel::Describe(engine::Members<TeamMemberInjuredLabel>& m) { m.Base<ListRow>(); }
REGISTER_TYPE(TeamMemberInjuredLabel);

void TeamMemberInjuredLabel::UpdateElementData() {
  const auto& member = static_cast<const TeamMember&>(*Element());
  ShowPerson(Object(), member, false);
  SetText(Object(), "itemName", member.FullName());
  SetText(Object(), "available", LXManager::GetFormat("text.descriptions.Available", member.GetDaysToHeal()));
  Object().Get<TooltipTrigger>()->SetTooltip(DescribeOnCard(member, true));
}

void TeamMemberLabel::Describe(engine::Members<TeamMemberLabel>& m) {
  m.Base<ListRow>()("isForHire", &TeamMemberLabel::isForHire_);
}
REGISTER_TYPE(TeamMemberLabel);

void TeamMemberLabel::UpdateElementData() {
  ManagementShop& shop = ManagementController::Current().shop;
  ShopItem item{
      .name = Element()->FullName(),
      .describe = [this] { return DescribeOnCard(*Element(), false); },
      .obstacle = ObstacleFor(*Element()),
      .take = [this, &shop] { return shop.Assign(Element(), isForHire_); },
      .aim = [this](const engine::PointerEvent& drop) { return DropRules::AimPerson(drop, *Element()); },
      .frameOfPlace = [this](const engine::PointerEvent& drag) { return DropRules::FrameOfSeat(drag, *Element()); }};
  if (isForHire_) {
    item.price = Element()->price;
    item.priceTitle = "text.descriptions.RECRUIT";
  } else if (Element()->type != ObjectType::DISPATCHER) {
    item.giveUp = [this, &shop] { shop.Dismiss(Element()); };
  }
  ShowPerson(Object(), *Element(), isForHire_);
  Object().Get<ShopCard>()->Show(std::move(item));
  if (!isForHire_)
    Part<HoldableButton>(Object(), "giveUpButton")
        .SetProgressText(LXManager::Get("text.descriptions.Removing") + "...");
}

}  // namespace corvantis
