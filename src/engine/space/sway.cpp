/*
 * Each update turns the time into a sine wave and places its object that far from the Place on it,
 * which must be there.
 */
#include "engine/space/sway.h"

#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"
#include "engine/space/place.h"

namespace engine {

void Sway::Describe(Members<Sway>& m) {
  m.Base<Component>()("move", &Sway::move)("swing", &Sway::swing)("period", &Sway::period)("amount", &Sway::amount);
  m("outOfStep", &Sway::outOfStep_);
}
REGISTER_TYPE(Sway);

void Sway::Update() {
  // Counted in swings and wrapped at 1, so the phase keeps its precision; period must not be 0.
  phase_ = std::fmod(phase_ + TheClock().FrameTime() / period, 1.0f);
  // A lead in radians: a parent at x = 1, z = 0 is 0.9 ahead of one at the origin.
  const float lead = outOfStep_ ? Dot(Object().Parent()->Position(), Vector3{0.9f, 0, 0.4f}) : 0;
  const float away = amount * std::sin(2 * PI * phase_ + lead);
  const Place& place = *Object().Get<Place>();
  Object().SetLocalPosition(place.at + move * away);
  Object().SetLocalRotation(Quaternion::Euler(place.turn + swing * away));
}

}  // namespace engine
