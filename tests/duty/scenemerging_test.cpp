/*
 * Checks when a change of camera height merges scenes, and that listeners hear of changes only.
 */
#include "duty/scenemerging.h"

#include <gmock/gmock.h>

#include "config/config.h"
#include "support/keepsettings.h"

namespace corvantis {
namespace {

TEST(SceneMerging, ScenesMergeHighAboveADuty) {
  const KeepSettings keep;
  engine::Subscriber listener;
  SceneMerging merging;
  std::vector<bool> heard;
  merging.OnToggleMergedScenes.Add(&listener, [&](bool merged) { heard.push_back(merged); });
  merging.OnCameraZoomChanged(8000, true);
  // Until this is set, even a height of 8000 gives no notice.
  Config::instance().devConfig.cityGeometry.sceneMergeEnabled = true;
  merging.OnCameraZoomChanged(21, false);
  EXPECT_TRUE(heard.empty());
  // 21 merges, 30 changes nothing, 20 splits and 21 merges again. The later call with false splits
  // at that same height.
  for (const float height : {21, 30, 20, 21}) merging.OnCameraZoomChanged(height, true);
  EXPECT_FALSE(merging.LinesShown());
  merging.OnCameraZoomChanged(21, false);
  EXPECT_TRUE(merging.LinesShown());
  EXPECT_THAT(heard, testing::ElementsAre(true, false, true, false));
}

}  // namespace
}  // namespace corvantis
