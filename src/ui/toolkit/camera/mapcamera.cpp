#include "ui/toolkit/camera/mapcamera.h"

#include "core/math/vectors.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/view/cameraview.h"
#include "flow/userinput.h"
#include "ui/state/viewdata.h"

namespace corvantis {

using engine::Vector3;

namespace {

constexpr float LEAST_SQUARED_MOVEMENT = 0.01f;

// But for the trembling of a click.
bool IsSameView(Vector3 one, Vector3 other) { return Distance(one, other) < 0.01f * one.y; }

}  // namespace

void MapCamera::TriggerOnZoomChanged(float y) {
  distance_ = y;
  ViewData::SetCameraHeight(y, MaxHeight());
  OnZoomChanged(y);
}

void MapCamera::Follow(engine::SceneObject* target, float maxSpeed) {
  StopFollowing();
  target_ = target;
  maxSpeed_ = maxSpeed;
}

bool MapCamera::HasJustSetOff() const {
  constexpr double TIME_TO_FOLLOW = 2 * engine::Sight::MOMENT;  // for the eye, and then for the hand
  return engine::TheClock().Time() - setOffAt_ < TIME_TO_FOLLOW;
}

engine::Vector2 MapCamera::WhereSeen(engine::Vector2 screen) const {
  if (!HasJustSetOff()) return screen;
  const Vector3 position = Object().Position(), way = position - setOffFrom_;
  return screen - engine::Vector2{way.x, way.z} * Cam().Lens().PixelsPerUnit(position.y);
}

void MapCamera::Follow(Vector3 point, float maxSpeed) {
  Follow(nullptr, maxSpeed);
  targetPoint_ = point;
}

void MapCamera::SetOff() { FlyTo(PlaceToShow(ToVector2WithoutY(*TargetPosition()), Object().Position().y)); }

void MapCamera::FlyTo(engine::Vector2 place) {
  flightTo_ = place;
  setOffAt_ = engine::TheClock().Time();
  setOffFrom_ = Object().Position();
}

void MapCamera::StopFollowing() {
  target_ = nullptr;
  targetPoint_.reset();
  flightTo_.reset();
  waitedFrames_ = 0;
}

std::optional<Vector3> MapCamera::TargetPosition() const { return target_ ? target_->Position() : targetPoint_; }

bool MapCamera::SeesTarget() const {
  const std::optional<Vector3> target = TargetPosition();
  return target && IsInSight(*target, Object().Position());
}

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
    if (way != Vector3()) setOffAt_ = NEVER;
    Translate({way.x, 0, way.z});
    dragAnchor_ = GetMousePosition();
    StopFollowing();
  } else if (wsadMovement_.SquaredLength() > LEAST_SQUARED_MOVEMENT && UserInput::keyInputEnabled) {
    setOffAt_ = NEVER;
    Translate(Vector3{wsadMovement_.x, 0, wsadMovement_.y} * seconds * distance_);
    StopFollowing();
  } else {
    KeepTargetInSight();
  }
}

// Flights alone have moved the map, and what they were for can be seen without.
bool MapCamera::CanGoBack() const {
  const Vector3 position = Object().Position();
  return IsSameView(position, landedAt_) && !IsSameView(position, ownView_) && IsInSight(shown_, ownView_) &&
         IsInSight(TargetPosition().value_or(shown_), ownView_);
}

// A flight ends where its target was when it began, or it would chase one that drives. A panel that opens needs some
// frames to find its height, and until then it may seem to cover more than it will.
void MapCamera::KeepTargetInSight() {
  constexpr float SLOW = 0.005f;  // heights a second
  constexpr int FRAMES_TO_OPEN = 3;
  const Vector3 position = Object().Position();
  if (!flightTo_) {
    const bool isHidden = TargetPosition() && !SeesTarget();
    waitedFrames_ = isHidden || CanGoBack() ? waitedFrames_ + 1 : 0;
    if (waitedFrames_ < FRAMES_TO_OPEN) return;
    if (!IsSameView(position, landedAt_)) ownView_ = position;
    if (isHidden) shown_ = *TargetPosition();
    FlyTo(isHidden ? PlaceToShow(ToVector2WithoutY(shown_), position.y) : ToVector2WithoutY(ownView_));
  }
  const float seconds = engine::TheClock().FrameTime();
  StandAt(Lerp(position, {flightTo_->x, position.y, flightTo_->y}, maxSpeed_ * seconds));
  ClampCamera();
  landedAt_ = Object().Position();
  if (Distance(landedAt_, position) < SLOW * position.y * seconds) flightTo_.reset();
}

}  // namespace corvantis
