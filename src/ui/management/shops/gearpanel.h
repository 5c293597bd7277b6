// The kits that nobody wears and those for sale, the player's own designs among them.
#pragma once
#include "ui/management/shops/shoppage.h"

namespace engine {
class Button;
}

namespace corvantis {

class GearType;
class TagShow;

class GearPanel final : public ShopPage {
 public:
  static constexpr const char* typeName = "GearPanel";
  static void Describe(engine::Members<GearPanel>& members);

 private:
  void Created() override;
  void Refresh() override;
  static std::vector<std::shared_ptr<GearType>> Shown(std::vector<std::shared_ptr<GearType>> gears);

  engine::Ref<TagShow> tagShow_;
  engine::Ref<ListView> gearShop_, gearReserve_;
  engine::Ref<engine::Button> openGearEditorButton_;
};

class GearLabel final : public ListElement<std::shared_ptr<GearType>> {
 public:
  static constexpr const char* typeName = "GearLabel";
  static void Describe(engine::Members<GearLabel>& members);

  void UpdateElementData() override;

 private:
  void Created() override;
  void OnSetupElementData() override { stock_ = -1; }
  void ShowPictures();
  void ShowStock();

  engine::Ref<engine::Button> editBtn_;  // on those for sale
  int stock_ = -1;
};

}  // namespace corvantis
