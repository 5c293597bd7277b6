#include "scenarios/events/setpieces/bigfireevents.h"

#include <algorithm>

#include "calendar/weatherkind.h"
#include "calls/callwindow.h"
#include "city/cityarea.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "core/collections/queries.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/incidentlocation.h"
#include "level/weatherforecast.h"
#include "scenarios/actions/callactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/bearings.h"
#include "scenarios/events/eventplaces.h"
#include "scenarios/events/setpieces/bigparksfinder.h"
#include "simulation/fire/cityfire.h"

namespace corvantis {
namespace {

const BigFireEventConfig& FireSettings() { return Config::instance().devConfig.eventConfig->bigFireConfig; }

// The nearest road may lie anywhere, also in the fire: so each side is tried.
engine::Vector3 RoadBeside(engine::Vector3 fire, float distance) {
  std::vector<engine::Vector3> roads;
  for (const auto side : BigFireGrid::SIDES) {
    const engine::Vector3 way{static_cast<float>(side.x), 0, static_cast<float>(side.y)};
    roads.push_back(IncidentLocation::GetNearestPath(fire + way * distance));
  }
  return *AnyMinBy(roads, [=](engine::Vector3 road) { return std::abs(Distance(road, fire) - distance); });
}

}  // namespace

std::shared_ptr<Location> AreaFireEvent::FindLocation() {
  if (!CityFire::Current()) return nullptr;
  const BigFireGrid& grid = CityFire::Current()->Grid();
  if (const auto middle = cells_.empty() ? BigParksFinder::GetPositionForBigFire(grid) : std::nullopt)
    cells_ = BigParksFinder::CellsToLight(grid, *middle, range);
  if (cells_.empty()) return nullptr;
  const float distance = static_cast<float>(range + FireSettings().CELL_OFFSET) * grid.CellSize();
  return IncidentLocation::At(*game.cityArea, RoadBeside(grid.CenterOf(cells_.front()), distance));
}

void AreaFireEvent::TakeCells(const std::vector<EventParam>& parameters) {
  cells_ = EventPlaces::CellsOnMap(parameters);
  FindPositions();
}

void AreaFireEvent::InitParams(const std::vector<EventParam>& parameters) {
  TakeCells(parameters);
  StartEvent();
}

void AreaFireEvent::StartEvent() {
  if (!CheckPrerequisites()) return;
  // In the queue, so that a call that ends before the event's time has come lights nothing.
  Enqueue<WaitForSecondEventAction>(0).actionOnEnd = [this] {
    if (answerCalls)
      Announce();
    else
      SpawnFire();
  };
}

void AreaFireEvent::Announce() {
  AwaitWord();
  CallEvent::StartEvent();
}

void AreaFireEvent::AwaitWord() {
  engine::Subscriber* listener = &listener_.emplace();
  for (auto* word : {&game.story->BigFireAsked, &game.callWindow->CallEnded})
    word->Add(listener, [this] { SpawnFire(); });
}

// Beside the queue, which may be waiting for a further call.
void AreaFireEvent::SpawnFire() {
  if (std::exchange(fireSpawned_, true) || !GameManager::instance->IsOnDuty()) return;
  SpawnAreaFireEventAction lighting(cells_);
  engine::RunToEnd(lighting.Execute());
}

BigFireEvent::BigFireEvent(const std::vector<EventParam>& answers)
    : AreaFireEvent("event_bigfire",
                    {FireSettings().callId, FireSettings().useCallScheduling, FireSettings().delayBeforeCallStarts},
                    answers) {
  const std::string& size = Plan("size", {"size_small", "size_medium", "size_large"});
  range = FireSettings().baseBigFireSize * (size == "size_large" ? 3 : size == "size_medium" ? 2 : 1);
}

const char* BigFireEvent::SpreadSpeedBaseOnWeather(float precipitation, float windSpeed) {
  const float dousing = WeatherKind::Of(IncidentTagType::Rain).turnsFires;
  const float driving = WeatherKind::Of(IncidentTagType::Wind).turnsFires;
  if (precipitation > dousing || windSpeed < driving) return "spread_none";
  return precipitation == 0 ? "spread_quick" : "spread_slow";
}

void BigFireEvent::CallStarts() {
  const WeatherForecast& weather = game.weather ? *game.weather : WeatherForecast::DEFAULT_CONDITIONS;
  const engine::Vector2 centre = game.cityArea->MapCenterPoint();
  const int slot = game.currentWeatherTime;
  Plan("where", {"w_" + Bearings::CompassWord(location->position - engine::Vector3{centre.x, 0, centre.y})});
  Plan("spread", {SpreadSpeedBaseOnWeather(weather.precipitation.at(slot), weather.windSpeed.at(slot))});
}

CampaignBigFireEvent::CampaignBigFireEvent()
    : AreaFireEvent("campaign_bigfire", {.id = "c_sm_areafire", .delay = FireSettings().delayBeforeCallStarts}) {}

void CampaignBigFireEvent::InitParams(const std::vector<EventParam>& parameters) {
  const bool burns = !EventPlaces::CellsOnMap(parameters).empty();
  if (burns)
    TakeCells(parameters);
  else
    engine::LogWarning("No cells to start big fire! BigFire event will not happen!");
  const bool hasOtherCalls = answerCalls && std::ranges::count(parameters, "call", &EventParam::name) > 0;
  if (burns && !hasOtherCalls) return StartEvent();
  for (const EventParam& parameter : parameters)
    if (parameter.name == "call") EnqueueOtherCall(parameter.value);
}

void CampaignBigFireEvent::EnqueueOtherCall(const std::string& callId) {
  CallRequest& request = Enqueue<StartCallEventAction>(callId, false).request;
  request.onLoaded = [this](Conversation& conversation) {
    if (location && conversation.id == call.id) conversation.incidentScene->location = location;
    AwaitWord();
  };
}

}  // namespace corvantis
