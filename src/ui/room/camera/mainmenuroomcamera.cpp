#include "ui/room/camera/mainmenuroomcamera.h"

#include "core/math/mathutils.h"
#include "engine/base/clock.h"
#include "engine/physics/physics.h"
#include "engine/scene/sceneobject.h"
#include "engine/space/dolly.h"
#include "engine/space/sway.h"
#include "engine/space/virtualcamera.h"

namespace corvantis {
namespace {

constexpr int SHOW_CAM_PRIORITY = 50;
constexpr float AT_THE_SCREEN = 0.0001f;  // squared distance

}  // namespace

void MainMenuRoomCamera::Describe(engine::Members<MainMenuRoomCamera>& m) {
  using C = MainMenuRoomCamera;
  m.Base<Component>()("screenCamera", &C::screenCamera_)("safeCamera", &C::safeCamera_)("idleCamera", &C::idleCamera_);
  m("trackCamera", &C::trackCamera_)("transitionCamera", &C::transitionCamera_);
  m("trackCameraSpeed", &C::trackCameraSpeed_);
}
REGISTER_TYPE(MainMenuRoomCamera);

void MainMenuRoomCamera::CenterOnScreen() {
  isIdle_ = false;
  StopRoutines();
  StartRoutine(ShowScreen());
}

void MainMenuRoomCamera::MakeIdle() {
  if (std::exchange(isIdle_, true)) return;
  StopRoutines();
  StartRoutine(BackToIdle());
}

void MainMenuRoomCamera::SetCamera(engine::VirtualCamera& camera) {
  if (current_) current_->priority = 0;
  current_ = &camera;
  camera.priority = SHOW_CAM_PRIORITY;
}

void MainMenuRoomCamera::SetDrifting(bool drifts) { idleCamera_->Object().Get<engine::Sway>()->SetEnabled(drifts); }

engine::Routine MainMenuRoomCamera::ShowScreen() {
  SetDrifting(false);
  co_await SafeMovement(*screenCamera_);
  SetCamera(*screenCamera_);
}

engine::Routine MainMenuRoomCamera::BackToIdle() {
  if (MathUtils::CompareVector3(Object().Position(), screenCamera_->GetShot().position, AT_THE_SCREEN))
    co_await BackByTrack();
  else
    co_await SafeMovement(*idleCamera_);
  SetCamera(*idleCamera_);
  SetDrifting(true);
}

engine::Routine MainMenuRoomCamera::BackByTrack() {
  engine::Dolly& track = *trackCamera_->Object().Get<engine::Dolly>();
  SetCamera(*trackCamera_);
  for (track.distance = 0; track.distance < track.Length(); co_await engine::NextFrame())
    track.distance += trackCameraSpeed_ * engine::TheClock().FrameTime();
  SetCamera(*transitionCamera_);
  co_await engine::Seconds(transitionCamera_->blend);
}

engine::Routine MainMenuRoomCamera::SafeMovement(const engine::VirtualCamera& target) {
  for (; IsBlocked(target); co_await engine::NextFrame()) SetCamera(*safeCamera_);
}

bool MainMenuRoomCamera::IsBlocked(const engine::VirtualCamera& target) const {
  const engine::Vector3 here = Object().Position(), way = target.GetShot().position - here;
  return engine::Physics::CastNearest({here, way.Normalized()}, way.Length(), 1u << Object().layer).collider;
}

}  // namespace corvantis
