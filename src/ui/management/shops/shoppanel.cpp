#include "ui/management/shops/shoppanel.h"

#include <algorithm>

#include "city/district.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/text.h"
#include "level/levelevents.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "ui/management/featurelock.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/controls/tabmanager.h"

namespace corvantis {
namespace {

constexpr double WARNING_SECONDS = 1;

// In the order of the tabs.
constexpr SquadFeature SHOP_FEATURES[] = {SquadFeature::VEHICLE_SWAP, SquadFeature::ADD_MEMBER, SquadFeature::GEAR_SWAP,
                                          SquadFeature::PREDEFINED_SQUADS};

bool ShowsDispatchers() { return ViewData::CurrentFilterMode() == ObjectType::DISPATCHER; }

std::string ShopTitle(ShopType shop) {
  const SquadSelection& selection = ManagementController::Current().selection;
  const auto squad = selection.SelectedSquad();
  const auto member = selection.SelectedMember();
  const District* district = ViewData::SelectedDistrict();
  if (shop == ShopType::GEAR_EDITOR) return LXManager::Get("text.management.newKit");
  if (shop == ShopType::PREDEFINED_SQUADS) return LXManager::Get("text.management.readyMadeHint");
  if (ShowsDispatchers())
    return district ? LXManager::GetFormat("text.management.dispatcherFor", district->DistrictName())
                    : LXManager::Get("text.descriptions.Choose an area");
  if (shop == ShopType::GEARS)
    return member ? LXManager::GetFormat("text.management.gearFor", member->FullName())
                  : LXManager::Get("text.management.chooseMemberFirst");
  if (!squad) return LXManager::Get("text.management.chooseSquadFirst");
  if (shop == ShopType::VEHICLES) return LXManager::GetFormat("text.management.vehicleFor", squad->Name);
  return member ? LXManager::GetFormat("text.management.replacing", member->FullName())
                : LXManager::GetFormat("text.management.memberFor", squad->Name);
}

// The member chosen last, or else the first, who can wear gear.
std::shared_ptr<TeamMember> MemberToEquip(const Squad& squad) {
  if (const auto last = ManagementController::Current().selection.LastMember(); last && last->canUseGear) return last;
  const auto first = std::ranges::find_if(squad.members, &TeamMember::canUseGear);
  return first != squad.members.end() ? *first : nullptr;
}

// The filter for a service stays when the player goes from shop to shop.
void OpenPredefinedSquads(ManagementController& controller) {
  const ObjectType filter = ViewData::CurrentFilterMode();
  controller.OpenPredefinedSquadsPanel();
  controller.FilterShops(filter);
}

// The selected squad stays selected, and so does the member where the new shop allows it.
void OpenShopTab(int index) {
  ManagementController& controller = ManagementController::Current();
  SquadSelection& selection = controller.selection;
  const auto shop = static_cast<ShopType>(index + 1);
  const auto squad = selection.SelectedSquad();
  const auto member = selection.SelectedMember();
  if (shop == ShopType::PREDEFINED_SQUADS) return OpenPredefinedSquads(controller);
  if (!squad) return controller.panels.ToggleShop(shop);
  if (shop == ShopType::VEHICLES) return selection.SelectVehicle(squad);
  if (shop == ShopType::GEARS)
    return MemberToEquip(*squad) ? selection.SelectGear(MemberToEquip(*squad)) : selection.SelectSquad(squad, shop);
  if (member && ProgressController::Allows(SquadFeature::MEMBER_SWAP)) return selection.ReplaceMember(member);
  selection.SelectAddingMembers(squad);
}

void CloseShop() {
  ManagementController& controller = ManagementController::Current();
  if (ShowsDispatchers()) controller.SelectDistrict(nullptr, false);  // which ends their filter too
  controller.selection.DeselectAll();
  controller.panels.ToggleShop(ShopType::NONE);
}

}  // namespace

void ShopPanel::Describe(engine::Members<ShopPanel>& m) {
  using S = ShopPanel;
  m.Base<Component>()("shops", &S::shops_)("shopTabs", &S::shopTabs_)("closeShopButton", &S::closeShopButton_);
  m("shopTitle", &S::shopTitle_)("shopWarning", &S::shopWarning_);
  m("filterShop", &S::filterShop_)("sortOrder", &S::sortOrder_);
  m("dispatchersTitle", &S::dispatchersTitle_);
}
REGISTER_TYPE(ShopPanel);

void ShopPanel::Created() {
  ManagementController& controller = ManagementController::Current();
  RefreshOn(controller.selection.ElementSelected, ViewData::FilterUpdated, ViewData::DistrictSelected,
            LevelDataHelper::SquadUpdated, LevelDataHelper::SquadListUpdate);
  controller.panels.ShopToggled.Add(this, &ShopPanel::ShowShop);
  LevelDataHelper::DisplayWarningMessage.Add(this, [this](const auto&, const std::string& message, bool) {
    StopRoutines();
    if (IsActive()) StartRoutine(ShowWarning(message));
  });
  shopTabs_->TabSelected.Add(this, OpenShopTab);
  ButtonAssignment::Assign(*closeShopButton_, CloseShop, ClickType::HIDE);
}

void ShopPanel::Enabled() {
  ShowShop(ManagementController::Current().panels.CurrentShop());
  shopWarning_->Object().SetActive(false);
}

void ShopPanel::ShowShop(ShopType shop) {
  for (size_t i = 0; i < shops_.size(); ++i) shops_[i]->SetActive(static_cast<ShopType>(i + 1) == shop);
  RequestRefresh();
}

void ShopPanel::Refresh() {
  const ShopType shop = ManagementController::Current().panels.CurrentShop();
  const auto squad = ManagementController::Current().selection.SelectedSquad();
  const bool isList = shop != ShopType::GEAR_EDITOR && !ShowsDispatchers();
  const bool hasService = shop != ShopType::PREDEFINED_SQUADS && squad && !squad->members.empty();
  shopTitle_->SetText(ShopTitle(shop));
  dispatchersTitle_->SetActive(ShowsDispatchers());
  sortOrder_->SetActive(isList);
  filterShop_->SetActive(isList && !hasService && (shop != ShopType::TEAMMEMBERS || !squad || !squad->vehicle));
  RefreshTabs(shop);
}

void ShopPanel::RefreshTabs(ShopType shop) {
  const auto squad = ManagementController::Current().selection.SelectedSquad();
  shopTabs_->Object().SetActive(!ShowsDispatchers());
  shopTabs_->SelectTab(static_cast<int>(shop == ShopType::GEAR_EDITOR ? ShopType::GEARS : shop) - 1,
                       engine::Tell::NOBODY);
  for (int i = 0; i < std::ssize(SHOP_FEATURES); ++i) LockByProgress(shopTabs_->Tab(i), SHOP_FEATURES[i], squad.get());
}

// Repeats the warning of the squad's card, which an upright screen hides.
engine::Routine ShopPanel::ShowWarning(std::string message) {
  shopWarning_->SetText(std::move(message));
  shopWarning_->Object().SetActive(true);
  co_await engine::Seconds(WARNING_SECONDS);
  shopWarning_->Object().SetActive(false);
}

}  // namespace corvantis
