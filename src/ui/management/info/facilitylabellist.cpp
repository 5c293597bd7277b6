/*
 * Fills two repeated lists: the offers with a price and a buy button, and what the player has with
 * a sell button. Both are rebuilt in Refresh, which is asked for by money updates and by moved
 * facilities. What is owned comes from two sources, the manager's objects and the city area's
 * bought stations. OwnedFacilities brings them to one shape, so that a single row filler serves
 * both.
 */
#include "ui/management/info/facilitylabellist.h"

#include "city/cityarea.h"
#include "city/location.h"
#include "core/audio/buttonassignment.h"
#include "core/math/vectors.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/text/format.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/button.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilitylabeltemplate.h"
#include "facilities/facilityobject.h"
#include "game/gamemanager.h"
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/levelevents.h"
#include "ui/ingame/facilities/facilitylook.h"
#include "ui/ingame/facilities/sellfacilitybutton.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

constexpr float TOO_DEAR_ALPHA = 0.4f;

struct OwnedFacility {
  // A reference, so the template has to outlive the entry; the place is a copy.
  const FacilityLabelTemplate& kind;
  engine::Vector3 place;
  std::function<void()> sell;
};

std::vector<OwnedFacility> OwnedFacilities() {
  std::vector<OwnedFacility> owned;
  for (const auto& object : FacilitiesManager::instance->Objects())
    owned.push_back({object->kind, object->Position(), [sold = engine::Ref<FacilityObject>(object.get())] {
                       // The reference is tested at the click and not when the row is made, so a
                       // click after the object is gone sells nothing.
                       if (sold) FacilitiesManager::instance->Sell(*sold);
                     }});
  // Stations of another origin are left out, as they were not bought. The click holds its own copy
  // of the station and does not depend on the loop.
  for (const Station& station : GameManager::instance->cityArea->Stations())
    if (station.origin == Station::Origin::BOUGHT)
      owned.push_back({FacilityLabelTemplate::Of(station.type), station.Position(),
                       [station] { FacilitiesManager::instance->Sell(station); }});
  return owned;
}

void ShowFacilityOffer(engine::SceneObject& label, const FacilityLabelTemplate& offer) {
  ShowFacilityIcon(label, offer);
  SetText(label, "title", offer.Name());
  SetText(label, "description", offer.Description());
  SetText(label, "caption",
          engine::Format("{0} {1}", LXManager::Get("text.descriptions.BUYSpecial"),
                         CurrencyCharacters::GetFormattedAmount(offer.Price())));
  // Only the look depends on the money here; the click is assigned either way.
  Part<engine::CanvasGroup>(label, "buyButton").SetAlpha(LevelDataHelper::CanBuy(offer.Price()) ? 1 : TOO_DEAR_ALPHA);
  // The click keeps a reference to the offer, so the templates from All() have to outlive the
  // rows.
  ButtonAssignment::Assign(Part<engine::Button>(label, "buyButton"),
                           [&offer] { FacilitiesManager::instance->Buy(offer); });
}

void ShowOwnedFacility(engine::SceneObject& row, const OwnedFacility& owned) {
  // Districts are looked up on the ground plane, so the height is dropped for the search; the
  // address still gets the full place.
  const auto district = GameManager::instance->cityArea->GetDistrictForPoint(ToVector2WithoutY(owned.place));
  ShowFacilityIcon(row, owned.kind);
  SetText(row, "title", owned.kind.Name());
  SetText(row, "address", Location(district, owned.place, nullptr).address);
  SetText(row, "caption", SellFacilityButton::Caption(owned.kind));
  ButtonAssignment::Assign(Part<engine::Button>(row, "sellButton"), owned.sell, ClickType::BUY);
}

}  // namespace

void FacilityLabelList::Describe(engine::Members<FacilityLabelList>& m) {
  using L = FacilityLabelList;
  m.Base<Component>()("facilityLabelTemplate", &L::facilityLabelTemplate_)(
      "ownedFacilityTemplate", &L::ownedFacilityTemplate_)("ownedTitle", &L::ownedTitle_);
}
REGISTER_TYPE(FacilityLabelList);

void FacilityLabelList::Created() {
  RefreshOn(LevelDataHelper::MoneyUpdated);
  // The manager can be missing here, and then only money updates lead to a refresh.
  if (FacilitiesManager::instance) RefreshOn(FacilitiesManager::instance->Moved);
}

void FacilityLabelList::Refresh() {
  if (!FacilitiesManager::instance) return;
  Repeat(*facilityLabelTemplate_, FacilityLabelTemplate::All(), ShowFacilityOffer);
  const auto owned = OwnedFacilities();
  ownedTitle_->SetActive(!owned.empty());
  Repeat(*ownedFacilityTemplate_, owned, ShowOwnedFacility);
}

}  // namespace corvantis
