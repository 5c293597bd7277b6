// On the map, for each caller who is being searched: a circle that holds them somewhere and shrinks.
#include <cmath>

#include "calls/callwindow.h"
#include "calls/conversation.h"
#include "city/location.h"
#include "core/geo/metricunits.h"
#include "duty/gamemanager.h"
#include "engine/ui/rectangle.h"
#include "incidents/live/incidentscene.h"
#include "ui/ingame/map/mappin.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

struct CallerCircles final : engine::Component {
  static constexpr const char* typeName = "CallerCircles";
  static void Describe(engine::Members<CallerCircles>& m) {
    m.Base<Component>()("circleTemplate", &CallerCircles::circleTemplate);
  }

  static constexpr float FIRST_RADIUS = 900, LAST_RADIUS = 150;  // metres
  static constexpr float OFF_CENTRE = 0.6f;                      // of the radius

  void Update() override {
    if (!GameManager::instance) return;
    auto calls = GameManager::instance->callWindow->unmappedCalls;
    std::erase_if(calls,
                  [](const auto& call) { return call->timeToSetLocation <= 0 || !call->incidentScene->location; });
    Repeat(*circleTemplate, calls, Place);
  }

  static void Place(engine::SceneObject& circle, const std::shared_ptr<Conversation>& call) {
    const engine::Vector3 caller = call->incidentScene->location->position;
    const float radius = MetricUnits::M(std::lerp(FIRST_RADIUS, LAST_RADIUS, call->GetSetLocationProgress()));
    const float direction = (caller.x + caller.z) * 1000;  // any that stays the same
    MapPin& pin = *circle.Get<MapPin>();
    pin.place = {caller.x, 0, caller.z};
    const float edge = pin.OnCanvas({caller.x + radius, 0, caller.z}).x;
    const float diameter = 2 * std::abs(edge - pin.OnCanvas().x);
    pin.place += engine::Vector3{std::cos(direction), 0, std::sin(direction)} * (radius * OFF_CENTRE);
    engine::Rectangle::Of(circle)->SetSize({diameter, diameter});
  }

  engine::Ref<engine::SceneObject> circleTemplate;
};
REGISTER_TYPE(CallerCircles);

}  // namespace corvantis
