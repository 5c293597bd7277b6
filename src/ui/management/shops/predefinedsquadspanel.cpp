#include "ui/management/shops/predefinedsquadspanel.h"

#include "catalogue/gamecontent.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "content/people/facesdatabase.h"
#include "core/text/lxmanager.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/screen.h"
#include "level/levelevents.h"
#include "level/progressdata.h"
#include "staff/skilllines.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "ui/management/descriptions.h"
#include "ui/management/shops/facts.h"
#include "ui/management/shops/shopcard.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/personimage.h"
#include "ui/toolkit/servicelook.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"
#include "ui/toolkit/vehicleicon.h"

namespace corvantis {
namespace {

// Tells the recruit's skills as they would be with this squad's kit and vehicle.
TooltipContent DescribeRecruit(const PredefinedSquadTeamMember& seat, const VehicleType& vehicle) {
  const TeamMember& member = *seat.teamMember;
  TooltipContent content = DescribePerson(member);
  content.secondaryPicture = member.isHuman && seat.gearType ? seat.gearType->Icon() : "";
  content.skills = TeamMemberSkillTooltip::GetSkills(
      member, [&](OnsiteItemType item) { return member.GetWorkReduction(item, seat.gearType.get(), &vehicle); });
  return content;
}

void ShowRecruit(engine::SceneObject& tag, const PredefinedSquadTeamMember& seat, const VehicleType& vehicle) {
  PersonDetails& person = *seat.teamMember->appearance;
  const GearType* gear = seat.teamMember->canUseGear ? seat.gearType.get() : nullptr;
  const bool hasHat = gear && gear->hatType != HatType::NONE;
  auto& portrait = Part<PersonImage>(tag, "photo");
  portrait.Init(person.Photo(), hasHat ? FacesDatabase::instance().GetTeamMemberHat(gear->hatType) : person.Hat(),
                person.Mask());
  portrait.SetPlate(ServiceTint(seat.teamMember->type));
  tag.Get<TooltipTrigger>()->SetSource([seat, &vehicle] { return DescribeRecruit(seat, vehicle); });
  Part(tag, "gear").SetActive(gear);
  if (!gear) return;
  Part<engine::Image>(tag, "gearIcon").SetSprite(gear->Icon());
  Part<TooltipTrigger>(tag, "gear").SetSource([seat] { return DescribeGear(*seat.gearType); });
}

}  // namespace

void PredefinedSquadsPanel::Describe(engine::Members<PredefinedSquadsPanel>& m) {
  m.Base<Component>()("predefinedSquads", &PredefinedSquadsPanel::predefinedSquads_);
}
REGISTER_TYPE(PredefinedSquadsPanel);

void PredefinedSquadsPanel::Created() {
  ShopPage::Created();
  RefreshOn(LevelDataHelper::PredefinedSquadListUpdate, ProgressData::UnlockedFeatures, ProgressData::UnlockedVehicles,
            ProgressData::UnlockedGears);
}

void PredefinedSquadsPanel::Refresh() {
  std::vector<std::shared_ptr<PredefinedSquad>> complete, incomplete;
  for (const SquadOffer& offer : SquadOffer::Available())
    if (PassesFilter(offer.squad->type)) (offer.IsComplete() ? complete : incomplete).push_back(offer.squad);
  Sort(complete, Orders().vehicles);
  Sort(incomplete, Orders().vehicles);
  complete.insert(complete.end(), incomplete.begin(), incomplete.end());
  Fill(*predefinedSquads_, complete);
}

void PredefinedSquadLabel::Describe(engine::Members<PredefinedSquadLabel>& m) { m.Base<ListRow>(); }
REGISTER_TYPE(PredefinedSquadLabel);

void PredefinedSquadLabel::UpdateElementData() {
  offer_ = SquadOffer(Element());
  const auto vehicle = GameContent::instance().GetVehicleTypeById(Element()->vehicleType);
  const TooltipContent tooltip{.title = LXManager::Get("text.names." + Element()->id),
                               .text = LXManager::Get("text.descriptions." + Element()->id),
                               .skills = GetVehicleSkills(*vehicle)};
  Part<VehicleIcon>(Object(), "picture").SetVehicleType(*vehicle);
  int upkeep = VehicleInstance(vehicle->id).GetMaintenance();
  for (const PredefinedSquadTeamMember& seat : offer_.crew) upkeep += seat.teamMember->GetSalary();
  ShowFacts(Object(), VehicleFacts(*vehicle, upkeep));
  ShowCrew(*vehicle);
  Object().Get<ShopCard>()->Show({.name = tooltip.title,
                                  .describe = [tooltip] { return tooltip; },
                                  .price = offer_.price,
                                  .take = [this] { return Buy(); }});
}

bool PredefinedSquadLabel::Buy() {
  ManagementController& management = ManagementController::Current();
  if (!management.shop.Buy(offer_)) return false;
  // Upright the shop would cover the list that the squad has joined.
  if (engine::Screen::Current().IsPortrait()) management.panels.ToggleShop(ShopType::NONE);
  return true;
}

void PredefinedSquadLabel::ShowCrew(const VehicleType& vehicle) {
  Repeat(Part(Object(), "recruitTemplate"), offer_.crew,
         [&](engine::SceneObject& tag, const auto& seat) { ShowRecruit(tag, seat, vehicle); });
  Repeat(Part(Object(), "emptySeatTemplate"),
         std::max<ptrdiff_t>(vehicle.teammembersSeats - std::ssize(offer_.crew), 0));
  Part(Object(), "unavailableLabel").SetActive(!offer_.IsComplete());
}

}  // namespace corvantis
