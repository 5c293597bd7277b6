/*
 * Registers a tile's shapes, fire grid and district ids by name; localX and localY aren't among
 * them, so whoever loads a tile has to set its place.
 */
#include "map/data/citydata.h"

#include "engine/base/type.h"
#include "map/data/minigriddata.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

namespace corvantis {

void CityData::Describe(engine::Members<CityData>& m) {
  m("buildings", &CityData::buildings)("highways", &CityData::highways);
  m("constructionAreas", &CityData::constructionAreas)("poi", &CityData::poi);
  m("minigridData", &CityData::minigridData)("intersectingAreas", &CityData::intersectingAreas);
}

}  // namespace corvantis
