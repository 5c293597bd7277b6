#include "map/geometry/citygeometrybuilder.h"

#include <gmock/gmock.h>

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
  CityGeometryBuilder builder;
  CityData data;
};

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
