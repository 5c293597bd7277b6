/*
 * Puts an object named grids beneath the city's own and keeps there what CityFire::Create returns,
 * which may be none.
 */
#include "simulation/gridsparent.h"

#include "city/citytilemap.h"
#include "engine/scene/world.h"
#include "simulation/fire/cityfire.h"

namespace corvantis {

GridsParent& GridsParent::Create(CityTileMap& city) {
  GridsParent& grids = engine::World::Current().Create("grids", &city.Object()).Add<GridsParent>();
  grids.cityFire = CityFire::Create(grids.Object(), city);
  return grids;
}

}  // namespace corvantis
