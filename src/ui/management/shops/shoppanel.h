// The frame of the shops: their tabs, whom one is shopping for, the order and the filter.
#pragma once
#include <string>
#include <vector>

#include "ui/state/managementpanels.h"
#include "ui/toolkit/lazyview.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class TabManager;

class ShopPanel final : public LazyView {
 public:
  static constexpr const char* typeName = "ShopPanel";
  static void Describe(engine::Members<ShopPanel>& members);

 private:
  void Created() override;
  void Enabled() override;
  void Refresh() override;
  void RefreshTabs(ShopType shop);
  void ShowShop(ShopType shop);
  engine::Routine ShowWarning(std::string message);

  std::vector<engine::Ref<engine::SceneObject>> shops_;  // by ShopType, from VEHICLES on
  engine::Ref<TabManager> shopTabs_;
  engine::Ref<engine::Text> shopTitle_, shopWarning_;
  engine::Ref<engine::Button> closeShopButton_;
  engine::Ref<engine::SceneObject> filterShop_, sortOrder_, dispatchersTitle_;
};

}  // namespace corvantis
