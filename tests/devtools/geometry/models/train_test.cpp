#include "devtools/geometry/models/train.h"

#include <gmock/gmock.h>

#include "calendar/timecontroller.h"
#include "core/update/updatesystem.h"
#include "map/paths/pathfinder.h"
#include "map/roads/roadgraph.h"
#include "support/headlessgame.h"
#include "support/logrecord.h"
#include "support/routes.h"

namespace corvantis {
namespace {

struct Trains : testing::Test {
  Trains() {
    game.application.world.Create("updates").Add<UpdateSystem>();
    TimeController::SetTimeSpeed1();
    AddLine(0.5f);
  }
  void AddLine(float z) {
    finder.graphs.push_back(
        RoadGraph::Create(MakeRoutes({{.source = 1, .target = 2, .line = {{0, 0, z}, {4, 0, z}}}})));
  }
  void DriveUntil(const std::function<bool()>& done) {
    game.RunUntil([&] { return finder.Update(), done(); });
  }

  HeadlessGame game;
  PathFinder finder;
  engine::SceneObject& train = game.application.world.Create("train");
};

TEST_F(Trains, ATrainShuttlesOnItsRailsWithItsCarsBehind) {
  AddLine(0);
  train.Add<Train>();
  DriveUntil([&] { return train.Position().x > 2; });
  ASSERT_EQ(train.Children().size(), 5u);
  const auto lag = [&](int car) { return train.Children()[0]->Position().x - train.Children()[car]->Position().x; };
  ASSERT_GT(lag(1), 0);
  EXPECT_NEAR(lag(3) / lag(1), 6 / 2.0, 0.05);
  EXPECT_NEAR(lag(4) / lag(1), 9 / 2.0, 0.05);
  EXPECT_NEAR((train.Children()[4]->Rotation() * engine::FORWARD).x, -1, 1e-4);

  DriveUntil([&] { return train.Position().x > 3.9f; });
  DriveUntil([&] { return train.Position().x < 3; });
  EXPECT_EQ(train.Position().z, 0);
  EXPECT_LT(lag(4), 0);
}

TEST_F(Trains, WithoutRailsItSaysSo) {
  const LogRecord log;
  train.Add<Train>();
  game.application.Frame(), game.application.Frame();
  EXPECT_THAT(log.lines, testing::Contains("There are no rails for a train"));
}

}  // namespace
}  // namespace corvantis
