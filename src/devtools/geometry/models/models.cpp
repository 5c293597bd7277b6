/*
 * Builds a layout under a parent and moves it to its position; a hand-made building takes the same
 * way with a prefixed layout name.
 */
#include "devtools/geometry/models/models.h"

#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "engine/ui/layout/layouts.h"

namespace corvantis {

engine::SceneObject* Models::Place(std::string_view layout, engine::Vector3 position, engine::SceneObject& parent) {
  engine::SceneObject* model = engine::Layouts::Current().Build(layout, &parent);
  // A layout that wasn't built is passed on as null, so callers must test the result.
  if (model) model->SetPosition(position);
  return model;
}

void Models::InstantiateModel(const std::string& modelName, int number, engine::Vector3 position,
                              engine::SceneObject& parent) {
  // For example, "Mill" with number 3 asks for the layout "ModelBuildingMill" and is named
  // "model-Mill-3".
  if (engine::SceneObject* object = Place("ModelBuilding" + modelName, position, parent))
    object->name = engine::Format("model-{0}-{1}", modelName, number);
  else
    engine::LogError("missing prefab building model.modelName=" + modelName);
}

}  // namespace corvantis
