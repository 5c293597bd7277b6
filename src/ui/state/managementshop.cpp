#include "ui/state/managementshop.h"

#include <algorithm>

#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "engine/base/log.h"
#include "game/gamemanager.h"
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/economy/squadoffer.h"
#include "level/economy/squads.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

bool IsForHire(const PersonResource& person) {
  const auto& recruits = LevelDataHelper::Level().buyableMembers;
  return std::ranges::find(recruits, &person, &std::shared_ptr<PersonResource>::get) != recruits.end();
}

}  // namespace

bool ManagementShop::MayChange() const { return !controller_.ViewOnly(); }

bool ManagementShop::MayPay(int price) const {
  if (LevelDataHelper::CanBuy(price)) return true;
  engine::Log("NOT ENOUGH MONEY");
  return false;
}

bool ManagementShop::Buy(const SquadOffer& offer) {
  const auto isStillForHire = [](const auto& seat) { return IsForHire(*seat.teamMember); };
  if (!MayChange() || !std::ranges::all_of(offer.crew, isStillForHire) || !MayPay(offer.price)) return false;
  const SquadOffer bought = offer;  // the view that holds it makes a new one as soon as somebody is hired
  const ObjectType filter = ViewData::CurrentFilterMode();
  controller_.selection.DeselectAll();
  const auto squad = LevelDataHelper::Buy(*bought.squad, bought.crew, ViewData::SelectedDistrict());
  controller_.selection.SelectSquad(squad, controller_.panels.CurrentShop());
  controller_.FilterShops(filter);  // or else another offer stood under the pointer
  return true;
}

bool ManagementShop::Assign(const std::shared_ptr<VehicleInstance>& vehicle, bool buy) {
  const auto squad = controller_.selection.SelectedSquad();
  if (!MayChange() || !squad || (buy && !MayPay(vehicle->GetVehicleType()->price))) return false;
  const auto before = squad->vehicle;
  if (LevelDataHelper::Assign(vehicle, squad, buy, ViewData::SelectedDistrict()))
    controller_.selection.SelectSquad(squad);
  else if (squad->unit)
    GameManager::instance->unitSelection->SelectUnitWithoutDeselect(*squad->unit);  // it may be a new one
  return squad->vehicle != before;
}

bool ManagementShop::Assign(const std::shared_ptr<PersonResource>& person, bool buy) {
  if (!MayChange() || (buy && (!IsForHire(*person) || !MayPay(person->price)))) return false;
  if (const auto dispatcher = std::dynamic_pointer_cast<Dispatcher>(person)) {
    District* district = ViewData::SelectedDistrict();
    if (district) LevelDataHelper::Assign(dispatcher, *district, buy);
    return district;
  }
  const auto member = std::dynamic_pointer_cast<TeamMember>(person);
  SquadSelection& selection = controller_.selection;
  const auto squad = selection.SelectedSquad();
  if (!squad || !LevelDataHelper::Assign(member, squad, buy, selection.MemberToReplace())) return false;
  ViewData::ChangeFilter(false, member->type);
  selection.MemberJoined(member);
  return true;
}

bool ManagementShop::Assign(const GearType& gear, bool buy) {
  const auto member = controller_.selection.SelectedMember();
  if (!MayChange() || !member || !member->canUseGear) return false;
  if (buy ? !MayPay(gear.price) : !LevelDataHelper::FindUnassignedGear(gear)) return false;
  const auto before = member->equippedGear;
  LevelDataHelper::Assign(gear, member, buy);
  return member->equippedGear != before;
}

void ManagementShop::Unassign(std::shared_ptr<TeamMember> member) {
  const auto squad = member->assignedSquad.lock();
  if (!MayChange() || !squad) return;
  controller_.selection.MemberLeft(*member);
  LevelDataHelper::Unassign(squad, member);
}

void ManagementShop::Sell(const std::shared_ptr<VehicleInstance>& vehicle) {
  if (MayChange()) LevelDataHelper::Sell(vehicle);
}

void ManagementShop::Sell(const GearType& gear) {
  if (MayChange()) LevelDataHelper::Sell(gear);
}

void ManagementShop::Dismiss(const std::shared_ptr<PersonResource>& person) {
  if (MayChange()) LevelDataHelper::RemoveReservedMember(person);
}

void ManagementShop::Sort(const SortOrders& orders) {
  orders_ = orders;
  SortOrderChanged();
}

}  // namespace corvantis
