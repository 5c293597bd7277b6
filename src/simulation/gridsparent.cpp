#include "simulation/gridsparent.h"

#include "engine/scene/world.h"
#include "map/citytilemap.h"

namespace corvantis {

GridsParent& GridsParent::Create(CityTileMap& city) {
  GridsParent& grids = engine::World::Current().Create("grids", &city.Object()).Add<GridsParent>();
  return grids;
}

}  // namespace corvantis
