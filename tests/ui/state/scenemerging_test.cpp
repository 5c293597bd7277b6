/*
 * Tests when the scenes on the map are merged into one view because the camera is high. The first
 * two tests feed heights straight into an object of their own, while the last sets the height in
 * ViewData during a duty and watches the shared instance. Merging needs the setting, a scene to
 * merge and enough height, and lines are shown whenever scenes aren't merged.
 */
#include "ui/state/scenemerging.h"

#include <gmock/gmock.h>

#include "config/cityconfig.h"
#include "config/config.h"
#include "incidents/live/incidentscene.h"
#include "support/dutygame.h"
#include "support/keepsettings.h"
#include "ui/state/viewdata.h"

namespace corvantis {
namespace {

TEST(SceneMerging, ScenesMergeHighAboveADuty) {
  const KeepSettings keep;
  engine::Subscriber listener;
  SceneMerging merging;
  ViewData::SetCameraHeight(0, 40);
  std::vector<bool> heard;
  merging.OnToggleMergedScenes.Add(&listener, [&](bool merged) { heard.push_back(merged); });
  // Neither this call nor the next may merge: here the setting is still off, however great the
  // height, and then the second argument is false.
  merging.OnCameraZoomChanged(8000, true);
  Config::instance().devConfig.cityGeometry->sceneMergeEnabled = true;
  merging.OnCameraZoomChanged(21, false);
  EXPECT_TRUE(heard.empty());
  // The limit lies above 20. The first 21 merges, 30 changes nothing and so isn't announced, 20
  // separates and the last 21 merges again; the call with false then gives the fourth event.
  for (const float height : {21, 30, 20, 21}) merging.OnCameraZoomChanged(height, true);
  EXPECT_FALSE(merging.LinesShown());
  merging.OnCameraZoomChanged(21, false);
  EXPECT_TRUE(merging.LinesShown());
  EXPECT_THAT(heard, testing::ElementsAre(true, false, true, false));
}

TEST(SceneMerging, OverASmallMapAShareOfTheGreatestHeightIsEnough) {
  const KeepSettings keep;
  SceneMerging merging;
  Config::instance().devConfig.cityGeometry->sceneMergeEnabled = true;
  // The camera can't rise above 15 here, so the usual limit would be out of reach. At 10 the
  // scenes stay apart, at 15 they merge.
  ViewData::SetCameraHeight(0, 15);
  merging.OnCameraZoomChanged(10, true);
  EXPECT_FALSE(merging.ScenesMerged());
  merging.OnCameraZoomChanged(15, true);
  EXPECT_TRUE(merging.ScenesMerged());
}

TEST(SceneMerging, EndsWithTheLastSceneAndBeginsAgainWithTheNext) {
  DutyGame game;
  game.StartQuietDuty();
  const SceneMerging& merging = *SceneMerging::instance;
  Config::instance().devConfig.cityGeometry->sceneMergeEnabled = true;
  constexpr const char* SCENE = R"(<scene id="place"><injured id="man"/></scene>)";
  Scene& scene = game.SpawnScene(SCENE);
  ViewData::SetCameraHeight(19, 40);
  EXPECT_FALSE(merging.ScenesMerged());
  ViewData::SetCameraHeight(21, 40);
  EXPECT_TRUE(merging.ScenesMerged());

  // The camera doesn't move here: solving the last scene separates by itself. At 22 nothing merges
  // while there is no scene, and the next one to appear merges at once.
  scene.incidentScene->Solve(true);
  EXPECT_FALSE(merging.ScenesMerged());
  EXPECT_TRUE(merging.LinesShown());
  ViewData::SetCameraHeight(22, 40);
  EXPECT_FALSE(merging.ScenesMerged());
  game.SpawnScene(SCENE);
  EXPECT_TRUE(merging.ScenesMerged());
}

}  // namespace
}  // namespace corvantis
