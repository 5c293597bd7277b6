#include "ui/management/shops/sortorderselector.h"

#include "content/stage/equipmentbonus.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/dropdown.h"
#include "ui/state/managementcontroller.h"

namespace corvantis {
namespace {

// In the order of the enumeration's values.
std::vector<std::string> OrderNames(ShopType shop) {
  if (shop == ShopType::TEAMMEMBERS)
    return {"Price", "Upkeep",    "Driving", "skillPolice", "Suspects", "Injured", "Critically injured",
            "Fire",  "Technical", "Search",  "Bomb"};
  if (shop != ShopType::GEARS) return {"Price", "Speed"};
  std::vector<std::string> names{"Price"};
  for (int bonus = 1; bonus <= static_cast<int>(GearSortOrder::DYING); ++bonus)
    names.push_back(engine::NameOf(static_cast<EquipmentBonus>(bonus)));
  return names;
}

void WithOrderOf(ShopType shop, SortOrders& orders, auto use) {
  if (shop == ShopType::TEAMMEMBERS)
    use(orders.members);
  else if (shop == ShopType::GEARS)
    use(orders.gears);
  else
    use(orders.vehicles);
}

}  // namespace

void SortOrderSelector::Describe(engine::Members<SortOrderSelector>& m) { m.Base<Component>(); }
REGISTER_TYPE(SortOrderSelector);

void SortOrderSelector::Created() {
  RefreshOn(ManagementController::Current().panels.ShopToggled);
  Object().Get<engine::DropDown>()->Changed.Add(this, &SortOrderSelector::OnOrderChange);
}

void SortOrderSelector::Refresh() {
  const ManagementController& controller = ManagementController::Current();
  std::vector<std::string> keys = OrderNames(controller.panels.CurrentShop());
  for (std::string& key : keys) key.insert(0, "text.descriptions.");
  SortOrders orders = controller.shop.Orders();
  WithOrderOf(controller.panels.CurrentShop(), orders,
              [&](auto order) { Object().Get<engine::DropDown>()->SetOptions(keys, static_cast<int>(order)); });
}

void SortOrderSelector::OnOrderChange(int index) {
  ManagementController& controller = ManagementController::Current();
  SortOrders orders = controller.shop.Orders();
  WithOrderOf(controller.panels.CurrentShop(), orders,
              [&]<class Order>(Order& order) { order = static_cast<Order>(index); });
  controller.shop.Sort(orders);
}

}  // namespace corvantis
