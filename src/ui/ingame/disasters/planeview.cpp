// A plane in distress on the map. Its shadow closes in as it sinks.
#include <cmath>

#include "config/config.h"
#include "config/eventconfig.h"
#include "engine/scene/sceneobject.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "scenarios/dutystory.h"
#include "ui/toolkit/map/mappin.h"

namespace corvantis {

class PlaneView final : public engine::Component {
 public:
  static constexpr const char* typeName = "PlaneView";
  static void Describe(engine::Members<PlaneView>& m) {
    m.Base<Component>()("plane", &PlaneView::plane_)("planeShadow", &PlaneView::shadow_);
  }

 private:
  static constexpr engine::Vector2 SHADOW_FROM_AFAR{16, -22};

  void Update() override {
    if (!GameManager::instance) return;
    const DisasterState& state = GameManager::instance->story->disasters;
    const bool isFlying = state.plane && !state.plane->HasEnded();
    for (MapPin* pin : {plane_, shadow_}) pin->Object().SetActive(isFlying);
    if (isFlying) Place(state.plane->Position(), state.landingSite);
  }

  void Place(engine::Vector3 position, engine::Vector3 site) {
    const engine::Vector3 flown = position - std::exchange(last_, position);
    const float degrees = std::atan2(-flown.x, flown.z) * engine::RADIANS_TO_DEGREES;
    for (MapPin* pin : {plane_, shadow_}) {
      pin->place = position;
      if (flown != engine::Vector3()) pin->Object().SetLocalRotation(engine::Quaternion::Euler({0, 0, degrees}));
    }
    const float wholeWay =
        Config::instance().devConfig.eventConfig->planeCrashEventConfig.planeDistanceFromCrashAtStart;
    shadow_->offset = SHADOW_FROM_AFAR * engine::Clamp01(Distance(site, position) / wholeWay);
  }

  engine::Ref<MapPin> plane_, shadow_;
  engine::Vector3 last_;
};
REGISTER_TYPE(PlaneView);

}  // namespace corvantis
