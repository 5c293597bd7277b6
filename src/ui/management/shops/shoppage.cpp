#include "ui/management/shops/shoppage.h"

#include "model/catalogue/vehicleinstance.h"
#include "model/level/levelevents.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {

void ShopPage::Created() {
  ManagementController& controller = ManagementController::Current();
  RefreshOn(controller.selection.ElementSelected, controller.shop.SortOrderChanged, controller.viewOnlyChange,
            ViewData::FilterUpdated, LevelDataHelper::MoneyUpdated, LevelDataHelper::SquadUpdated);
}

void ShopPage::Enabled() {
  LazyView::Enabled();
  occasion_.reset();
}

void ShopPage::Refresh() {
  const Occasion now = CurrentOccasion();
  keepsPlaces_ = std::exchange(occasion_, now) == now;
  ShowOffers();
}

// Each ready-made squad is selected as soon as it is bought.
ShopPage::Occasion ShopPage::CurrentOccasion() {
  const ManagementController& controller = ManagementController::Current();
  const bool sellsSquads = controller.panels.CurrentShop() == ShopType::PREDEFINED_SQUADS;
  return {ViewData::CurrentFilterMode(), Orders(), sellsSquads ? nullptr : controller.selection.SelectedSquad().get(),
          ViewData::SelectedDistrict()};
}

bool ShopPage::IsSame(const VehicleInstance& x, const VehicleInstance& y) { return x.ofTypeId == y.ofTypeId; }

const SortOrders& ShopPage::Orders() { return ManagementController::Current().shop.Orders(); }

bool ShopPage::PassesFilter(ObjectType type) {
  const ObjectType mode = ViewData::CurrentFilterMode();
  return mode == ObjectType::NONE ? type != ObjectType::DISPATCHER : type == mode || type == ObjectType::NONE;
}

}  // namespace corvantis
