#include <gmock/gmock.h>

#include "devtools/views/headbobanalyzer.h"
#include "devtools/views/shownormals.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "support/logrecord.h"
#include "support/playedgame.h"

namespace corvantis {
namespace {

TEST(HeadbobAnalyzer, MakesALoopThatEndsWhereItBegins) {
  PlayedGame game;
  const LogRecord log;
  engine::SceneObject& head = game.application.world.Create("head");
  auto& analyzer = game.application.world.Create("analyzer").Add<HeadbobAnalyzer>();
  analyzer.TargetHeadCamera = &head;
  for (int frame = 0; frame < 120; ++frame) {
    const float step = static_cast<float>(frame % 35) / 35;
    head.SetPosition({0.1f * static_cast<float>(frame), step < 0.5f ? step : 1 - step, 0});  // it walks on
    head.SetRotation(engine::Quaternion::Euler({0, 170 + 20 * step, 0}));
    game.Frames(1);
  }
  EXPECT_EQ(log.lines.back(), "Cannot export animation since its not Editor mode");
  for (const engine::Curve& curve : analyzer.loop) ASSERT_EQ(curve.keys.size(), 35u);
  const auto& [x, y, z, pitch, yaw, roll] = analyzer.loop;
  for (const engine::CurveKey& key : x.keys) EXPECT_NEAR(key.value, 0, 0.15f);
  EXPECT_NEAR(y.Evaluate(0), y.Evaluate(34 / 30.f), 0.05f);
  for (size_t i = 1; i < yaw.keys.size(); ++i) EXPECT_LT(std::abs(yaw.keys[i].value - yaw.keys[i - 1].value), 180);
}

TEST(ShowNormals, PointsAwayFromTheGround) {
  PlayedGame game;
  engine::SceneObject& object = game.application.world.Create("roof");
  auto mesh = std::make_shared<engine::Mesh>();
  mesh->positions = {{0, 0, 0}, {1, 0, 0}, {0, 0, 1}};
  mesh->indices = {0, 1, 2};
  mesh->Changed();
  object.Add<engine::MeshView>().mesh = mesh;
  object.Add<ShowNormals>();
  game.Frames(1);
  EXPECT_FLOAT_EQ(object.Find("normals")->Get<engine::LineView>()->lines->GetBounds().max.y, 0.01f);
}

}  // namespace
}  // namespace corvantis
