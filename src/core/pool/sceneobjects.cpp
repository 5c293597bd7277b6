/*
 * Reaches below an object: its direct children are destroyed, while a layer is passed down
 * recursively through all levels.
 */
#include "core/pool/sceneobjects.h"

#include "engine/scene/sceneobject.h"

namespace corvantis {

void RemoveAllChildren(engine::SceneObject& object) {
  for (const auto& child : object.Children()) child->Destroy();
}

void SetLayerRecursively(engine::SceneObject& object, int layer) {
  object.layer = layer;
  for (const auto& child : object.Children()) SetLayerRecursively(*child, layer);
}

}  // namespace corvantis
