#include "flow/userinput.h"

#include "config/config.h"
#include "engine/input/input.h"
#include "flow/cameramanager.h"
#include "ui/toolkit/camera/gamecamera.h"

namespace corvantis {
namespace {

float Axis(int lessKey, int moreKey) {
  const engine::Input& input = engine::Input::Current();
  return input.IsKeyDown(lessKey) ? -1 : input.IsKeyDown(moreKey) ? 1 : 0;
}

}  // namespace

void UserInput::Update() {
  if (!keyInputEnabled || !CameraManager::instance) return;
  const ControlsOptions& keys = Config::instance().playerConfig.options.controls;
  CameraManager::instance->gameCamera->SetKeyboardMovement(Axis(keys.left, keys.right) * keys.keyboardSpeed,
                                                           Axis(keys.down, keys.up) * keys.keyboardSpeed);
}

}  // namespace corvantis
