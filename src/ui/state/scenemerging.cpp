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
  game.SceneAdded.Add(this, [this](Scene&) {
    awaitsScene_ = false;
    Refresh();
  });
  game.DutyStarted.Add(this, &SceneMerging::Refresh);
  game.DutyEnded.Add(this, &SceneMerging::Refresh);
  game.ZeroScenes.Add(this, [this] {
    awaitsScene_ = scenesMerged_;
    if (scenesMerged_) ToggleMergedScenes(false, true);
  });
}

void SceneMerging::Refresh() {
  OnCameraZoomChanged(ViewData::CameraHeight(),
                      GameManager::instance->IsOnDuty() && !ManagementController::Current().ViewOnly());
}

void SceneMerging::OnCameraZoomChanged(float camY, bool inDuty) {
  const CityGeometryConfig& config = *Config::instance().devConfig.cityGeometry;
  const float height = config.mergedScenesHeightFactor * static_cast<float>(config.quadSize);
  const bool isHigh = inDuty && config.sceneMergeEnabled && camY > ViewData::WithinReach(height);
  awaitsScene_ &= isHigh;
  if (isHigh && !awaitsScene_) {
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
