/*
 * Each LateUpdate picks the live virtual camera, and Take writes its shot to this object and to
 * the real camera's lens. When the live one changes, the shot shown last becomes the start of a
 * blend that lasts as long as the new camera asks.
 */
#include "engine/space/camerabrain.h"

#include "engine/base/clock.h"
#include "engine/base/smoothstep.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/cameraview.h"

namespace engine {
namespace {

constexpr float NARROWEST_SHOT = 1.1f;  // width to height; narrower screens see more above and below instead

Shot BlendShots(const Shot& from, const Shot& to, float fraction) {
  const float eased = SmoothStep(fraction);
  return {Lerp(from.position, to.position, eased), Slerp(from.rotation, to.rotation, eased),
          Lerp(from.fieldOfView, to.fieldOfView, eased)};
}

}  // namespace

void CameraBrain::Describe(Members<CameraBrain>& m) { m.Base<Component>(); }
REGISTER_TYPE(CameraBrain);

void CameraBrain::LateUpdate() {
  VirtualCamera* live = VirtualCamera::Live(*Object().Parent());
  if (live != live_.Get()) {
    live_ = live;
    // A blend cut short goes on from the mixed shot on screen, so nothing jumps. With nothing
    // shown before, from_ is empty and the new camera cuts in.
    from_ = std::exchange(shown_, std::nullopt);
    sinceChange_ = 0;
  }
  if (!live) return;
  sinceChange_ += TheClock().FrameTime();
  // A blend time of 0 fails this test, so it never gets to the division.
  const bool blends = from_ && sinceChange_ < live->blend;
  Take(blends ? BlendShots(*from_, live->GetShot(), sinceChange_ / live->blend) : live->GetShot());
}

void CameraBrain::Take(const Shot& shot) {
  shown_ = shot;
  Object().SetPosition(shot.position);
  Object().SetRotation(shot.rotation);
  Camera& lens = Object().GetInChildren<CameraView>(true)->Lens();
  const float half = std::tan(shot.fieldOfView * DEGREES_TO_RADIANS / 2);
  // An aspect of 0.55 doubles the tangent of the half angle: 60 degrees become about 98.
  lens.fieldOfView = 2 * RADIANS_TO_DEGREES * std::atan(half * std::max(1.0f, NARROWEST_SHOT / lens.Aspect()));
}

}  // namespace engine
