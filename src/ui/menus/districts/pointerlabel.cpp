#include "ui/menus/districts/pointerlabel.h"

#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"
#include "ui/toolkit/fade.h"

namespace corvantis {

void PointerLabel::Describe(engine::Members<PointerLabel>& m) {
  m.Base<Component>()("title", &PointerLabel::title_)("details", &PointerLabel::details_);
}
REGISTER_TYPE(PointerLabel);

void PointerLabel::Show(std::string title, std::string details) {
  title_->SetText(std::move(title));
  details_->Object().SetActive(!details.empty());
  details_->SetText(std::move(details));
  if (Object().IsActiveSelf()) return;
  Object().SetActive(true);
  StartRoutine(FadeIn());
}

void PointerLabel::Hide() { Object().SetActive(false); }

engine::Routine PointerLabel::FadeIn() {
  auto* group = Object().Get<engine::CanvasGroup>();
  group->SetAlpha(0);
  co_await engine::Seconds(engine::Layouts::Current().GetStyles().Seconds("tooltipDelay"));
  co_await Fade(group, 1, "tooltip");
}

// Below and to the right, unless the screen ends there.
void PointerLabel::LateUpdate() {
  constexpr float GAP = 16;
  engine::Rectangle& rectangle = engine::Rectangle::For(Object());
  rectangle.LayOut();
  const engine::Canvas& canvas = *rectangle.GetCanvas();
  const engine::Vector2 pointer = engine::Input::Current().MousePosition() / canvas.Scale(), size = rectangle.Size();
  const bool fitsRight = pointer.x + GAP + size.x <= canvas.Size().x, fitsBelow = pointer.y - GAP - size.y >= 0;
  const engine::Vector2 corner{fitsRight ? pointer.x + GAP : std::max(pointer.x - GAP - size.x, 0.0f),
                               fitsBelow ? pointer.y - GAP - size.y : pointer.y + GAP};
  if (const auto move = corner - rectangle.InParent().Min(); move.Length() > 0.5f)
    rectangle.SetPosition(rectangle.Position() + move);
}

}  // namespace corvantis
