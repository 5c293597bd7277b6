#include "ui/ingame/map/poihighlighter.h"

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/rectangle.h"

namespace corvantis {

void POIHighlighter::Describe(engine::Members<POIHighlighter>& m) {
  m.Base<Component>()("highlight", &POIHighlighter::highlight_)("dimmedAlpha", &POIHighlighter::dimmedAlpha_);
}
REGISTER_TYPE(POIHighlighter);

void POIHighlighter::SetDimmed(bool dimmed) {
  isDimmed_ = dimmed;
  Show();
}

void POIHighlighter::ShowHighlightObj(const void* by) {
  forcedShowing_.insert(by);
  Show();
}

void POIHighlighter::HideHighlightObj(const void* by) {
  forcedShowing_.erase(by);
  Show();
}

// Larger than the icon, for a finger.
bool POIHighlighter::Covers(engine::Vector2 screen) const {
  const engine::Rect icon = engine::Rectangle::Of(Object())->OnScreen();
  return Distance(icon.Center(), screen) <= icon.height * 0.8f * clickSize_ / 3;
}

void POIHighlighter::MouseOver() {
  isMouseOver_ = true;
  Show();
}

void POIHighlighter::MouseOut() {
  isMouseOver_ = false;
  Show();
}

void POIHighlighter::Disabled() {
  Clickable::Disabled();
  forcedShowing_.clear();
}

void POIHighlighter::Show() {
  highlight_->SetActive(isMouseOver_ || !forcedShowing_.empty());
  Object().Get<engine::CanvasGroup>()->SetAlpha(isDimmed_ && !isMouseOver_ ? dimmedAlpha_ : 1);
}

}  // namespace corvantis
