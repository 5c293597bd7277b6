// What a unit's mark does under the pointer.
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/shape.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "flow/cameramanager.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "staff/squad.h"
#include "ui/ingame/map/poiobject.h"
#include "ui/ingame/scenes/scenetag.h"
#include "ui/ingame/units/unitroutes.h"
#include "ui/ingame/units/unittag.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"
#include "units/command/unitorders.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

// Real seconds.
constexpr double TIME_TO_SHOW_TOOLTIP = 0.6;
constexpr double PREVIEW_INTERVAL = 0.35;

constexpr float LEAST_DRAG = 12;  // canvas pixels; less may only mean that the unit has driven on

engine::Vector3 GroundAtPointer() { return CameraManager::instance->gameCamera->GetMousePosition(); }

}  // namespace

// Sets its unit up as a station.
class UnitDeployButton final : public Clickable {
 public:
  static constexpr const char* typeName = "UnitDeployButton";
  static void Describe(engine::Members<UnitDeployButton>& m) { m.Base<Component>(); }

  Order GetOrder() const override { return Order::BUTTON; }
  ClickTime GetClickTime() const override { return ClickTime::PRESS; }
  void LeftMouseButtonClick() override {
    if (!ManagementController::Current().ViewOnly()) Object().GetInParents<UnitTag>()->GetUnit()->DeployPoi();
  }
};
REGISTER_TYPE(UnitDeployButton);

// What is seen of it: the plate and the number.
bool UnitTag::Covers(engine::Vector2 screen) const {
  if (!unit_ || gone_ >= 0.5f || isHidden_) return false;
  return IsOnDisc(screen) ||
         (numberPlate_->IsActive() && label_->Alpha() > 0.5f && engine::Rectangle::Of(*numberPlate_)->Contains(screen));
}

void UnitTag::MouseOver() {
  isHovered_ = true;
  ShowInOrder();
  tellsAll_ = false;
  selectionFrame_->Object().SetActive(true);
}

void UnitTag::MouseOut() {
  isHovered_ = false;
  if (unit_) ShowInOrder();
  selectionFrame_->Object().SetActive(false);
}

// A crew at work can be dragged only if it is selected. Else a player who only wants to move the map would pull it off
// its fire.
bool UnitTag::CanBeDragged() const {
  if (press_ || !unit_) return press_.has_value();
  const UnitStatusType status = unit_->Status();
  const bool isAtWork = status == UnitStatusType::SOLVING_INCIDENT || status == UnitStatusType::FIGHTING;
  return unit_->isSelected || (unit_->TakesOrders() && !isAtWork);
}

Clickable::ClickTime UnitTag::GetClickTime() const { return CanBeDragged() ? ClickTime::PRESS : ClickTime::RELEASE; }

// With the button still down, the click may become a drag.
void UnitTag::LeftMouseButtonClick() {
  const engine::Input& input = engine::Input::Current();
  if (input.IsButtonDown(engine::PointerButton::LEFT)) press_ = {input.MousePosition(), engine::TheClock().Time()};
  UnitSelection& selection = *GameManager::instance->unitSelection;
  if (input.IsControlHeld())
    selection.ToggleUnit(*unit_);
  else
    selection.SelectUnit(*unit_, {.followWithCamera = false, .wasClicked = true});
}

void UnitTag::RightMouseButtonClick() {
  if (GameManager::instance->gameMode != GameMode::MANAGEMENT) return;
  ManagementController& management = ManagementController::Current();
  management.selection.SelectSquad(unit_->squad);
  if (management.panels.CurrentInfo() != InfoType::SQUADS) management.panels.InfoPanelButtonAction(InfoType::SQUADS);
}

void UnitTag::LeftMouseButtonHeld() {
  if (!press_) return;
  if (press_->isDrag) return routes_->Plan({});
  if (engine::TheClock().Time() - press_->time >= TIME_TO_SHOW_TOOLTIP && !std::exchange(tellsAll_, true))
    Object().Get<TooltipTrigger>()->ShowTooltip();
}

void UnitTag::LeftMouseButtonHeldAndMoving() {
  if (!press_ || !unit_ || !unit_->TakesOrders() || ManagementController::Current().ViewOnly()) return;
  const engine::Input& input = engine::Input::Current();
  const float moved = Distance(input.MousePosition(), press_->screen) / engine::Screen::Current().CanvasScale();
  if (input.IsControlHeld() || (!press_->isDrag && moved < LEAST_DRAG)) return;
  press_->isDrag = true;
  // If it was selected, the press has just deselected it.
  if (!unit_->isSelected) GameManager::instance->unitSelection->SelectUnit(*unit_, {.followWithCamera = false});
  if (engine::TheClock().Time() < press_->nextPreview) return;
  press_->nextPreview = engine::TheClock().Time() + PREVIEW_INTERVAL;
  const Scene* scene = SceneTag::SceneOf(Clickable::At(input.MousePosition()));
  routes_->Plan(scene ? scene->Position() : GroundAtPointer());
}

// Letting go over the mark itself or a panel takes the drag back, as does another window.
void UnitTag::LeftMouseButtonReleased(Clickable* newObjectOnCursor) {
  const std::optional<Press> press = std::exchange(press_, std::nullopt);
  if (!press || !press->isDrag || !unit_) return;
  routes_->Plan({});
  const bool isTakenBack = newObjectOnCursor == this || engine::Input::Current().WasMouseLost();
  if (isTakenBack || GameCamera::IsPointerOverInterface()) return;
  UnitOrders& orders = *GameManager::instance->unitOrders;
  const bool queued = engine::Input::Current().IsShiftHeld();
  if (Scene* scene = SceneTag::SceneOf(newObjectOnCursor))
    orders.SendSelectedUnits(*scene, queued);
  else if (const Station* station = POIObject::StationOf(newObjectOnCursor))
    orders.SendSelectedUnits(*station, queued);
  else if (queued)
    orders.SelectedUnitsQueuedMove(GroundAtPointer());
  else
    orders.SelectedUnitsMove(GroundAtPointer());
}

}  // namespace corvantis
