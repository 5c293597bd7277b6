// Lets the panels of an upright screen follow a finger a little, and slide back once it is lifted:
//   <Rectangle add="SwipeAblePanels" swipes="swipes" moveThreshold="24">
#include <algorithm>
#include <cmath>

#include "engine/base/type.h"
#include "engine/input/input.h"
#include "engine/ui/motion.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "ui/toolkit/swipemanager.h"

namespace corvantis {
namespace {

struct SwipeAblePanels final : engine::Component {
  static constexpr const char* typeName = "SwipeAblePanels";
  static void Describe(engine::Members<SwipeAblePanels>& m) {
    m.Base<Component>()("swipes", &SwipeAblePanels::swipes)("moveThreshold", &SwipeAblePanels::moveThreshold);
  }

  void Created() override { swipes->OnSweeping.Add(this, &SwipeAblePanels::MoveTransform); }
  void Disabled() override { MoveTo(0); }

  // Faster, the further the finger has come; not while it scrolls a list.
  void MoveTransform(engine::Vector2 startPos, engine::Vector2 currentPos) {
    constexpr float SHARE = 0.1f;
    const engine::Vector2 way = currentPos - startPos;
    if (!IsActive() || !engine::Screen::Current().IsPortrait() || std::abs(way.x) < std::abs(way.y)) return;
    StopRoutines();
    MoveTo(std::clamp(shift + way.x * SHARE, -moveThreshold, moveThreshold));
    StartRoutine(SlideBack());
  }
  engine::Routine SlideBack() {
    while (!engine::Input::Current().Touches().empty()) co_await engine::NextFrame();
    co_await engine::Animate("panel", [this, from = shift](float part) { MoveTo(from * (1 - part)); });
  }
  void MoveTo(float x) {
    engine::Rectangle& strip = *engine::Rectangle::Of(Object());
    strip.SetPosition(strip.Position() + engine::Vector2{x - std::exchange(shift, x), 0});
  }

  engine::Ref<SwipeManager> swipes;
  float moveThreshold = 24, shift = 0;
};

}  // namespace

REGISTER_TYPE(SwipeAblePanels);

}  // namespace corvantis
