#include "ui/room/props/cityshowanimation.h"

#include <algorithm>

#include "engine/base/value.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/motion.h"
#include "ui/room/props/decorationchance.h"

namespace corvantis {
namespace {

constexpr double REVEAL_INTERVAL = 0.1;

engine::Routine Rise(engine::Ref<engine::SceneObject> building) {
  building->SetActive(true);
  return engine::Animate("sweep", [building](float height) { building->SetLocalScale({1, height, 1}); });
}

}  // namespace

void CityShowAnimation::Describe(engine::Members<CityShowAnimation>& m) {
  using C = CityShowAnimation;
  m.Base<RevealShaderController>()("buildingRoot", &C::buildingRoot_)("activateOnStart", &C::activateOnStart_);
  m("startIt", &C::startIt)("resampleFactor", &C::resampleFactor).Function("StartAnimation", &C::StartAnimation);
}
REGISTER_TYPE(CityShowAnimation);

void CityShowAnimation::Started() {
  if (activateOnStart_) StartAnimation();
}

void CityShowAnimation::StartAnimation() {
  Buildings buildings;
  for (const auto& building : buildingRoot_->Children()) {
    building->SetActive(false);
    if (DecorationChance().Value() <= resampleFactor) buildings.emplace_back(building.get());
  }
  std::ranges::sort(buildings, {}, [this](const auto& building) { return DistanceTo(*building); });
  StopRoutines();
  StartRoutine(Reveal(std::move(buildings)));
}

float CityShowAnimation::DistanceTo(const engine::SceneObject& building) const {
  return engine::Distance(building.Position(), Object().Position());
}

engine::Routine CityShowAnimation::Reveal(Buildings buildings) {
  while (!startIt) co_await engine::NextFrame();
  for (auto next = buildings.begin(); next != buildings.end();) {
    co_await engine::Seconds(REVEAL_INTERVAL);
    for (; next != buildings.end() && DistanceTo(**next) < radius; ++next) StartRoutine(Rise(*next));
  }
}

}  // namespace corvantis
