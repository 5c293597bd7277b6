#include "ui/room/globe/menuearth.h"

#include "engine/base/clock.h"
#include "ui/room/globe/globeclicker.h"

namespace corvantis {
namespace {

using engine::Quaternion;

constexpr float SPIN_SPEED = 1;  // degrees a second
constexpr float ZOOM_IN_SPEED = 3;
constexpr double DELAY_BEFORE_TURN = 0.25, DELAY_BEFORE_ZOOM = 1;

void TurnFurther(engine::SceneObject& object, engine::Vector3 degrees) {
  object.SetLocalRotation(Slerp(object.LocalRotation(), Quaternion::Euler(degrees), engine::TheClock().FrameTime()));
}

}  // namespace

void MenuEarth::Describe(engine::Members<MenuEarth>& m) {
  using E = MenuEarth;
  m.Base<Component>()("latTransform", &E::latTransform_)("lonTransform", &E::lonTransform_);
  m("cityLight", &E::cityLight_)("cityLightScaler", &E::cityLightScaler_)("globeClicker", &E::globeClicker_);
}
REGISTER_TYPE(MenuEarth);

// Not by the layout: a Place that first wakes later would undo where the marker was put.
void MenuEarth::Started() {
  if (!showsPlace_) cityLight_->SetActive(false);
  startingLat_ = latTransform_->LocalRotation();
  startingLon_ = lonTransform_->LocalRotation();
}

void MenuEarth::Update() {
  if (spins_) Rotate(SPIN_SPEED * engine::TheClock().FrameTime());
}

void MenuEarth::Rotate(float degrees) {
  lonTransform_->SetLocalRotation(lonTransform_->LocalRotation() * Quaternion::AngleAxis(degrees, engine::UP));
}

void MenuEarth::ShowPlace(float lat, float lon) {
  SetIdleState();
  showsPlace_ = true;
  globeClicker_->RestartCustomZoom();
  StartRoutine(TurnTo(lat, lon));
  StartRoutine(ZoomIn());
}

void MenuEarth::SetIdleState() {
  StopRoutines();
  spins_ = true;
  cityLight_->SetActive(false);
  if (std::exchange(showsPlace_, false)) globeClicker_->ZoomOut();
}

void MenuEarth::SetDoNothingState() {
  SetIdleState();
  spins_ = false;
}

void MenuEarth::ResetEarth() {
  latTransform_->SetLocalRotation(startingLat_);
  lonTransform_->SetLocalRotation(startingLon_);
  SetIdleState();
}

// The wait keeps it from twitching while the pointer only passes over a list.
engine::Routine MenuEarth::TurnTo(float lat, float lon) {
  co_await engine::Seconds(DELAY_BEFORE_TURN);
  spins_ = false;
  cityLight_->SetLocalRotation(Quaternion::Euler({lat, -lon, 0}));
  cityLight_->SetActive(true);
  for (float size = 0;; size = std::min(size + engine::TheClock().FrameTime(), 1.0f)) {
    cityLightScaler_->SetLocalScale({size, size, size});
    TurnFurther(*latTransform_, {-lat, 0, 0});
    TurnFurther(*lonTransform_, {0, lon, 0});
    co_await engine::NextFrame();
  }
}

engine::Routine MenuEarth::ZoomIn() {
  co_await engine::Seconds(DELAY_BEFORE_ZOOM);
  for (;; co_await engine::NextFrame()) globeClicker_->UpdateZoom(ZOOM_IN_SPEED * engine::TheClock().FrameTime());
}

}  // namespace corvantis
