#include "engine/ui/controls/focusframe.h"

#include "engine/base/type.h"
#include "engine/graphics/drawlist.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/graphics/box.h"

namespace engine {
namespace {

constexpr float WIDTH = 1.5f;

}  // namespace

void FocusFrame::Describe(Members<FocusFrame>& m) { m.Base<Graphic>()("distance", &FocusFrame::distance_); }
REGISTER_TYPE(FocusFrame);

void FocusFrame::ControlChanged(const Control&) { Redraw(); }

void FocusFrame::Draw(DrawList& list, const DrawPlace& place) const {
  const auto* control = Object().Get<Control>();
  if (!control || !control->HasKeyboard()) return;
  const float by = distance_ + (distance_ > 0 ? WIDTH : 0);
  const Rect& rect = place.rect;
  const auto* box = Object().Get<engine::Box>();
  const float radius = box ? std::min(box->Radius(), rect.height / 2) : 4;
  list.Box({.rect = rect.Grown(by),
            .radius = std::max(radius + by, 0.0f),
            .fill = CLEAR,
            .border = WIDTH,
            .borderColor = place.Tint(GetColor())});
}

}  // namespace engine
