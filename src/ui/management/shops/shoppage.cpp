#include "ui/management/shops/shoppage.h"

#include "level/levelevents.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {

void ShopPage::Created() {
  ManagementController& controller = ManagementController::Current();
  RefreshOn(controller.selection.ElementSelected, controller.shop.SortOrderChanged, controller.viewOnlyChange,
            ViewData::FilterUpdated, LevelDataHelper::MoneyUpdated, LevelDataHelper::SquadUpdated);
}

const SortOrders& ShopPage::Orders() { return ManagementController::Current().shop.Orders(); }

bool ShopPage::PassesFilter(ObjectType type) {
  const ObjectType mode = ViewData::CurrentFilterMode();
  return mode == ObjectType::NONE ? type != ObjectType::DISPATCHER : type == mode || type == ObjectType::NONE;
}

}  // namespace corvantis
