#include "engine/view/sortinggroup.h"

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/view.h"

namespace engine {
namespace {

uint32_t lastId = 0;

}  // namespace

void SortingGroup::Describe(Members<SortingGroup>& m) {
  m.Base<Component>()("sortingLayer", &SortingGroup::sortingLayer)("order", &SortingGroup::order);
}
REGISTER_TYPE(SortingGroup);

SortingGroup::SortingGroup() : id_(++lastId) {}

void SortingGroup::Join(Placement& placement) const {
  placement.inner = placement.sortingLayer * 0x10000 + placement.order;
  placement.sortingLayer = sortingLayer;
  placement.order = order;
  placement.group = id_;
  placement.groupPosition = Object().Position();
}

void SortingGroup::TellViews() {
  for (View* view : Object().GetAllInChildren<View>()) view->FindGroup();
}

}  // namespace engine
