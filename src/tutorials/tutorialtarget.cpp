#include "tutorials/tutorialtarget.h"

#include <algorithm>

#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/elementpath.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "incidents/map/scene.h"
#include "tutorials/tutorialmanager.h"
#include "ui/ingame/scenes/scenemarks.h"
#include "ui/ingame/scenes/scenetag.h"
#include "ui/ingame/units/unittag.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

// The tutorials' own window doesn't count: it gets out of the way.
bool IsBelowPanel(engine::Vector2 place) {
  std::vector<engine::PointerHit> hits;
  engine::Canvas::Surface().FindHits(place, hits);
  return std::ranges::any_of(
      hits, [](const engine::PointerHit& hit) { return !hit.object->IsPartOf(TutorialManager::instance->Object()); });
}

void ShowOnTop(const engine::SceneObject& mark) {
  if (auto* unit = mark.Get<UnitTag>()) unit->PointOut();
  if (auto* scene = mark.Get<SceneTag>()) scene->ShowInFront();
}

}  // namespace

TutorialTarget::TutorialTarget(std::string path, std::string otherwise) : paths_{std::move(path)} {
  if (!otherwise.empty()) paths_.push_back(std::move(otherwise));
}

TutorialTarget::TutorialTarget(const Unit& unit) : onMap_(&unit.Object()), isMark_(true) {
  if (const UnitTag* tag = UnitTag::Of(unit)) element_ = &tag->Object();
}

TutorialTarget::TutorialTarget(const Scene& scene) : onMap_(&scene.Object()), isMark_(true) {
  if (const SceneTag* tag = SceneMarks::instance->TagOf(scene)) element_ = &tag->Object();
}

std::optional<engine::Vector3> TutorialTarget::PlaceOnMap() const {
  return onMap_ && element_ ? std::optional(onMap_->Position()) : std::nullopt;
}

std::optional<engine::Rect> TutorialTarget::Locate() {
  if (isMark_ && element_) ShowOnTop(*element_);
  if (!isMark_ && !(element_ && element_->IsActive())) element_ = FindByPath();
  if (!element_ || !element_->IsActive()) return std::nullopt;
  const engine::SceneObject* above = element_->Parent();
  const auto* view = above ? above->GetInParents<engine::ScrollView>() : nullptr;
  const engine::Rect window =
      view ? engine::Rectangle::Of(view->Object())->OnScreen() : engine::Screen::Current().SafeArea();
  const engine::Rect whole = engine::Rectangle::Of(*element_)->OnScreen();
  if (!whole.Overlaps(window) || (isMark_ && IsBelowPanel(whole.Center()))) return std::nullopt;
  return whole.Intersection(window);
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
