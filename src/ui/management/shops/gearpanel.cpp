#include "ui/management/shops/gearpanel.h"

#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/image.h"
#include "level/economy/shops.h"
#include "level/economy/squads.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/progressdata.h"
#include "staff/teammember.h"
#include "ui/management/descriptions.h"
#include "ui/management/drag/droprules.h"
#include "ui/management/shops/shopcard.h"
#include "ui/management/shops/tagshow.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/servicelook.h"
#include "ui/toolkit/shineoverlay.h"

namespace corvantis {

void GearPanel::Describe(engine::Members<GearPanel>& m) {
  m.Base<Component>()("tagShow", &GearPanel::tagShow_)("gearShop", &GearPanel::gearShop_);
  m("gearReserve", &GearPanel::gearReserve_)("openGearEditorButton", &GearPanel::openGearEditorButton_);
}
REGISTER_TYPE(GearPanel);

void GearPanel::Created() {
  ShopPage::Created();
  RefreshOn(LevelDataHelper::GearUpdated, ProgressData::UnlockedGears);
  ButtonAssignment::Assign(*openGearEditorButton_, [] { ManagementController::Current().OpenGearEditor(); });
}

void GearPanel::Refresh() {
  const auto member = ManagementController::Current().selection.SelectedMember();
  const GearType* worn = member ? member->WornGearType() : nullptr;
  tagShow_->UpdateView(worn ? DescribeGear(*worn) : TooltipContent(), worn ? worn->type : ObjectType::NONE);
  FillSection(*gearReserve_, Shown(LevelDataHelper::GetReserveGearTypes()));
  auto forSale = LevelDataHelper::GetProgressData().unlockedGears;
  std::erase_if(forSale, [](const auto& gear) { return gear->hiddenInShop; });
  Fill(*gearShop_, Shown(forSale));
}

std::vector<std::shared_ptr<GearType>> GearPanel::Shown(std::vector<std::shared_ptr<GearType>> gears) {
  std::erase_if(gears, [](const auto& gear) { return !PassesFilter(gear->type); });
  Sort(gears, Orders().gears);
  return gears;
}

void GearLabel::Describe(engine::Members<GearLabel>& m) { m.Base<ListRow>().NotSaved("editBtn", &GearLabel::editBtn_); }
REGISTER_TYPE(GearLabel);

void GearLabel::Created() {
  if (editBtn_)
    ButtonAssignment::Assign(*editBtn_, [this] { ManagementController::Current().OpenGearEditor(Element().get()); });
}

void GearLabel::UpdateElementData() {
  ManagementShop& shop = ManagementController::Current().shop;
  const bool isForSale = editBtn_ != nullptr;
  ShopItem item{
      .name = CatalogueName(*Element()),
      .describe = [this] { return DescribeGear(*Element()); },
      .obstacle = ManagementController::Current().selection.SelectedMember() ? "" : "text.management.chooseMemberFirst",
      .take = [this, &shop, isForSale] { return shop.Assign(*Element(), isForSale); },
      .aim = DropRules::AimGear};
  if (isForSale) {
    item.price = Element()->price;
    if (Element()->isCustomGear)
      item.giveUp = [this] { LevelDataHelper::GetProgressData().HideCustomGear(*Element()); };
  } else {
    item.giveUp = [this, &shop] { shop.Sell(*Element()); };
    item.giveUpText = ShopCard::SellText(Element()->price);
  }
  ShowPictures();
  ShowStock();
  Object().Get<ShopCard>()->Show(std::move(item));
}

void GearLabel::ShowPictures() {
  Part<engine::Box>(Object(), "picture").SetColor(ServiceTint(Element()->type));
  Part<engine::Image>(Object(), "gearIcon").SetSprite(Element()->Icon());
  if (engine::SceneObject* pieceTemplate = Object().Find("pieceTemplate"))
    Repeat(*pieceTemplate, Element()->Pieces(), [](engine::SceneObject& image, const EquipmentType* piece) {
      image.Get<engine::Image>()->SetSprite(piece->Icon());
    });
}

void GearLabel::ShowStock() {
  const int before = std::exchange(stock_, LevelDataHelper::UnassignedGearCount(*Element()));
  SetText(Object(), "count", LXManager::GetFormat("text.descriptions.in stock", stock_));
  if (before >= 0 && before != stock_) Part<ShineOverlay>(Object(), "shine").Play();
}

}  // namespace corvantis
