/*
 * Created settles the layer and then places the object; MembersChanged places it again after later
 * changes.
 */
#include "engine/space/place.h"

#include "engine/scene/sceneobject.h"

namespace engine {

void Place::Describe(Members<Place>& m) {
  m.Base<Component>()("at", &Place::at)("turn", &Place::turn)("scale", &Place::scale)("layer", &Place::layer_);
}
REGISTER_TYPE(Place);

void Place::Created() {
  const SceneObject* parent = Object().Parent();
  // Read from the parent at this moment, so the parent's layer must be set first.
  Object().layer = layer_.value_or(parent ? parent->layer : 0);
  MembersChanged();
}

void Place::MembersChanged() {
  Object().SetLocalPosition(at);
  Object().SetLocalRotation(Quaternion::Euler(turn));
  Object().SetLocalScale(scale);
}

}  // namespace engine
