// On the map, for each caller who is being searched: a circle that holds them somewhere and shrinks.
#include "ui/ingame/incident/callercircles.h"

#include <algorithm>
#include <cmath>

#include "calls/callwindow.h"
#include "calls/conversation.h"
#include "city/location.h"
#include "core/geo/metricunits.h"
#include "duty/gamemanager.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"
#include "flow/cameramanager.h"
#include "incidents/live/incidentscene.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/map/mappin.h"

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
    const CallWindow& window = *GameManager::instance->callWindow;
    const auto calls = SearchedCalls();
    Repeat(*circleTemplate, calls, Place);
    const bool isSearched = std::ranges::count(calls, window.currentConv) > 0;
    if (isSearched && shown.lock() != window.currentConv) BringIntoView(CentreOf(*window.currentConv));
    if (isSearched) shown = window.currentConv;
  }

  static std::vector<std::shared_ptr<Conversation>> SearchedCalls() {
    auto calls = GameManager::instance->callWindow->unmappedCalls;
    std::erase_if(calls,
                  [](const auto& call) { return call->timeToSetLocation <= 0 || !call->incidentScene->location; });
    return calls;
  }

  static void BringIntoView(engine::Vector3 place) {
    GameCamera& camera = *CameraManager::instance->gameCamera;
    const engine::Vector2 middle(camera.Cam().Lens().WorldToScreen(place));
    if (!camera.IsInSight({middle.x, middle.y, 0, 0})) camera.Follow(place);
  }

  static float RadiusOf(const Conversation& call) {
    return MetricUnits::M(std::lerp(FIRST_RADIUS, LAST_RADIUS, call.GetSetLocationProgress()));
  }
  static engine::Vector3 CentreOf(const Conversation& call) {
    const engine::Vector3 caller = call.incidentScene->location->position;
    const float direction = (caller.x + caller.z) * 1000;  // any that stays the same
    return engine::Vector3{caller.x, 0, caller.z} +
           engine::Vector3{std::cos(direction), 0, std::sin(direction)} * (RadiusOf(call) * OFF_CENTRE);
  }

  static void Place(engine::SceneObject& circle, const std::shared_ptr<Conversation>& call) {
    MapPin& pin = *circle.Get<MapPin>();
    pin.place = CentreOf(*call);
    const float edge = pin.OnCanvas(pin.place + engine::Vector3{RadiusOf(*call), 0, 0}).x;
    const float diameter = 2 * std::abs(edge - pin.OnCanvas().x);
    engine::Rectangle::Of(circle)->SetSize({diameter, diameter});
  }

  engine::Ref<engine::SceneObject> circleTemplate;
  std::weak_ptr<Conversation> shown;
};
REGISTER_TYPE(CallerCircles);

std::vector<engine::Rect> MarksOfSearchedCallers() {
  constexpr float SIZE = 30;  // canvas pixels
  const engine::Camera& lens = engine::CameraView::Main()->Lens();
  const float size = SIZE * engine::Screen::Current().CanvasScale();
  std::vector<engine::Rect> marks;
  for (const auto& call : CallerCircles::SearchedCalls())
    marks.push_back(
        engine::Rect::Around(engine::Vector2(lens.WorldToScreen(CallerCircles::CentreOf(*call))), {size, size}));
  return marks;
}

}  // namespace corvantis
