#include "devtools/geometry/models/builtinmodelsspawner.h"

#include "core/geo/geotiling.h"
#include "core/geo/iposmapper.h"
#include "core/geo/mercator.h"
#include "core/serialization/serializer.h"
#include "devtools/geometry/models/models.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"

namespace corvantis {
namespace {

void InstantiateModel(const BuiltinModel& model, int number, engine::SceneObject& parent, const IPosMapper& posMapper) {
  const engine::Vector3 place = posMapper.toWorldSpace(MercatorProjection::projLatToMeters(model.lat),
                                                       MercatorProjection::projLonToMeters(model.lon), 0);
  if (engine::SceneObject* object = Models::Place("ModelBuilding" + model.modelName, place, parent))
    object->name = engine::Format("model-{0}-{1}", model.modelName, number);
  else
    engine::LogError("missing prefab building model.modelName=" + model.modelName);
}

}  // namespace

void BuiltinModel::Describe(engine::Members<BuiltinModel>& m) {
  m("modelName", &BuiltinModel::modelName)("lat", &BuiltinModel::lat)("lon", &BuiltinModel::lon);
}

void BuiltinModelsSpawner::Describe(engine::Members<BuiltinModelsSpawner>& m) {
  m("models", &BuiltinModelsSpawner::models);
}

BuiltinModelsSpawner BuiltinModelsSpawner::Load() {
  const std::string json = engine::ReadFile(engine::GameFolders().data / "Models/builtinModels.json");
  const auto spawner = Serializer::ParseJsonFast<BuiltinModelsSpawner>(json);
  return spawner ? *spawner : BuiltinModelsSpawner();
}

void BuiltinModelsSpawner::Spawn(const GeoTile& startTile, const GeoTile& endTile, engine::SceneObject& parent,
                                 const IPosMapper& posMapper) const {
  int count = 0;
  for (const BuiltinModel& model : models)
    if (startTile.lon < model.lon && model.lon < endTile.lon && startTile.lat < -model.lat && -model.lat < endTile.lat)
      InstantiateModel(model, ++count, parent, posMapper);
}

}  // namespace corvantis
