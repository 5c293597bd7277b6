// Tells of swipes of one finger, anywhere on the screen, for as long as its object is shown.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class SwipeManager final : public engine::Component {
 public:
  static constexpr const char* typeName = "SwipeManager";
  static void Describe(engine::Members<SwipeManager>& members);

  engine::Event<> OnSwipeLeft, OnSwipeRight, OnSwipeUp, OnSwipeDown;
  engine::Event<engine::Vector2, engine::Vector2> OnSweeping;  // where the finger went down, and where it is

  // The finger that is down drags something: lifting it is no swipe.
  static void BlockNextSwipe() { blockNextSwipe_ = true; }

 private:
  void Update() override;
  void Lifted(engine::Vector2 way);

  static inline bool blockNextSwipe_ = false;  // until the next finger goes down
  engine::Vector2 startTouchPos_;
  float speed_ = 0;  // of the last movement, in pixels a second
};

}  // namespace corvantis
