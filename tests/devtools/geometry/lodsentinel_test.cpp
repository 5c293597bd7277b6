#include "devtools/geometry/lodsentinel.h"

#include <gmock/gmock.h>

#include "engine/scene/world.h"

namespace corvantis {
namespace {

struct LevelOfDetail : testing::Test {
  void Add(engine::Vector3 place, bool succeeds = true) {
    const auto build = [this, succeeds] { return ++builds, succeeds ? &world.Create("house", &houses) : nullptr; };
    proxies.push_back(std::make_shared<BuildingGameObjectProxy>(build, place));
  }
  void Build() { ASSERT_TRUE(engine::RunToEnd(LodSentinel::BuildLodSystem(proxies, 2, &sentinels, cameraMoved))); }
  // Above the square at the origin.
  auto ShownAt(float height, int frames = 0) {
    cameraMoved({}, {1, height, 1});
    for (int i = 0; i < frames; ++i) world.Update(), world.EndFrame();
    return std::ranges::count_if(houses.Children(), [](const auto& house) { return house->IsActive(); });
  }

  engine::World world;
  engine::SceneObject &houses = world.Create("houses"), &sentinels = world.Create("sentinels");
  LodSentinel::CameraMoved cameraMoved;
  GameObjectProxies proxies;
  int builds = 0;
};

TEST_F(LevelOfDetail, ObjectsComeOneAFrameAndReturnAtOnce) {
  Add({0, 0, 0}), Add({1, 0, 1}), Add({1, 0, 0}), Add({0, 0, 1}, false), Add({40, 0, 0});
  Build();
  EXPECT_EQ(ShownAt(6), 0);
  EXPECT_EQ(ShownAt(5.7f), 1);
  EXPECT_EQ(ShownAt(6.3f, 5), 0) << "hiding ends the showing";
  EXPECT_EQ(ShownAt(5.7f, 5), 3);
  EXPECT_EQ(ShownAt(6.1f), 3);
  EXPECT_EQ(ShownAt(6.3f), 0);
  EXPECT_EQ(ShownAt(5.7f), 3);
  EXPECT_EQ(builds, 4);
}

TEST_F(LevelOfDetail, EachSquareThatHoldsSomethingGetsASentinelInItsMiddle) {
  Add({-0.5f, 0, -3}), Add({4, 0, 4}), Add({5.5f, 9, 5});
  proxies.push_back(nullptr);
  proxies.push_back(std::make_shared<SimpleGameObjectProxy>(houses));
  Build();
  std::vector<engine::Vector3> places;
  for (const auto& sentinel : sentinels.Children()) places.push_back(sentinel->Position());
  EXPECT_EQ(places, (std::vector<engine::Vector3>{{-1, 0, -3}, {1, 0, 1}, {5, 0, 5}}));
  ShownAt(1), ShownAt(7);
  EXPECT_FALSE(houses.IsActive());
}

}  // namespace
}  // namespace corvantis
