/*
 * Checks how map coordinates become positions in the game's world. One corner-shaped outline is
 * used for all kinds of shapes, so the expected numbers follow from the size of a tile and the
 * height that belongs to the kind. A second test converts saved places again with a mapper of
 * another origin.
 */
#include "city/worldcoordinatescreator.h"

#include <gtest/gtest.h>

#include "city/poi/spawnedpois.h"
#include "config/cityconfig.h"
#include "core/geo/mercator.h"
#include "core/geo/webmercatormapper.h"
#include "map/data/citydata.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "support/keepsettings.h"

namespace corvantis {
namespace {

using WorldCoordinatesCreator::createWorldCoordinates;

// A tile is four units wide, matching the 4 given to the mapper, so dividing by UNIT turns map
// lengths into world units.
constexpr float TILE = MercatorProjection::resolution(14), UNIT = TILE / 4;
const WebMercatorMapper MAPPER(0, 0, 14, 4);

// From the origin one tile to the east, then one to the south.
template <class Shape>
std::shared_ptr<Shape> Corner() {
  auto shape = std::make_shared<Shape>();
  shape->x = {0, TILE, TILE};
  shape->y = {0, 0, -TILE};
  // Polygons get a hole of the same outline. The hole is a plain shape without holes of its own,
  // which ends the recursion.
  if constexpr (std::derived_from<Shape, OsmPolygon>) shape->holes = {Corner<OsmShape>()};
  return shape;
}

TEST(WorldCoordinates, LieAtTheHeightOfEachKindOfShape) {
  const KeepSettings settings;
  CityData data;
  data.buildings = {Corner<OsmBuilding>(), Corner<OsmBuilding>()};
  data.buildings[0]->height = 7;
  data.constructionAreas = {Corner<OsmPolygon>()};
  data.highways = {Corner<OsmRoute>()};
  data.poi = {Corner<OsmPOI>()};
  // The 2 passed below is multiplied by the setting: 3 gives 6, but 0.5 gives 2 and not 1, as
  // smaller settings don't shrink buildings further.
  for (const auto& [setting, stretch] : {std::pair(0.5f, 2.f), std::pair(3.f, 6.f)}) {
    Config::instance().devConfig.cityGeometry->scaleBuildingsHeight = setting;
    createWorldCoordinates(data, MAPPER, 2);
    // A hole lies at the height of its building.
    EXPECT_FLOAT_EQ(data.buildings[0]->holes[0]->worldCoordinates.at(1).y, 7 * stretch / UNIT);
    // A building without a height is taken to be 20 high.
    EXPECT_FLOAT_EQ(data.buildings[1]->worldCoordinates.at(0).y, 20 * stretch / UNIT);
  }
  // Construction areas lie at 20 and are not stretched.
  EXPECT_FLOAT_EQ(data.constructionAreas[0]->worldCoordinates.at(0).y, 20 / UNIT);
  EXPECT_EQ(data.highways[0]->worldCoordinates, (std::vector<engine::Vector3>{{0, 0, 0}, {4, 0, 0}, {4, 0, -4}}));
  EXPECT_FLOAT_EQ(data.highways[0]->lengthM, 2 * TILE);
  EXPECT_EQ(data.poi[0]->worldCoordinates.size(), 3u);
  // The holes of a place are left out of the conversion.
  EXPECT_TRUE(data.poi[0]->holes[0]->worldCoordinates.empty());
}

TEST(WorldCoordinates, OfSavedPlacesMoveWithAGrownMap) {
  SpawnedPois saved;
  const auto place = Corner<OsmPOI>();
  saved.pois.push_back({.poi = place});
  createWorldCoordinates(saved, MAPPER);
  const float before = place->GetPoint().x;
  // The origin moves one tile to the west, so the same place now lies 4 units further east.
  createWorldCoordinates(saved, WebMercatorMapper(0, -TILE, 14, 4));
  EXPECT_FLOAT_EQ(place->GetPoint().x, before + 4);

  // With three y values but two x values the outline can't be paired up, and that must be
  // reported.
  place->x.pop_back();
  EXPECT_THROW(createWorldCoordinates(saved, MAPPER), std::invalid_argument);
}

}  // namespace
}  // namespace corvantis
