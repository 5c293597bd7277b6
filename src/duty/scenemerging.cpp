#include "duty/scenemerging.h"

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "duty/gamemanager.h"
#include "model/level/viewdata.h"

namespace corvantis {

void SceneMerging::Follow(GameManager& game) {
  ViewData::CameraHeightChanged.Add(this, [this](float) { Refresh(); });
  ViewData::LayerVisibilityChanged.Add(this, [this](MapLayer layer, bool isEnabled) {
    if (layer != MapLayer::MERGED_SCENES) return;
    Config::instance().devConfig.cityGeometry.sceneMergeEnabled = isEnabled;
    Refresh();
  });
  game.SceneAdded.Add(this, [this](Scene&) { Refresh(); });
  game.DutyStarted.Add(this, &SceneMerging::Refresh);
  game.DutyEnded.Add(this, &SceneMerging::Refresh);
  game.ZeroScenes.Add(this, [this] { OnCameraZoomChanged(0, false); });
}

void SceneMerging::Refresh() {
  bool isViewOnly = false;
  TimeController::IsViewOnly(isViewOnly);
  OnCameraZoomChanged(ViewData::CameraHeight(), TheGame().IsOnDuty() && !isViewOnly);
}

void SceneMerging::OnCameraZoomChanged(float camY, bool inDuty) {
  constexpr float OUT_OF_REACH = 2000;  // tiles
  const CityGeometryConfig& config = Config::instance().devConfig.cityGeometry;
  const float tiles = config.sceneMergeEnabled ? config.mergedScenesHeightFactor : OUT_OF_REACH;
  if (inDuty && camY > tiles * static_cast<float>(config.quadSize)) {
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
