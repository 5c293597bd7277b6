#include "ui/ingame/facilities/facilitycursor.h"

#include "city/cityarea.h"
#include "core/audio/buttonassignment.h"
#include "core/math/vectors.h"
#include "core/text/lxmanager.h"
#include "duty/gamemanager.h"
#include "engine/base/type.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilitylabeltemplate.h"
#include "flow/cameramanager.h"
#include "ui/ingame/facilities/facilitylook.h"
#include "ui/ingame/input/imapclickhandler.h"
#include "ui/ingame/input/mappointer.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/map/mappin.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

// What the prompt says while the pointer is at a place.
struct Hint {
  const char* key;
  bool isWarning = false;
};

Hint HintAt(engine::Vector3 place, const FacilityLabelTemplate& kind, bool canStand) {
  if (kind.IsStation()) return {"text.facilities.placeStation", !canStand};
  if (!canStand) return {"text.facilities.notHere", true};
  if (!GameManager::instance->cityArea->GetDistrictForPoint(ToVector2WithoutY(place)))
    return {"text.facilities.outsideDistricts", true};
  return {"text.facilities.placeObject"};
}

}  // namespace

class FacilityCursor::Clicks final : public IMapClickHandler {
 public:
  bool OnLeftClick(engine::Vector3 ground) override { return FacilitiesManager::instance->PlaceAt(ground); }
  bool OnRightClick(engine::Vector3) override {
    if (!IsWaiting()) return false;
    FacilitiesManager::instance->CancelPlacing();
    return true;
  }
  bool OnLeftDoubleClick() override { return IsWaiting(); }
  bool OnRightDoubleClick() override { return IsWaiting(); }

 private:
  static bool IsWaiting() { return FacilitiesManager::instance->Placing(); }
};

void FacilityCursor::Describe(engine::Members<FacilityCursor>& m) {
  using C = FacilityCursor;
  m.Base<Component>()("preview", &C::preview_)("refused", &C::refused_)("placingPrompt", &C::placingPrompt_);
}
REGISTER_TYPE(FacilityCursor);

void FacilityCursor::Created() {
  if (!FacilitiesManager::instance) return;
  MapPointer::instance->clickHandlers.emplace_back((clicks_ = std::make_shared<Clicks>()).get());
  FacilitiesManager::instance->PlacingChanged.Add(this, &FacilityCursor::ShowPlacing);
  ButtonAssignment::Assign(Part<engine::Button>(*placingPrompt_, "cancelBtn"),
                           [] { FacilitiesManager::instance->CancelPlacing(); });
}

void FacilityCursor::ShowPlacing() {
  const FacilityLabelTemplate* kind = FacilitiesManager::instance->Placing();
  preview_->SetActive(kind), placingPrompt_->SetActive(kind);
  if (!kind) return;
  ShowFacilityIcon(*preview_, *kind);
  SetText(*placingPrompt_, "title", kind->Name());
  Update();
}

void FacilityCursor::Update() {
  const FacilityLabelTemplate* kind = FacilitiesManager::instance ? FacilitiesManager::instance->Placing() : nullptr;
  if (!kind) return;
  const engine::Vector3 place = preview_->Get<MapPin>()->place =
      CameraManager::instance->gameCamera->GetMousePosition();
  const bool canStand = FacilitiesManager::CanStand(*kind, place);
  refused_->SetActive(!canStand);
  const Hint hint = HintAt(place, *kind, canStand);
  auto& hintText = Part<engine::Text>(*placingPrompt_, "hint");
  hintText.SetText(LXManager::Get(hint.key));
  hintText.SetColor(StyleColor(hint.isWarning ? "attention" : "secondText"));
  FitFacilityRange(*preview_, *kind);
}

}  // namespace corvantis
