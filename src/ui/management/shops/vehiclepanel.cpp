#include "ui/management/shops/vehiclepanel.h"

#include "catalogue/vehicletype.h"
#include "core/text/lxmanager.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/progressdata.h"
#include "staff/squad.h"
#include "staff/vehicleinstance.h"
#include "staff/vehicleinstancecount.h"
#include "ui/management/descriptions.h"
#include "ui/management/drag/droprules.h"
#include "ui/management/shops/facts.h"
#include "ui/management/shops/shopcard.h"
#include "ui/management/shops/tagshow.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/vehicleicon.h"

namespace corvantis {

void VehiclePanel::Describe(engine::Members<VehiclePanel>& m) {
  m.Base<Component>()("tagShow", &VehiclePanel::tagShow_)("vehicleShop", &VehiclePanel::vehicleShop_);
  m("vehicleReserve", &VehiclePanel::vehicleReserve_);
}
REGISTER_TYPE(VehiclePanel);

void VehiclePanel::Created() {
  ShopPage::Created();
  RefreshOn(LevelDataHelper::UpdateVehicleShop, LevelDataHelper::UpdateVehicleReserve, ProgressData::UnlockedVehicles);
}

void VehiclePanel::Refresh() {
  const LevelData& level = LevelDataHelper::Level();
  const auto squad = ManagementController::Current().selection.SelectedSquad();
  const VehicleType* current = squad ? squad->GetVehicleType() : nullptr;
  tagShow_->UpdateView(current ? DescribeVehicle(*current) : TooltipContent(),
                       current ? current->type : ObjectType::NONE);
  std::vector<std::shared_ptr<VehicleInstance>> reserve;
  for (const auto& row : VehicleInstanceCount::Group(level.ReserveVehicles())) reserve.push_back(row.vehicleInstance);
  FillSection(*vehicleReserve_, Shown(reserve));
  Fill(*vehicleShop_, Shown(level.progressData->unlockedVehicles));
}

std::vector<std::shared_ptr<VehicleInstance>> VehiclePanel::Shown(
    std::vector<std::shared_ptr<VehicleInstance>> vehicles) {
  std::erase_if(vehicles, [](const auto& vehicle) { return !PassesFilter(vehicle->Type()); });
  Sort(vehicles, Orders().vehicles);
  return vehicles;
}

void NewVehicleLabel::Describe(engine::Members<NewVehicleLabel>& m) {
  m.Base<ListRow>()("picture", &NewVehicleLabel::picture_)("isForSale", &NewVehicleLabel::isForSale_);
}
REGISTER_TYPE(NewVehicleLabel);

void NewVehicleLabel::UpdateElementData() {
  ManagementShop& shop = ManagementController::Current().shop;
  const auto type = Element()->GetVehicleType();
  ShopItem item{
      .name = CatalogueName(*type),
      .describe = [type] { return DescribeVehicle(*type); },
      .obstacle = ManagementController::Current().selection.SelectedSquad() ? "" : "text.management.chooseSquadFirst",
      .take = [this, &shop] { return shop.Assign(Element(), isForSale_); },
      .aim = DropRules::AimVehicle};
  if (isForSale_) {
    item.price = type->price;
    item.priceTitle = "text.descriptions.BUYSpecial";
  } else {
    item.giveUp = [this, &shop] { shop.Sell(Element()); };
    item.giveUpText = ShopCard::SellText(type->price);
    const auto owned =
        std::ranges::count(LevelDataHelper::Level().ReserveVehicles(), type->id, &VehicleInstance::ofTypeId);
    SetText(Object(), "count", LXManager::GetFormat("text.management.owned", owned));
  }
  ShowFacts(Object(), VehicleFacts(*type, isForSale_ ? std::optional(Element()->GetMaintenance()) : std::nullopt));
  picture_->SetVehicleType(*type);
  Object().Get<ShopCard>()->Show(std::move(item));
}

}  // namespace corvantis
