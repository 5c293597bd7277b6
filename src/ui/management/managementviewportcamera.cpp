/*
 * Turns pointer events on the camera's picture into selections and orders. A left press notes the
 * time and what lies under it, and the release selects that if it comes soon enough. A right press
 * starts sending, which Update carries on until a button is released or another one is pressed.
 */
#include "ui/management/managementviewportcamera.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "game/gamemanager.h"
#include "staff/squad.h"
#include "ui/menus/map/viewportcamera.h"
#include "ui/state/managementcontroller.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"

namespace corvantis {

ManagementViewportCamera& ManagementViewportCamera::CreateCamera(engine::SceneObject& viewport,
                                                                 ViewportCamera& camera) {
  return static_cast<ManagementViewportCamera&>(viewport.Add(std::make_shared<ManagementViewportCamera>(camera)));
}

void ManagementViewportCamera::PointerPressed(const engine::PointerEvent& event) {
  isSending_ = event.button == engine::PointerButton::RIGHT;
  if (event.button != engine::PointerButton::LEFT) return;
  clickStart_ = engine::TheClock().Time();
  // The target is fixed at the press, so a small movement before the release does not change it. A
  // unit comes before the district it stands in.
  currentUnit_ = GetUnitOnCursor(event.position);
  if (!currentUnit_)
    currentDistrict_ = GameManager::instance->cityArea->GetDistrictForPoint(camera_->ScreenToWorldPos(event.position));
}

void ManagementViewportCamera::PointerReleased(const engine::PointerEvent& event) {
  constexpr double LONGEST_CLICK = 0.15;  // real seconds; a longer one is a drag
  isSending_ = false;
  if (event.button != engine::PointerButton::LEFT || engine::TheClock().Time() - clickStart_ >= LONGEST_CLICK) return;
  ManagementController& management = ManagementController::Current();
  if (currentUnit_)
    management.selection.SelectSquad(currentUnit_->squad);
  else
    management.SelectDistrict(currentDistrict_.get(), false);
}

void ManagementViewportCamera::Update() {
  // The order is given again at each update, so the target follows the mouse while the button is
  // held.
  if (isSending_)
    GameManager::instance->unitOrders->SelectedUnitsMove(GroundAt(engine::Input::Current().MousePosition()));
}

engine::Vector3 ManagementViewportCamera::GroundAt(engine::Vector2 screen) const {
  const engine::Vector2 ground = camera_->ScreenToWorldPos(screen);
  // The second map coordinate is the depth in the world, and the height is zero.
  return {ground.x, 0, ground.y};
}

Unit* ManagementViewportCamera::GetUnitOnCursor(engine::Vector2 screen) const {
  constexpr float HALF_A_MARK = 18;  // pixels
  const engine::Vector3 ground = GroundAt(screen);
  // Measures what 18 pixels cover on the ground at the current view, so the reach in world units
  // fits the zoom.
  const float reach = engine::Distance(ground, GroundAt(screen + engine::Vector2{HALF_A_MARK, 0}));
  // The first unit within reach is taken, even if a later one is nearer.
  for (Unit* unit : GameManager::instance->unitList)
    if (engine::Distance(unit->Position(), ground) <= reach) return unit;
  return nullptr;
}

}  // namespace corvantis
