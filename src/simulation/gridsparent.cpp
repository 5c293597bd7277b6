#include "simulation/gridsparent.h"

#include "engine/scene/world.h"
#include "map/citytilemap.h"
#include "simulation/fire/cityfire.h"
#include "units/search/searchgrids.h"

namespace corvantis {

GridsParent& GridsParent::Create(CityTileMap& city) {
  GridsParent& grids = engine::World::Current().Create("grids", &city.Object()).Add<GridsParent>();
  grids.searchGrids = &grids.Object().Add<SearchGrids>();
  grids.searchGrids->Init(city);
  grids.cityFire = CityFire::Create(grids.Object(), city);
  return grids;
}

}  // namespace corvantis
