#include "engine/view/view.h"

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/sortinggroup.h"

namespace engine {
namespace {

std::list<View*> views;  // in the order in which they were enabled, which decides between equals
uint32_t shownLayers = ~0u;

}  // namespace

void View::Describe(Members<View>& m) {
  m.Base<Component>()("color", &View::color)("sortingLayer", &View::sortingLayer)("order", &View::order);
}

void View::ShowAll(RenderQueue& queue, const Camera& camera) {
  for (const View* view : views)
    if (shownLayers >> (view->Object().layer & 31) & 1) view->Show(queue, camera);
}

void View::SetLayerShown(int layer, bool shown) {
  const uint32_t bit = 1u << (layer & 31);
  shownLayers = shown ? shownLayers | bit : shownLayers & ~bit;
}

uint32_t View::ShownLayers() { return shownLayers; }

void View::Enabled() {
  listed_ = views.insert(views.end(), this);
  FindGroup();
}

void View::Disabled() { views.erase(listed_); }

void View::FindGroup() {
  group_ = Object().GetInParents<SortingGroup>();
  if (group_ && !group_->IsActive()) group_ = nullptr;
}

Placement View::Place() const {
  Placement placement{.transform = Object().ToWorld(),
                      .layer = static_cast<uint8_t>(Object().layer & 31),
                      .sortingLayer = sortingLayer,
                      .order = order};
  if (group_) group_->Join(placement);
  return placement;
}

}  // namespace engine
