#include "flow/userinput.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/input/input.h"
#include "engine/ui/controls/taborder.h"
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
  const float speed = engine::Modal::IsAnyShown() ? 0 : keys.keyboardSpeed;
  CameraManager::instance->gameCamera->SetKeyboardMovement(Axis(keys.left, keys.right) * speed,
                                                           Axis(keys.down, keys.up) * speed);
}

}  // namespace corvantis
