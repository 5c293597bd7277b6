#include "ui/ingame/input/leftbutton.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/ui/screen.h"
#include "flow/cameramanager.h"
#include "ui/ingame/input/clickable.h"
#include "ui/toolkit/camera/gamecamera.h"

namespace corvantis {
namespace {

constexpr double DOUBLE_CLICK_TIME = 0.2;  // real seconds
constexpr float SAME_PLACE = 32;           // canvas pixels between two clicks that belong together

float DistanceOnCanvas(engine::Vector2 one, engine::Vector2 other) {
  return Distance(one, other) / engine::Screen::Current().CanvasScale();
}

LeftButton::Press PressNow(const MapAim& aim) {
  const engine::Input& input = engine::Input::Current();
  const bool isByFinger = std::ranges::any_of(input.Touches(), &engine::Input::Touch::isFinger);
  return {aim, Tap::Now(input.MousePosition()), isByFinger, input.HeldModifiers()};
}

// With Shift nobody clicks twice, and on some marks a second click has no meaning of its own.
bool WaitsForSecond(const LeftButton::Press& press) {
  const Clickable* target = press.aim.target;
  return !press.modifiers.shift && !(target && target->GetClickTime() == Clickable::ClickTime::RELEASE);
}

}  // namespace

Tap Tap::Now(engine::Vector2 place) { return {place, engine::TheClock().Time()}; }

bool Tap::CanBeDoubled() const { return engine::TheClock().Time() - time < DOUBLE_CLICK_TIME; }

bool Tap::IsDoubledBy(engine::Vector2 next) const {
  return CanBeDoubled() && DistanceOnCanvas(place, next) < SAME_PLACE;
}

void LeftButton::PressDown(const MapAim& aim) {
  const Press before = std::exchange(press_, PressNow(aim));
  const State stateBefore = std::exchange(state_, State::DOWN);
  if (before.aim.target == aim.target && before.tap.IsDoubledBy(press_.tap.place)) {
    Settle();
    return DoubleClicked(aim);
  }
  if (stateBefore == State::UP) Clicked(before);
  if (dynamic_cast<IHoldable*>(aim.target.Get())) held_ = aim.target;
  if (!aim.target || aim.target->GetClickTime() != Clickable::ClickTime::PRESS) return;
  Settle();
  Clicked(press_);
}

void LeftButton::Update(Clickable* underPointer) {
  TellHeldMark(underPointer);
  FollowPress();
}

// A mark that can't be dragged is let go when the press turns into a drag of the map.
void LeftButton::TellHeldMark(Clickable* underPointer) {
  auto* mark = dynamic_cast<IHoldable*>(held_.Get());
  const bool isDown = mark && engine::Input::Current().IsButtonDown(engine::PointerButton::LEFT);
  const bool drags = isDown && mark->CanBeDragged();
  if (std::exchange(dragsMark_, drags) != drags) CameraManager::instance->gameCamera->SetDisableMoving(drags);
  if (drags || (isDown && state_ != State::SETTLED))
    return held_ == underPointer ? mark->LeftMouseButtonHeld() : mark->LeftMouseButtonHeldAndMoving();
  held_ = nullptr;
  if (mark) engine::Guarded([&] { mark->LeftMouseButtonReleased(underPointer); });
}

// A drag is no click, nor is a long press on the empty map.
void LeftButton::FollowPress() {
  const engine::Input& input = engine::Input::Current();
  if (state_ == State::DOWN) {
    const bool isDown = input.IsButtonDown(engine::PointerButton::LEFT);
    const bool isDrag = DistanceOnCanvas(input.MousePosition(), press_.tap.place) > MOST_CLICK_MOVEMENT;
    const bool isLong = isDown && press_.aim.onMap && !press_.tap.CanBeDoubled();
    state_ = isDrag || isLong || input.WasMouseLost() ? State::SETTLED : isDown ? State::DOWN : State::UP;
  }
  if (state_ != State::UP || (press_.tap.CanBeDoubled() && WaitsForSecond(press_))) return;
  Settle();
  Clicked(press_);
}

}  // namespace corvantis
