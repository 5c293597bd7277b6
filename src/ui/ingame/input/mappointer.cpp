#include "ui/ingame/input/mappointer.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "duty/gamemanager.h"
#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/input/input.h"
#include "engine/ui/screen.h"
#include "flow/cameramanager.h"
#include "ui/ingame/input/clickable.h"
#include "ui/ingame/input/imapclickhandler.h"
#include "ui/ingame/input/maporders.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "units/command/unitorders.h"

namespace corvantis {
namespace {

using engine::PointerButton;

constexpr float MOST_JITTER = 2;          // canvas pixels a frame; a pointer that moves less rests
constexpr double QUIET_AFTER_ZOOM = 0.5;  // seconds in which a lifted finger is no order

GameCamera& MapsCamera() { return *CameraManager::instance->gameCamera; }
double RealTime() { return engine::TheClock().Time(); }

float DistanceOnCanvas(engine::Vector2 one, engine::Vector2 other) {
  return Distance(one, other) / engine::Screen::Current().CanvasScale();
}

bool TakesOrdersOnMap() {
  const bool assignsDispatchers = GameManager::instance->gameMode == GameMode::MANAGEMENT &&
                                  ViewData::CurrentFilterMode() == ObjectType::DISPATCHER;
  return !assignsDispatchers && !ManagementController::Current().ViewOnly();
}

}  // namespace

void MapPointer::Describe(engine::Members<MapPointer>& m) { m.Base<Component>(); }
REGISTER_TYPE(MapPointer);

bool MapPointer::ClickPair::IsSecond() {
  const bool isSecond = RealTime() - first < DOUBLE_CLICK_TIME;
  first = isSecond ? std::numeric_limits<double>::lowest() : RealTime();
  return isSecond;
}

void MapPointer::Update() {
  if (!GameManager::instance || !GameManager::instance->cityArea) return;
  const engine::Input& input = engine::Input::Current();
  const bool pinches = input.Touches().size() > 1;
  const bool onMap = !pinches && input.IsPointerInWindow() && !GameCamera::IsPointerOverInterface();
  if (pinches) press_.reset();
  const bool rests = DistanceOnCanvas(input.MousePosition(), lastScreen_) <= MOST_JITTER;
  PointAt(onMap ? Under(input.MousePosition(), rests) : nullptr);
  NoticeWhatIsGone(onMap, rests);
  lastScreen_ = input.MousePosition();
  const bool hears = onMap && !IsMeantForWhatIsGone();
  if (hears && input.WasButtonPressed(PointerButton::RIGHT) && !OfferToHandlers(PointerButton::RIGHT)) ClickRight();
  if (hears && input.WasButtonPressed(PointerButton::LEFT) && !OfferToHandlers(PointerButton::LEFT)) PressLeft();
  Hold();
  FollowPress();
}

// Who rests on a mark means that one, also while another passes over it.
Clickable* MapPointer::Under(engine::Vector2 screen, bool rests) const {
  Clickable* top = Clickable::At(screen);
  const bool keeps = rests && top && objectOnCursor_ && objectOnCursor_->GetOrder() == top->GetOrder();
  return keeps && objectOnCursor_->IsActive() && objectOnCursor_->Covers(screen) ? objectOnCursor_.Get() : top;
}

// A notice that vanishes, or a mark that slides away, bares the map under a pointer that rests.
void MapPointer::NoticeWhatIsGone(bool onMap, bool rests) {
  const bool isOnMap = onMap && !objectOnCursor_;
  if (!std::exchange(wasOnMap_, isOnMap) && isOnMap && rests)
    goneAt_ = RealTime(), goneFrom_ = engine::Input::Current().MousePosition();
}

// Then the click mustn't become an order.
bool MapPointer::IsMeantForWhatIsGone() const {
  if (objectOnCursor_) return false;
  return MapsCamera().HasJustSlidAway() ||
         (RealTime() - goneAt_ <= TIME_TO_NOTICE &&
          DistanceOnCanvas(engine::Input::Current().MousePosition(), goneFrom_) <= MOST_CLICK_MOVEMENT);
}

void MapPointer::PointAt(Clickable* clickable) {
  if (objectOnCursor_ == clickable) return;
  if (objectOnCursor_) objectOnCursor_->MouseOut();
  objectOnCursor_ = clickable;
  if (clickable) clickable->MouseOver();
}

bool MapPointer::OfferToHandlers(PointerButton button) {
  std::erase(clickHandlers, nullptr);
  const bool isDouble = handlerClicks_.IsSecond();
  const engine::Vector3 ground = MapsCamera().GetMousePosition();
  return std::ranges::any_of(std::vector(clickHandlers), [&](const engine::Ref<IMapClickHandler>& handler) {
    if (!handler) return false;
    if (button == PointerButton::LEFT) return isDouble ? handler->OnLeftDoubleClick() : handler->OnLeftClick(ground);
    return isDouble ? handler->OnRightDoubleClick() : handler->OnRightClick(ground);
  });
}

// A quick tap after another is a finger's right click, and so is a third. A press on something else is a click of its
// own.
void MapPointer::PressLeft() {
  const bool isQuick = RealTime() - std::exchange(lastLeftPress_, RealTime()) < DOUBLE_CLICK_TIME;
  const bool isSecond = isQuick && pressed_ == objectOnCursor_;
  const std::optional<Press> waiting = std::exchange(press_, std::nullopt);
  pressed_ = objectOnCursor_;
  if (isSecond) return ClickRight();
  if (waiting && waiting->released) ClickLeft(*waiting);
  if (dynamic_cast<IHoldable*>(pressed_.Get())) held_ = pressed_;
  if (pressed_ && pressed_->IsClickedByPress()) return pressed_->LeftMouseButtonClick();
  press_ = {pressed_, !pressed_, engine::Input::Current().MousePosition(), MapsCamera().GetMousePosition(), RealTime()};
}

void MapPointer::Hold() {
  auto* held = dynamic_cast<IHoldable*>(held_.Get());
  const bool holds = held && engine::Input::Current().IsButtonDown(PointerButton::LEFT);
  if (std::exchange(stopsCamera_, holds) != holds) MapsCamera().SetDisableMoving(holds);
  if (holds) return objectOnCursor_ == held_ ? held->LeftMouseButtonHeld() : held->LeftMouseButtonHeldAndMoving();
  held_ = nullptr;
  if (held) engine::Guarded([&] { held->LeftMouseButtonReleased(objectOnCursor_); });
}

// Dragging makes it no click; on the empty map, neither does resting there. With Shift nobody taps twice, and waiting
// for it would miss a key that is let go soon.
void MapPointer::FollowPress() {
  if (!press_) return;
  const engine::Input& input = engine::Input::Current();
  const bool isOver = RealTime() - press_->time > DOUBLE_CLICK_TIME;
  if (!press_->released) {
    const float moved = DistanceOnCanvas(input.MousePosition(), press_->screen);
    press_->released = !input.IsButtonDown(PointerButton::LEFT);
    if (moved > MOST_CLICK_MOVEMENT || (isOver && press_->onMap && !press_->released)) return press_.reset();
  }
  if (press_->released && (isOver || input.IsShiftHeld())) ClickLeft(*std::exchange(press_, std::nullopt));
}

void MapPointer::ClickLeft(const Press& press) {
  if (press.target) return press.target->LeftMouseButtonClick();
  const bool isModern = Config::instance().playerConfig.preferredControlsType == MobileControlsType::Modern;
  const bool drawsBox = engine::Input::Current().IsControlHeld();
  if (press.onMap && isModern && !drawsBox && RealTime() - MapsCamera().LastZoomChangeInvokeTime() > QUIET_AFTER_ZOOM)
    SendUnits(press.screen, press.ground);
}

// A district is only ground to a right click.
void MapPointer::ClickRight() {
  if (objectOnCursor_ && objectOnCursor_->GetOrder() != Clickable::Order::DISTRICT)
    objectOnCursor_->RightMouseButtonClick();
  else
    SendUnits(engine::Input::Current().MousePosition(), MapsCamera().GetMousePosition());
}

// A second order in a hurry switches the sirens on.
void MapPointer::SendUnits(engine::Vector2 screen, engine::Vector3 ground) {
  if (!TakesOrdersOnMap()) return;
  if (orders_.IsSecond())
    GameManager::instance->unitOrders->SelectedUnitsSirenMove();
  else
    MapOrders::SendUnits(screen, ground);
}

}  // namespace corvantis
