#include <gmock/gmock.h>

#include "core/geo/geotiling.h"
#include "devtools/geometry/blocks.h"
#include "devtools/geometry/citygeometrybuilder.h"
#include "devtools/geometry/models/bridgebuilder.h"
#include "devtools/geometry/models/bridgeposmapper.h"
#include "devtools/geometry/models/builtinmodelsspawner.h"
#include "devtools/geometry/models/constructionareabuilder.h"
#include "devtools/geometry/models/powerlinebuilder.h"
#include "devtools/geometry/roofs.h"
#include "map/data/citydata.h"
#include "map/data/citydatafile.h"
#include "map/data/fixedmodel.h"
#include "map/data/mapgrid.h"
#include "map/data/osmpoi.h"
#include "support/headlessgame.h"
#include "support/logrecord.h"
#include "support/routes.h"

namespace corvantis {
namespace {

using engine::SceneObject;
using engine::Vector3;
using testing::ElementsAre;

struct MapModels : testing::Test {
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (const auto& model : city.Children()) names.push_back(model->name);
    return names;
  }
  std::vector<std::pair<Vector3, engine::Quaternion>> Cranes(std::shared_ptr<OsmPolygon> site, int64_t id) {
    SceneObject& holder = game.application.world.Create("site");
    site->id = id;
    ConstructionAreaBuilder::BuildConstructionArea(*site, holder);
    std::vector<std::pair<Vector3, engine::Quaternion>> cranes;
    for (const auto& crane : holder.Children()) cranes.emplace_back(crane->Position(), crane->Rotation());
    return cranes;
  }

  HeadlessGame game;
  SceneObject& city = game.application.world.Create("city");
};

TEST_F(MapModels, ABridgeSpansItsRoadsAndIsNeverNarrowerThanItsModel) {
  const auto roads = MakeRoutes({{.line = {{0, 0, 0.02f}, {1, 0, 0.02f}, {4, 0, 0.02f}}},
                                 {.line = {{0, 0, -0.02f}, {1, 0, -0.02f}, {4, 0, -0.02f}}}});
  const SceneObject& bridge = *BridgeBuilder::BuildBridge(roads, city);
  EXPECT_NEAR(Distance(bridge.Position(), {0, 0, 0}), 0, 1e-4);
  EXPECT_NEAR(Distance(bridge.Rotation() * engine::FORWARD, engine::RIGHT), 0, 1e-4);
  EXPECT_NEAR(Distance(bridge.LocalScale(), {0.04f / 0.016f, 1, 4 / 0.116f}), 0, 1e-3);
  EXPECT_THAT(Names(), ElementsAre("bridge-", "bridge-", "Place"));
  EXPECT_NEAR(Distance(city.Children()[0]->Position(), {4, 0, 0}), 0, 1e-4);
  EXPECT_TRUE(BridgeBuilder::inRotationRange(*roads[0], engine::Quaternion::Euler({0, 90, 0}), 0.1f));
  EXPECT_FALSE(BridgeBuilder::inRotationRange(*roads[0], {}, 0.1f));
  EXPECT_EQ(BridgeBuilder::BuildBridge(std::span(roads).first(1), city)->LocalScale().x, 1);
  EXPECT_FALSE(BridgeBuilder::BuildBridge({}, city));
  EXPECT_FALSE(BridgeBuilder::BuildBridge(MakeRoutes({{.line = {{1, 0, 1}}}}), city));
}

TEST_F(MapModels, PointsAreLiftedOntoADeckThatIsNearEnough) {
  OsmLine line;
  line.x = {0, 10}, line.y = {0, 0};
  const auto base = std::make_shared<PlainMapper>();
  const BridgePosMapper bridge(line, base, 1, 3, 2.5f), tunnel(line, base, -4, -4, 2.5f);
  EXPECT_EQ(bridge.toWorldSpace(0, 5, 0), Vector3(5, 3, 0));
  EXPECT_EQ(bridge.toWorldSpace(0, 10, 0.25f), Vector3(10, 1.25f, 0));
  EXPECT_EQ(tunnel.toWorldSpace(0, 5, 2), Vector3(5, 1, 0));
}

TEST_F(MapModels, ALargeSiteAlwaysGetsTheSameCranes) {
  const auto cranes = Cranes(Oblong(1, 1), 7);
  ASSERT_FALSE(cranes.empty());
  for (const auto& [place, turn] : cranes) EXPECT_TRUE(place.x > 0 && place.x < 1 && place.z > 0 && place.z < 1);
  EXPECT_EQ(Cranes(Oblong(1, 1), 7), cranes);
  EXPECT_NE(Cranes(Oblong(1, 1), 8), cranes);
  EXPECT_TRUE(Cranes(Oblong(1, 1), 100'000).empty()) << "its first draw is 0.78";
  EXPECT_TRUE(Cranes(Oblong(1, 0.1f), 7).empty());
  EXPECT_TRUE(Cranes(Block({{0, 0}, {1, 0}, {1, 1}}), 7).empty());
}

TEST_F(MapModels, PowerLinesGetATowerOnEachPoint) {
  CityData data;
  for (const char* type : {"power", "powerline"}) {
    OsmPOI& poi = *data.poi.emplace_back(std::make_shared<OsmPOI>());
    poi.id = 12, poi.type = type, poi.worldCoordinates = {{0, 0, 0}, {1, 0, 2}};
  }
  PowerLineBuilder::BuildPowerTowers(data, city);
  ASSERT_THAT(Names(), ElementsAre("powertower-12-0", "powertower-12-1"));
  EXPECT_EQ(city.Children()[1]->Position(), Vector3(1, 0, 2));
}

TEST_F(MapModels, ADomeIsAsLargeAsItsRoofAllows) {
  const SceneObject& dome = *Roofs::Dome(*Oblong(10, 4), city);
  EXPECT_EQ(dome.Position(), Vector3(5, 4, 2));
  EXPECT_EQ(dome.LocalScale(), Vector3(2, 2, 2));
  EXPECT_TRUE(Roofs::IsDome("Dome"));
  EXPECT_FALSE(Roofs::IsDome(""));
}

TEST_F(MapModels, ListedBuildingsStandWhereTheMapReaches) {
  BuiltinModelsSpawner spawner = BuiltinModelsSpawner::Load();
  const BuiltinModel shipped = spawner.models.at(0);
  const MapGrid grid{GeoTiling::tileForLatLon(shipped.lat, shipped.lon, MapGrid::ZOOM), 1, 1};
  spawner.models = {{"Lighthouse", shipped.lat, grid.topLeft.lon},
                    {"Lighthouse", -shipped.lat, shipped.lon},
                    {"Castle", shipped.lat, shipped.lon},
                    shipped};
  const LogRecord log;
  spawner.Spawn(grid.topLeft, grid.Corner(), city, grid.Mapper());
  ASSERT_THAT(Names(), ElementsAre("model-Lighthouse-2"));
  const Vector3 place = city.Children()[0]->Position();
  EXPECT_TRUE(place.x > 0 && place.x < 4 && place.z < 0 && place.z > -4);
  EXPECT_THAT(log.lines, testing::Contains("missing prefab building model.modelName=Castle"));
}

TEST_F(MapModels, BuildingsOfTheMapDataStandAtTheirFirstPoint) {
  FixedModel written;
  written.modelName = "Lighthouse", written.id = 5;
  const std::vector models = {std::make_shared<FixedModel>(), ReadFixedModel(WriteFixedModel(written))};
  for (const auto& model : models) model->worldCoordinates = {{1, 0, 2}, {3, 0, 4}};
  CityGeometryBuilder::GenerateModels(models, city);
  EXPECT_EQ(models[1]->id, 5);
  ASSERT_THAT(Names(), ElementsAre("model-Lighthouse-2"));
  EXPECT_EQ(city.Children()[0]->Position(), Vector3(1, 0, 2));
}

}  // namespace
}  // namespace corvantis
