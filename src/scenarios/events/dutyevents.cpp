/*
 * Fills event queues from a duty's specification, the config or a module's parameters. Delays
 * follow one another along a queue, so entries are spread over the duty by giving each the same
 * step. Figures that grow with the city's career points pass through IncidentCount before they
 * decide how much is spawned.
 */
#include "scenarios/events/dutyevents.h"

#include <algorithm>
#include <cmath>

#include "calendar/timecontroller.h"
#include "city/cityarea.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "config/storyconfig.h"
#include "content/calls/allcallsonce.h"
#include "content/incidents/incidenttype.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "level/duty.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "scenarios/actions/callactions.h"
#include "scenarios/actions/changepopularitieseventaction.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"

namespace corvantis {
namespace {

// Content names these figures, so they are bounded before a queue is filled by them.
constexpr int MOST_CALLS_OF_A_DUTY = 100;
constexpr float MOST_INCIDENTS_AT_ONCE = 500;

int CityPoints() { return GameManager::instance->cityArea->CareerPoints(); }

int IncidentCount(float wanted) {
  return static_cast<int>(std::lrint(std::clamp(wanted, 0.0f, MOST_INCIDENTS_AT_ONCE)));
}

void RaisePopularities(ScenarioEvent& event, std::vector<std::string> tags) {
  event.Enqueue<ChangePopularitiesEventAction>(std::move(tags), GameManager::instance->cityArea->districts)
      .durationTime = TimeController::DutyTime();
}

}  // namespace

ConstructedDutyEventCalls::ConstructedDutyEventCalls(const std::vector<DutyObjectSpecification>& calls) {
  for (const DutyObjectSpecification& call : calls) {
    auto& action = Enqueue<StartCallEventAction>(call.id);
    action.delayBeforeExecution = call.timeToStart;
    // A call without a time of its own is left to the scheduling; one with a time starts after
    // that delay.
    action.useScheduling = call.timeToStart <= 0;
  }
}

ConstructedDutyEventIncidents::ConstructedDutyEventIncidents(const std::vector<DutyObjectSpecification>& incidents) {
  // One share more than there are incidents leaves a gap at the end: three in a duty of 400 come
  // at 100, 200 and 300. An incident with its own time uses that as its delay and so shifts those
  // behind it.
  const float step = TimeController::DutyTime() / static_cast<float>(incidents.size() + 1);
  for (const DutyObjectSpecification& incident : incidents)
    Enqueue<SpawnSingleIncidentEventAction>(incident.id).delayBeforeExecution =
        incident.timeToStart > 0 ? incident.timeToStart : step;
}

void AnyCallGenerator::StartEvent() {
  const LevelData& level = LevelDataHelper::Level();
  // Counts on from the calls the level already has: with 3 of them and a limit of 5, two are
  // added. The upper bound therefore applies to the total.
  for (int calls = level.GetCallCount(); calls < std::min(level.anyCallLimit, MOST_CALLS_OF_A_DUTY); ++calls)
    Enqueue<StartCallEventAction>("any");
}

void TutorialCallEvent::StartEvent() {
  const std::string id = RandomElementOrDefault(Config::instance().devConfig.tutorialConfig->tutorialCallIds);
  LevelDataHelper::Level().GetCallGenerator().Reserve(id);
  Enqueue<StartCallEventAction>(id, false);
}

void ChangePopularityEvent::InitParams(const std::vector<EventParam>& tags) {
  std::vector<std::string> names;
  // Only the values are used as tags; the parameters' names play no part.
  std::ranges::transform(tags, std::back_inserter(names), &EventParam::value);
  RaisePopularities(*this, std::move(names));
}

bool EarthquakeEvent::CheckPrerequisites() {
  const IncidentSet types = IncidentsToSpawn();
  // A single type that can't spawn rules out the whole earthquake, while an empty set passes.
  return std::ranges::all_of(types.Elements(),
                             [this](const auto& type) { return game.incidentsGenerator->CanSpawnIncident(type->id); });
}

void EarthquakeEvent::StartEvent() {
  const EarthquakeEventConfig& config = Config::instance().devConfig.eventConfig->earthquakeEventConfig;
  // Taken when the event starts, not when the quake comes: 0.05 incidents per point and 200 points
  // make 10.
  const int incidents = IncidentCount(config.incidentsPerCP * static_cast<float>(CityPoints()));
  // Only the sound carries the random delay; the shake and the incidents wait behind it and so
  // come with it.
  Enqueue<PlaySoundEventAction>(config.earthquakeSoundId).delayBeforeExecution =
      engine::RandomRange(config.minTimeToStartEvent, config.maxTimeToStartEvent);
  Enqueue<ScreenShakeEventAction>(config.shakeConfig);
  Enqueue<SpawnIncidentClusterEventAction>(IncidentsToSpawn(), incidents);
  RaisePopularities(*this, config.tagsToIncrease);
}

void SpawnIncidentsOnEventStart::InitParams(const std::vector<EventParam>& parameters) {
  // Needs at least one parameter. The first holds the tag as its value and the points per incident
  // as x; the others are optional and found by name.
  const EventParam& first = parameters.front();
  const auto figure = [&](std::string_view name, float otherwise) {
    const auto found = std::ranges::find(parameters, name, &EventParam::name);
    return found == parameters.end() ? otherwise : found->x;
  };
  const float least = figure("least", 0), most = figure("most", MOST_INCIDENTS_AT_ONCE);
  // A zero here gives no usable share but does no harm, since floating-point division doesn't trap
  // and the next line uses the share only for a positive x.
  const float share = static_cast<float>(CityPoints()) / first.x;
  // The upper bound is applied last and wins if the two cross, a case std::clamp doesn't allow.
  // 300 points at 50 each make 6; a least of 8 raises that to 8, and a most of 7 then brings it
  // down to 7.
  if (const int count = first.x > 0 ? IncidentCount(std::min(std::max(share, least), most)) : 0) {
    auto& burst = Enqueue<SpawnIncidentClusterEventAction>(IncidentsTagged(first.value), count);
    burst.delayBetweenIncidents = figure("apart", 0);
    burst.district = district_;
  } else {
    engine::LogWarning(engine::Format(
        "SpawnIncidentsOnEventStart will not spawn incident, because CareerPoints is {0} and cpIncidentCost is {1}",
        CityPoints(), first.x));
  }
}

// With x at 1 this means one incident for each career point, up to the common limit.
void SpawnIncidentsOnEventStart::StartEvent() { InitParams({{.name = {}, .value = "event_earthquake", .x = 1}}); }

void PowerCutEvent::InitParams(const std::vector<EventParam>& parameters) {
  const auto& districts = game.cityArea->districts;
  // The duty's number picks the district, so the same duty gets the same one: number 7 among three
  // districts takes index 1. The city must have a district.
  district_ = districts[LevelDataHelper::DutyNumber() % districts.size()];
  Enqueue<WaitForSecondEventAction>(0).actionOnEnd = [this] { game.story->disasters.darkDistricts = {district_}; };
  // Comes after district_ is set, because the base reads it while it queues the burst.
  SpawnIncidentsOnEventStart::InitParams(parameters);
}

void PowerCutEvent::OnStopScenario() { game.story->disasters.darkDistricts.clear(); }

void Story1Event::InitParams(const std::vector<EventParam>& parameters) {
  const auto count = [&](std::string_view name) { return std::ranges::count(parameters, name, &EventParam::name); };
  // The 2 stands for the story call and a gap at the end. With two calls before, one after and a
  // duty of 500, the step is 100: calls at 100 and 200, the story at 300, its second call at 305
  // and the last at 405.
  const float step = TimeController::DutyTime() / static_cast<float>(count("call_pre") + count("call_post") + 2);
  EnqueueCalls(parameters, "call_pre", step);
  Enqueue<StartCallEventAction>("c_sm_story1").delayBeforeExecution = step;
  auto& second = Enqueue<StartCallEventAction>("c_sm_story1b");
  second.delayBeforeExecution = 5;
  second.useScheduling = false;
  EnqueueCalls(parameters, "call_post", step);
}

// Keeps the order in which the module lists the calls, and passes over parameters of other names.
void Story1Event::EnqueueCalls(const std::vector<EventParam>& parameters, std::string_view name, float step) {
  for (const EventParam& parameter : parameters)
    if (parameter.name == name) Enqueue<StartCallEventAction>(parameter.value, false).delayBeforeExecution = step;
}

}  // namespace corvantis
