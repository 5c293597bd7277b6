#pragma once
#include "engine/base/event.h"

namespace corvantis {

// Seen from high above, each district shows its scenes as one badge, and routes aren't drawn.
class SceneMerging {
 public:
  // `inDuty`: a duty runs, and no management screen is open over it.
  void OnCameraZoomChanged(float camY, bool inDuty);
  void ToggleMergedScenes(bool showMerged, bool showLines);

  bool ScenesMerged() const { return scenesMerged_; }
  bool LinesShown() const { return linesShown_; }
  engine::Event<bool> OnToggleMergedScenes;

 private:
  bool scenesMerged_ = false, linesShown_ = true;
};

}  // namespace corvantis
