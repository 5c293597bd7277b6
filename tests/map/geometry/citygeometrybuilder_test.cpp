#include "map/geometry/citygeometrybuilder.h"

#include <gmock/gmock.h>

#include "duty/viewdata.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/view/meshview.h"
#include "map/data/citydata.h"
#include "map/osmmeta.h"
#include "support/keepsettings.h"
#include "support/routes.h"

namespace corvantis {
namespace {

using engine::Vector3;
using testing::Key;
using testing::UnorderedElementsAre;

class CityGeometry : public testing::Test {
 protected:
  CityGeometry() {
    data.highways = MakeRoutes({{.line = {{2, 0, -1}, {4, 0, -1}}, .roadClass = 0},
                                {.isOneWay = true},
                                {.roadClass = -1},
                                {.line = {{1, 0, 1}}}});
  }
  engine::World world;
  engine::SceneObject& city = world.Create("city");
  CityGeometryBuilder builder{city};
  CityData data;
};

TEST_F(CityGeometry, OverlaysAreMadeWhenTheyAreFirstShown) {
  builder.CreateShapes(data);
  EXPECT_THAT(builder.TrafficScalers1, UnorderedElementsAre(Key(0), Key(1), Key(3)));
  EXPECT_THAT(builder.TrafficScalers2, UnorderedElementsAre(Key(0), Key(3)));
  const engine::SceneObject& highways = *city.Find("highways");
  EXPECT_TRUE(highways.Children().empty());

  TrafficScaler& overlay = builder.TrafficScalers1.at(0);
  const engine::MeshView *first = overlay.CreateSegment(), *second = overlay.CreateSegment();
  EXPECT_EQ(first->mesh, second->mesh);
  EXPECT_EQ(second->Object().Position() + second->mesh->positions.back(), Vector3(4, 0, -0.98f));
  EXPECT_EQ(overlay.WayMeshLength(), -10);
  EXPECT_EQ(builder.TrafficScalers1.at(3).CreateSegment(), nullptr);
  EXPECT_EQ(highways.Children().size(), 2u);
}

TEST_F(CityGeometry, OverlaysFollowTheTrafficLayer) {
  ViewData::ChangeLayerVisibility(MapLayer::TRAFFIC, false);
  builder.CreateShapes(data);
  const engine::MeshView* segment = builder.TrafficScalers1.at(0).CreateSegment();
  EXPECT_FALSE(segment->IsActive());
  ViewData::ChangeLayerVisibility(MapLayer::POIS, true);
  EXPECT_FALSE(segment->IsActive());
  ViewData::ChangeLayerVisibility(MapLayer::TRAFFIC, true);
  EXPECT_TRUE(segment->IsActive());
}

TEST_F(CityGeometry, LinesBecomeObjectsUpToTheLimit) {
  data.highways[0]->meta = {"tram"};
  const std::vector<std::shared_ptr<OsmLine>> lines(data.highways.begin(), data.highways.end());
  const auto objects = builder.GenerateLines(lines, nullptr, "way", city);
  ASSERT_EQ(objects.size(), 3u);
  EXPECT_EQ(objects[0]->Position(), Vector3(3, 0, -1));
  EXPECT_THAT(objects[0]->Get<OsmMeta>()->Metadata, testing::ElementsAre("tram"));

  const KeepSettings settings;
  Config::instance().devConfig.cityGeometry.maxObjectsInGroup = 4;
  EXPECT_EQ(builder.GenerateLines(lines, nullptr, "way", city).size(), 2u);
}

}  // namespace
}  // namespace corvantis
