#include "ui/toolkit/swipemanager.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/input/input.h"

namespace corvantis {
namespace {

constexpr float SWIPE_SPEED_THRESHOLD = 200, SWIPE_MAGNITUDE_THRESHOLD = 200;

}  // namespace

void SwipeManager::Describe(engine::Members<SwipeManager>& m) { m.Base<Component>(); }
REGISTER_TYPE(SwipeManager);

void SwipeManager::Update() {
  using enum engine::Input::Touch::Phase;
  if (engine::Input::Current().Touches().empty()) return;
  const engine::Input::Touch touch = engine::Input::Current().Touches().front();
  if (touch.phase == BEGAN) startTouchPos_ = touch.position, blockNextSwipe_ = false;
  if (touch.phase != ENDED || touch.delta != engine::Vector2())
    speed_ = touch.delta.Length() / engine::TheClock().FrameTime();
  if (blockNextSwipe_) return;
  if (touch.phase == MOVED) OnSweeping(startTouchPos_, touch.position);
  if (touch.phase == ENDED) Lifted(touch.position - startTouchPos_);
}

void SwipeManager::Lifted(engine::Vector2 way) {
  if (!(speed_ > SWIPE_SPEED_THRESHOLD && way.Length() > SWIPE_MAGNITUDE_THRESHOLD)) return;
  if (std::abs(way.x) > std::abs(way.y)) {
    if (way.x > 0)
      OnSwipeRight();
    else
      OnSwipeLeft();
  } else if (way.y > 0)
    OnSwipeUp();
  else
    OnSwipeDown();
}

}  // namespace corvantis
