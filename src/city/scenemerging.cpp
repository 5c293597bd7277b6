/*
 * Switches between single and merged scenes as the camera rises and sinks, and raises the event
 * only when something has to change.
 */
#include "city/scenemerging.h"

#include "config/config.h"

namespace corvantis {

void SceneMerging::OnCameraZoomChanged(float camY, bool inDuty) {
  constexpr float OUT_OF_REACH = 2000;  // tiles
  const CityGeometryConfig& config = Config::instance().devConfig.cityGeometry;
  // With merging off the limit is 2000 tiles: at a quadSize of 100, a height of 200,000.
  const float tiles = config.sceneMergeEnabled ? config.mergedScenesHeightFactor : OUT_OF_REACH;
  if (inDuty && camY > tiles * static_cast<float>(config.quadSize)) {
    // ToggleMergedScenes is public and can leave merged scenes with lines; this hides them.
    if (!scenesMerged_ || linesShown_) ToggleMergedScenes(true, false);
  } else if (scenesMerged_) {
    ToggleMergedScenes(false, true);
  }
}

void SceneMerging::ToggleMergedScenes(bool showMerged, bool showLines) {
  scenesMerged_ = showMerged, linesShown_ = showLines;
  OnToggleMergedScenes(showMerged);
}

}  // namespace corvantis
