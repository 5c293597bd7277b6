/*
 * Turns the map coordinates of shapes into world positions. The overloads for whole records walk
 * down to their shapes, and all end in the one for OsmShape, which fills the points, the length
 * and the centre. Missing districts, outlines, holes and spawned places are skipped.
 */
#include "city/worldcoordinatescreator.h"

#include <algorithm>
#include <stdexcept>

#include "city/poi/spawnedpois.h"
#include "config/cityconfig.h"
#include "config/config.h"
#include "core/geo/iposmapper.h"
#include "core/geo/metricunits.h"
#include "core/geo/scalemapper.h"
#include "map/data/citydata.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis::WorldCoordinatesCreator {
namespace {

constexpr float USUAL_HEIGHT = 20;  // metres

}  // namespace

void createWorldCoordinates(CityData& cityData, const IPosMapper& posMapper, float metersScaler) {
  // A setting below 1 never flattens buildings: with a metersScaler of 2, a setting of 0.5 gives 2
  // and one of 1.5 gives 3.
  const float stretch = std::max(1.f, Config::instance().devConfig.cityGeometry->scaleBuildingsHeight) * metersScaler;
  // Stretches heights alone, and only for buildings; everything else uses posMapper as it is.
  const ScaleMapper buildingMapper({1, stretch, 1}, posMapper);
  // A height of 0 or less counts as unknown and is replaced by the usual one.
  for (const auto& building : cityData.buildings)
    createWorldCoordinates(*building, building->height > 0 ? building->height : USUAL_HEIGHT, buildingMapper);
  for (const auto& area : cityData.constructionAreas) createWorldCoordinates(*area, USUAL_HEIGHT, posMapper);
  for (const auto& road : cityData.highways) createWorldCoordinates(*road, 0, posMapper);
  // The cast picks the overload for plain shapes, which looks at no holes.
  for (const auto& poi : cityData.poi) createWorldCoordinates(static_cast<OsmShape&>(*poi), 0, posMapper);
}

void createWorldCoordinates(DistrictsData& bounds, const IPosMapper& posMapper) {
  for (const auto& district : bounds.areas)
    if (district) createWorldCoordinates(*district, posMapper);
}

void createWorldCoordinates(DistrictBounds& boundsData, const IPosMapper& posMapper) {
  for (const auto& polygon : boundsData.bounds)
    if (polygon) createWorldCoordinates(*polygon, 0, posMapper);
}

// Converts `pois` but not `facilitiesPois`. Entries need their x and y by now, since a shape
// without them comes out with no points.
void createWorldCoordinates(SpawnedPois& pois, const IPosMapper& posMapper) {
  for (const auto& entry : pois.pois)
    if (entry.poi) createWorldCoordinates(*entry.poi, 0, posMapper);
}

void createWorldCoordinates(OsmPolygon& poly, float alt, const IPosMapper& posMapper) {
  createWorldCoordinates(static_cast<OsmShape&>(poly), alt, posMapper);
  for (const auto& hole : poly.holes)
    if (hole) createWorldCoordinates(*hole, alt, posMapper);
}

void createWorldCoordinates(OsmShape& shape, float alt, const IPosMapper& posMapper) {
  // Checked before anything is written, so a refused shape keeps its old points.
  if (shape.x.size() != shape.y.size()) throw std::invalid_argument(shape.GetName() + " has unequal coordinates");
  std::vector<engine::Vector3>& points = shape.worldCoordinates;
  // Old points are overwritten, not added to, so a shape can be converted again with another
  // mapper.
  points.resize(shape.y.size());
  float length = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    // The mapper takes y before x.
    points[i] = posMapper.toWorldSpace(shape.y[i], shape.x[i], alt);
    // Sums the steps between neighbours: points at 0, 3 and 7 on a line give 3 + 4 = 7 units. The
    // way from the last point back to the first isn't counted.
    if (i > 0) length += Distance(points[i - 1], points[i]);
  }
  shape.lengthM = length * MetricUnits::METERS_PER_UNIT;
  // Comes after the points are filled, as a centre from earlier ones would no longer fit.
  shape.ResetCenter();
}

}  // namespace corvantis::WorldCoordinatesCreator
