/*
 * Checks how map outlines become scene objects under one parent, "city", in three ways. Lines give
 * their objects at once, buildings and construction sites give proxies that build on activation,
 * and flat areas are prepared by a worker. The outlines are measured in world units with the
 * ground at height 1, so positions can be worked out by hand.
 */
#include "devtools/geometry/citygeometrybuilder.h"

#include <gmock/gmock.h>

#include "config/cityconfig.h"
#include "devtools/geometry/blocks.h"
#include "engine/graphics/mesh.h"
#include "engine/view/meshview.h"
#include "map/osmmeta.h"
#include "support/headlessgame.h"
#include "support/routes.h"

namespace corvantis {
namespace {

using engine::Vector3;

struct CityGeometry : testing::Test {
  HeadlessGame game;
  engine::SceneObject& city = game.application.world.Create("city");
  const CityGeometryBuilder builder{std::make_shared<PlainMapper>(), nullptr, "shape", &city};
};

TEST_F(CityGeometry, LinesBecomeObjectsUpToTheLimit) {
  const auto routes = MakeRoutes({{.line = {{2, 0, -1}, {4, 0, -1}}}, {}, {}, {.line = {{1, 0, 1}}}});
  routes[0]->meta = {"tram"};
  const std::vector<std::shared_ptr<OsmLine>> lines(routes.begin(), routes.end());
  const auto objects = builder.GenerateLines(lines);
  ASSERT_EQ(objects.size(), 3u);
  // The middle between the ends at x = 2 and x = 4.
  EXPECT_EQ(objects[0]->Position(), Vector3(3, 0, -1));
  EXPECT_THAT(objects[0]->Get<OsmMeta>()->Metadata, testing::ElementsAre("tram"));

  Config::instance().devConfig.cityGeometry->maxObjectsInGroup = 4;
  EXPECT_EQ(builder.GenerateLines(lines).size(), 2u);
}

TEST_F(CityGeometry, BuildingsAndSitesAreBuiltWhenTheyAreShown) {
  // With a negative frame time the budget is spent after the first building, so one step leaves
  // one proxy of three.
  Config::instance().devConfig.cityGeometry->generationFrameTime = -1;
  const auto site = Oblong(2, 2);
  site->id = 7;
  GameObjectProxies proxies;
  EXPECT_FALSE(engine::RunToEnd(builder.GenerateBuildings({site, site, site}, proxies), 1));
  EXPECT_EQ(proxies.size(), 1u) << "out of time";
  game.Run(builder.GenerateConstructionAreas({site}, proxies));
  EXPECT_TRUE(city.Children().empty());

  for (const auto& proxy : proxies) proxy->Activate();
  const engine::SceneObject &house = *proxies.at(0)->GetGameObject(), &fence = *proxies.at(1)->GetGameObject();
  // The middle of a 2 by 2 outline, on ground at height 1.
  EXPECT_EQ(house.Position(), Vector3(1, 1, 1));
  EXPECT_EQ(house.Get<engine::MeshView>()->mesh->indices.size(), 3u * 10);
  EXPECT_FLOAT_EQ(fence.Position().x, 1.01f);
  EXPECT_EQ(fence.Get<engine::MeshView>()->mesh->indices.size(), 3u * 16);
  EXPECT_FALSE(fence.Children().empty()) << "its cranes";
}

TEST_F(CityGeometry, FlatAreasComeFromAWorkerAndSoDoesItsFailure) {
  game.Run(builder.GenerateFlatAreas({}));
  // The outline without corners fails in the worker, and the exception comes out of Run. No object
  // may appear, not even for the good outline before it.
  EXPECT_THROW(game.Run(builder.GenerateFlatAreas({Oblong(2, 2, 0), Block({})})), std::out_of_range);
  EXPECT_TRUE(city.Children().empty());
  game.Run(builder.GenerateFlatAreas({Oblong(2, 2, 0), Oblong(4, 6, 0)}));
  ASSERT_EQ(city.Children().size(), 2u);
  // Half of 4 and half of 6, which also shows that the order of the input is kept.
  EXPECT_EQ(city.Children()[1]->Position(), Vector3(2, 1, 3));
}

}  // namespace
}  // namespace corvantis
