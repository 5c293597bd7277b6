#pragma once
#include "core/update/scenesingleton.h"

namespace corvantis {

// Seen from high above, each district shows its scenes as one badge, and routes aren't drawn.
class SceneMerging final : public SceneSingleton<SceneMerging> {
 public:
  // `inDuty`: a duty runs, and no management screen is open over it.
  void OnCameraZoomChanged(float camY, bool inDuty);
  void ToggleMergedScenes(bool showMerged, bool showLines);

  bool ScenesMerged() const { return scenesMerged_; }
  bool LinesShown() const { return linesShown_; }
  engine::Event<bool> OnToggleMergedScenes;

 private:
  // It goes by the camera, the duty and the scenes of the game.
  void InitializeSingleton() override;
  void Refresh();

  bool scenesMerged_ = false, linesShown_ = true;
  bool awaitsScene_ = false;  // the badges went with the last one
};

}  // namespace corvantis
