#pragma once
#include "engine/base/event.h"

namespace corvantis {

class GameManager;

// Seen from high above, each district shows its scenes as one badge, and routes aren't drawn.
class SceneMerging final : public engine::Subscriber {
 public:
  // From now on it goes by the camera, the duty and the scenes of this game.
  void Follow(GameManager& game);
  // Decides anew, for the height at which the camera stands.
  void Refresh();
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
