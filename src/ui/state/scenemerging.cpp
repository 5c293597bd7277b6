#include "ui/state/scenemerging.h"

#include "config/cityconfig.h"
#include "config/config.h"
#include "game/gamemanager.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"

namespace corvantis {

void SceneMerging::InitializeSingleton() {
  GameManager& game = *GameManager::instance;
  ViewData::CameraHeightChanged.Add(this, [this](float) { Refresh(); });
  ViewData::LayerVisibilityChanged.Add(this, [this](MapLayer layer, bool isEnabled) {
    if (layer != MapLayer::MERGED_SCENES) return;
    Config::instance().devConfig.cityGeometry->sceneMergeEnabled = isEnabled;
    Refresh();
  });
  game.SceneAdded.Add(this, [this](Scene&) { Refresh(); });
  game.DutyStarted.Add(this, &SceneMerging::Refresh);
  game.DutyEnded.Add(this, &SceneMerging::Refresh);
  game.ZeroScenes.Add(this, [this] { OnCameraZoomChanged(0, false); });
}

void SceneMerging::Refresh() {
  OnCameraZoomChanged(ViewData::CameraHeight(), TheGame().IsOnDuty() && !ManagementController::Current().ViewOnly());
}

void SceneMerging::OnCameraZoomChanged(float camY, bool inDuty) {
  constexpr float OUT_OF_REACH = 2000;  // tiles
  const CityGeometryConfig& config = *Config::instance().devConfig.cityGeometry;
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
