#include "devtools/geometry/models/builtinmodelsspawner.h"

#include "core/geo/geotiling.h"
#include "core/geo/iposmapper.h"
#include "core/geo/mercator.h"
#include "core/serialization/serializer.h"
#include "devtools/geometry/models/models.h"
#include "engine/files/folders.h"

namespace corvantis {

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
      Models::InstantiateModel(model.modelName, ++count,
                               posMapper.toWorldSpace(MercatorProjection::projLatToMeters(model.lat),
                                                      MercatorProjection::projLonToMeters(model.lon), 0),
                               parent);
}

}  // namespace corvantis
