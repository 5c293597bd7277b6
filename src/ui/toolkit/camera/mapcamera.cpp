#include "ui/toolkit/camera/mapcamera.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "flow/userinput.h"
#include "ui/state/viewdata.h"

namespace corvantis {

using engine::Vector3;

constexpr float LEAST_SQUARED_MOVEMENT = 0.01f;
constexpr float UPRIGHT_LIFT = 0.16f;  // of the screen: panels cover its middle there

void MapCamera::TriggerOnZoomChanged(float y) {
  distance_ = y;
  ViewData::SetCameraHeight(y);
  OnZoomChanged(y);
}

void MapCamera::Follow(engine::SceneObject* target, float maxSpeed) {
  StopFollowing();
  target_ = target;
  maxSpeed_ = maxSpeed;
  if (target) SetOff();
}

bool MapCamera::HasJustSlidAway() const {
  constexpr double TIME_TO_NOTICE = 1;  // who has picked a unit aims already at where it is to go
  constexpr float LEAST_WAY = 0.02f;    // in heights
  const Vector3 position = Object().Position();
  return engine::TheClock().Time() - setOffAt_ < TIME_TO_NOTICE &&
         Distance(position, setOffFrom_) > LEAST_WAY * position.y;
}

void MapCamera::Follow(Vector3 point, float maxSpeed) {
  Follow(nullptr, maxSpeed);
  targetPoint_ = point;
  SetOff();
}

void MapCamera::SetOff() {
  setOffAt_ = engine::TheClock().Time();
  setOffFrom_ = Object().Position();
}

void MapCamera::StopFollowing() {
  target_ = nullptr;
  targetPoint_.reset();
}

std::optional<Vector3> MapCamera::TargetPosition() const { return target_ ? target_->Position() : targetPoint_; }

engine::Vector2 MapCamera::PointerPosition() {
  const engine::Input& input = engine::Input::Current();
  for (const engine::Input::Touch& touch : input.Touches())
    if (touch.phase != engine::Input::Touch::Phase::ENDED) return touch.position;
  return input.MousePosition();
}

Vector3 MapCamera::GetMousePosition() const { return ScreenToWorldPos(PointerPosition()); }

void MapCamera::Translate(Vector3 by) { Object().SetPosition(Object().Position() + by); }

void MapCamera::Move() {
  const float seconds = engine::TheClock().FrameTime();
  if (dragAnchor_) {
    const Vector3 way = *dragAnchor_ - GetMousePosition();
    Translate({way.x, 0, way.z});
    dragAnchor_ = GetMousePosition();
    StopFollowing();
  } else if (wsadMovement_.SquaredLength() > LEAST_SQUARED_MOVEMENT && UserInput::keyInputEnabled) {
    Translate(Vector3{wsadMovement_.x, 0, wsadMovement_.y} * seconds * distance_);
    StopFollowing();
  } else if (const std::optional<Vector3> target = TargetPosition()) {
    const Vector3 position = Object().Position();
    const bool isUpright = view_.height > view_.width;
    const engine::Vector2 aside =
        isUpright ? engine::Vector2{0, UPRIGHT_LIFT * view_.height} : MiddleOfFreePart(position.y);
    Object().SetPosition(Lerp(position, {target->x - aside.x, position.y, target->z - aside.y}, maxSpeed_ * seconds));
    ClampCamera();
  }
}

}  // namespace corvantis
