#include "ui/ingame/facilities/sellfacilitybutton.h"

#include "core/audio/buttonassignment.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "facilities/facilitylabeltemplate.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {

void SellFacilityButton::Describe(engine::Members<SellFacilityButton>& m) {
  m.Base<Component>()("hovered", &SellFacilityButton::hovered_);
}
REGISTER_TYPE(SellFacilityButton);

void SellFacilityButton::Offer(const FacilityLabelTemplate& kind, std::function<void()> sell) {
  sell_ = std::move(sell);
  Object().Get<TooltipTrigger>()->SetSource([&kind] { return TooltipContent{.title = Caption(kind)}; });
  ManagementPanels& panels = ManagementController::Current().panels;
  panels.InfoToggled.Add(this, &SellFacilityButton::ToggleSellButton);
  ToggleSellButton(panels.CurrentInfo());
}

std::string SellFacilityButton::Caption(const FacilityLabelTemplate& kind) {
  return engine::Format(LXManager::Get("text.facilities.sell"),
                        CurrencyCharacters::GetFormattedAmount(kind.SalePrice()));
}

void SellFacilityButton::ToggleSellButton(InfoType panel) { Object().SetActive(panel == InfoType::FACILITIES); }

void SellFacilityButton::MouseOver() { hovered_->SetActive(true); }

void SellFacilityButton::MouseOut() { hovered_->SetActive(false); }

// The sale takes the button away, so it runs from a copy.
void SellFacilityButton::LeftMouseButtonClick() {
  const auto sell = sell_;
  sell();
  ButtonAssignment::SoundAsked(ClickType::BUY);
}

}  // namespace corvantis
