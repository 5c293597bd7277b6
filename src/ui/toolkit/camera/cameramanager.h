// Where the game finds its cameras. It outlives the scenes.
//   GameCamera& camera = *CameraManager::Create().gameCamera;
//   camera.Init(tilesWide, tilesHigh);
//   CameraManager::instance->SetMainCamera(&camera);
#pragma once
#include "core/update/scenesingleton.h"

namespace corvantis {

class CameraBase;
class GameCamera;

class CameraManager final : public SceneSingleton<CameraManager> {
 public:
  // Gives the one that is there already, if any.
  static CameraManager& Create();

  engine::Ref<GameCamera> gameCamera;  // off until it is made the main one

  // Switches the last one off and this one on; null leaves none.
  void SetMainCamera(CameraBase* camera);
  CameraBase* MainCamera() const { return currentCamera_; }

 private:
  void InitializeSingleton() override;

  engine::Ref<CameraBase> currentCamera_;
};

}  // namespace corvantis
