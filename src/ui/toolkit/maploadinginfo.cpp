// Turns its object, an icon, for as long as something loads: <Icon add="MapLoadingInfo" icon="autorenew"/>
#include "engine/base/clock.h"
#include "engine/base/type.h"
#include "engine/scene/component.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {
namespace {

struct MapLoadingInfo final : engine::Component {
  static constexpr const char* typeName = "MapLoadingInfo";
  static void Describe(engine::Members<MapLoadingInfo>& m) { m.Base<Component>(); }

  void Update() override {
    constexpr float DEGREES_A_SECOND = -200;
    const float step = DEGREES_A_SECOND * engine::TheClock().FrameTime();
    Object().SetLocalRotation(Object().LocalRotation() * engine::Quaternion::Euler({0, 0, step}));
  }
};

}  // namespace

REGISTER_TYPE(MapLoadingInfo);

}  // namespace corvantis
