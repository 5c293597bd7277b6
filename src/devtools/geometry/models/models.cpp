#include "devtools/geometry/models/models.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layouts.h"

namespace corvantis {

engine::SceneObject* Models::Place(std::string_view layout, engine::Vector3 position, engine::SceneObject& parent) {
  engine::SceneObject* model = engine::Layouts::Current().Build(layout, &parent);
  if (model) model->SetPosition(position);
  return model;
}

}  // namespace corvantis
