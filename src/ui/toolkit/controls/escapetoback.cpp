#include "ui/toolkit/controls/escapetoback.h"

#include <algorithm>

#include "engine/ui/canvas.h"
#include "engine/ui/controls/button.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {
namespace {

std::vector<EscapeToBack*> waysBack;  // the one shown last comes first

}  // namespace

void EscapeToBack::Describe(engine::Members<EscapeToBack>& m) { m.Base<Component>(); }
REGISTER_TYPE(EscapeToBack);

void EscapeToBack::Enabled() {
  waysBack.insert(waysBack.begin(), this);
  engine::Input::Current().KeyLeft.Add(this, &EscapeToBack::OnKey);
}

void EscapeToBack::Disabled() {
  std::erase(waysBack, this);
  engine::Input::Current().KeyLeft.RemoveAll(this);
}

int EscapeToBack::CanvasOrder() const { return Object().GetInParents<engine::Canvas>()->Order(); }

void EscapeToBack::OnKey(int key) {
  if (key != engine::keys::ESCAPE || !IsActive() || PopUpWindow::IsPopUpWindowActive()) return;
  if (*std::ranges::max_element(waysBack, {}, &EscapeToBack::CanvasOrder) != this) return;
  if (!engine::Input::Current().ConsumeKey(key)) return;
  if (auto* button = Object().Get<engine::Button>()) button->Click();
}

}  // namespace corvantis
