// Turns its object with the mouse: <Place add="CameraView MouseLookCamera"/>
#include "engine/base/enumerators.h"
#include "engine/input/input.h"
#include "engine/scene/component.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {
namespace {

// Into the limits by whole turns first.
float ClampAngle(float angle, float min, float max) {
  if (angle < -360) angle += 360;
  if (angle > 360) angle -= 360;
  return std::clamp(angle, min, max);
}

}  // namespace

enum class RotationAxes { MouseXAndY, MouseX, MouseY };
ENUMERATORS(RotationAxes, MouseXAndY, MouseX, MouseY)

struct MouseLookCamera final : engine::Component {
  static constexpr const char* typeName = "MouseLookCamera";
  static void Describe(engine::Members<MouseLookCamera>& m) {
    using C = MouseLookCamera;
    m.Base<Component>()("axes", &C::axes)("sensitivityX", &C::sensitivityX)("sensitivityY", &C::sensitivityY);
    m("minimumX", &C::minimumX)("maximumX", &C::maximumX)("minimumY", &C::minimumY)("maximumY", &C::maximumY);
  }

  void Started() override {
    originalRotation = Object().LocalRotation();
    mouse = engine::Input::Current().MousePosition();
  }
  void Update() override {
    constexpr float PER_PIXEL = 0.05f;
    const engine::Vector2 position = engine::Input::Current().MousePosition();
    const engine::Vector2 way = (position - std::exchange(mouse, position)) * PER_PIXEL;
    if (axes != RotationAxes::MouseY) rotationX = ClampAngle(rotationX + way.x * sensitivityX, minimumX, maximumX);
    if (axes != RotationAxes::MouseX) rotationY = ClampAngle(rotationY + way.y * sensitivityY, minimumY, maximumY);
    Object().SetLocalRotation(originalRotation * engine::Quaternion::AngleAxis(rotationX, engine::UP) *
                              engine::Quaternion::AngleAxis(-rotationY, {1, 0, 0}));
  }

  RotationAxes axes = RotationAxes::MouseXAndY;
  float sensitivityX = 15, sensitivityY = 15;
  float minimumX = -360, maximumX = 360, minimumY = -60, maximumY = 60;
  float rotationX = 0, rotationY = 0;
  engine::Quaternion originalRotation;
  engine::Vector2 mouse;
};
REGISTER_TYPE(MouseLookCamera);

}  // namespace corvantis
