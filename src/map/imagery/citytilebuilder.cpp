#include "map/imagery/citytilebuilder.h"

#include "config/config.h"
#include "config/technicalconfig.h"
#include "core/geo/mercator.h"
#include "engine/physics/boxcollider.h"
#include "engine/scene/world.h"
#include "map/imagery/citytilematerial.h"

namespace corvantis {

constexpr float THICKNESS = 0.01f;  // of the collider, below the ground

CityTileMaterial& CityTileBuilder::Build(engine::SceneObject& parent, int ix, int iy) const {
  engine::SceneObject& object = engine::World::Current().Create("tile", &parent);
  if (Config::instance().devConfig.optimizationConfig->giveNameForSceneObjectInCity)
    object.name += "-" + std::to_string(startTx + ix) + "-" + std::to_string(startTy + iy) + "-" + std::to_string(zoom);
  object.SetLocalPosition({(ix + 0.5f) * quadSize, 0, -(iy + 0.5f) * quadSize});
  object.Add<engine::BoxCollider>().Set({0, -THICKNESS / 2, 0}, {quadSize, THICKNESS, quadSize});
  CityTileMaterial& tile = object.Add<CityTileMaterial>();
  tile.Set(*this, ix, iy);
  return tile;
}

float CityTileBuilder::UnitsPerMeter() const {
  return quadSize / MercatorProjection::resolution(zoom) *
         MercatorProjection::MetersScaler(GeoTiling::startLat(startTy, zoom));
}

}  // namespace corvantis
