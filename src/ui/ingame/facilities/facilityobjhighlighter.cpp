#include "ui/ingame/facilities/facilityobjhighlighter.h"

#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/input/input.h"
#include "engine/ui/screen.h"
#include "facilities/drone.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilitylabeltemplate.h"
#include "flow/cameramanager.h"
#include "ui/ingame/facilities/dronepath.h"
#include "ui/ingame/facilities/facilitylook.h"
#include "ui/ingame/facilities/sellfacilitybutton.h"
#include "ui/ingame/input/leftbutton.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/map/mappin.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {

void FacilityObjHighlighter::Describe(engine::Members<FacilityObjHighlighter>& m) {
  using F = FacilityObjHighlighter;
  m.Base<POIHighlighter>()("selectOutline", &F::selectOutline_)("refused", &F::refused_);
}
REGISTER_TYPE(FacilityObjHighlighter);

void FacilityObjHighlighter::Show(FacilityObject& facility) {
  facility_ = &facility;
  auto* drone = dynamic_cast<Drone*>(&facility);
  ShowFacilityIcon(Object(), facility.kind);
  Object().Get<TooltipTrigger>()->SetSource([&kind = facility.kind, drone] {
    return TooltipContent{.title = kind.Name(),
                          .text = drone ? LXManager::Get("text.facilities.droneOrders") : kind.Description()};
  });
  if (drone) LeftClick.Add(drone, [drone] { DronePath::instance->Select(*drone); });
  Part<SellFacilityButton>(Object(), "sellButton").Offer(facility.kind, [sold = facility_] {
    if (sold) FacilitiesManager::instance->Sell(*sold);
  });
  FacilitiesManager::instance->Removed.Add(this, [this](FacilityObject& sold) {
    if (facility_ == &sold) Object().Destroy();
  });
}

void FacilityObjHighlighter::Update() {
  if (!facility_) return;
  const bool isDragged = drag_ && drag_->place, isSelected = DronePath::instance->Selected() == facility_.Get();
  Object().Get<MapPin>()->place = isDragged ? *drag_->place : facility_->Position();
  selectOutline_->SetActive(isSelected);
  const bool showsRange = isDragged || isSelected || ViewData::IsVisible(MapLayer::FACILITY_RANGE) ||
                          FacilitiesManager::instance->Placing();
  if (showsRange)
    ShowHighlightObj(this);
  else
    HideHighlightObj(this);
  FitFacilityRange(Object(), facility_->kind);
}

bool FacilityObjHighlighter::CanBeDragged() const { return FacilitiesManager::MayChange(); }

void FacilityObjHighlighter::LeftMouseButtonHeld() {
  if (!facility_ || !FacilitiesManager::MayChange()) return;
  const engine::Vector2 pointer = engine::Input::Current().MousePosition();
  if (!drag_) drag_ = Drag{pointer, facility_->Position()};
  const float moved = Distance(pointer, drag_->pressedAt) / engine::Screen::Current().CanvasScale();
  if (drag_->place || moved > LeftButton::MOST_CLICK_MOVEMENT)
    DragTo(CameraManager::instance->gameCamera->GetMousePosition());
}

// Over a place where it can't stand only the mark follows.
void FacilityObjHighlighter::DragTo(engine::Vector3 place) {
  const bool canStand = FacilitiesManager::CanStand(facility_->kind, place);
  drag_->place = place;
  facility_->MoveTo(canStand ? place : drag_->startingPosition);
  refused_->SetActive(!canStand);
}

void FacilityObjHighlighter::LeftMouseButtonReleased(Clickable*) {
  const bool goesBack = engine::Input::Current().WasMouseLost();
  if (goesBack && facility_ && drag_ && drag_->place) facility_->MoveTo(drag_->startingPosition);
  drag_.reset();
  refused_->SetActive(false);
  FacilitiesManager::instance->Moved();
}

}  // namespace corvantis
