#include "tutorials/tutorialtarget.h"

#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/elementpath.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "ui/ingame/scenes/scenemarks.h"
#include "ui/ingame/scenes/scenetag.h"
#include "ui/ingame/units/unittag.h"

namespace corvantis {

TutorialTarget::TutorialTarget(std::string path, std::string otherwise) : paths_{std::move(path)} {
  if (!otherwise.empty()) paths_.push_back(std::move(otherwise));
}

TutorialTarget::TutorialTarget(const Unit& unit) : isMark_(true) {
  if (const UnitTag* tag = UnitTag::Of(unit)) element_ = &tag->Object();
}

TutorialTarget::TutorialTarget(const Scene& scene) : isMark_(true) {
  if (const SceneTag* tag = engine::World::Current().Find<SceneMarks>()->TagOf(scene)) element_ = &tag->Object();
}

std::optional<engine::Rect> TutorialTarget::Locate() {
  if (!isMark_ && !(element_ && element_->IsActive())) element_ = FindByPath();
  if (!element_ || !element_->IsActive()) return std::nullopt;
  const engine::SceneObject* above = element_->Parent();
  const auto* view = above ? above->GetInParents<engine::ScrollView>() : nullptr;
  const engine::Rect window =
      view ? engine::Rectangle::Of(view->Object())->OnScreen() : engine::Screen::Current().SafeArea();
  const engine::Rect whole = engine::Rectangle::Of(*element_)->OnScreen();
  return whole.Overlaps(window) ? std::optional(whole.Intersection(window)) : std::nullopt;
}

engine::SceneObject* TutorialTarget::FindByPath() const {
  for (const std::string& path : paths_) {
    const auto found = engine::FindElements(path);
    if (found.empty()) continue;
    engine::SceneObject& element = *found.front();
    engine::Canvas::LayOutAll();
    if (auto* view = element.Parent()->GetInParents<engine::ScrollView>()) view->Show(*engine::Rectangle::Of(element));
    return &element;
  }
  return nullptr;
}

}  // namespace corvantis
