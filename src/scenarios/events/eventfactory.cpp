/*
 * Turns the id of a story entry into a running scenario event. One constant table pairs each id
 * with a function that builds its class, and the lookup, the list of ids and both entry points
 * rest on it. CanStartScenarioEvent builds an event just to question it and then drops it.
 * StartScenarioEvent builds one, settles its parameters, checks them, lets it queue its actions
 * and runs it. No event is kept here: the caller gets the shared pointer.
 */
#include "scenarios/events/eventfactory.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/text/format.h"
#include "level/duty.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/events/disasters/blackoutevent.h"
#include "scenarios/events/disasters/concertevent.h"
#include "scenarios/events/disasters/nuclearwasteevent.h"
#include "scenarios/events/disasters/planecrashevent.h"
#include "scenarios/events/disasters/tornadoevent.h"
#include "scenarios/events/dutyevents.h"
#include "scenarios/events/operatorcalls/backupevent.h"
#include "scenarios/events/operatorcalls/busevent.h"
#include "scenarios/events/operatorcalls/constructionevent.h"
#include "scenarios/events/operatorcalls/evacuationevent.h"
#include "scenarios/events/operatorcalls/gunfightevent.h"
#include "scenarios/events/operatorcalls/spillevent.h"
#include "scenarios/events/operatorcalls/trafficevent.h"
#include "scenarios/events/operatorcalls/traincrashevent.h"
#include "scenarios/events/setpieces/bigfireevents.h"
#include "scenarios/events/setpieces/finalchaseevent.h"
#include "scenarios/events/setpieces/protestevent.h"
#include "scenarios/events/setpieces/vipevent.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

using Answers = std::vector<EventParam>;

// An event that plans its call by the answers takes them in its constructor.
template <class Event>
std::shared_ptr<ScenarioEvent> MakeEvent(const Answers& answers) {
  // Decided while compiling. A class without a constructor for the answers is built by its default
  // one, and the answers are dropped at this point without a message.
  if constexpr (std::is_constructible_v<Event, Answers>)
    return std::make_shared<Event>(answers);
  else
    return std::make_shared<Event>();
}

struct EventKind {
  std::string_view id;
  std::shared_ptr<ScenarioEvent> (*make)(const Answers&);
};

// An id must match exactly, and the search stops at the first row that does, so a second row with
// the same id would never be reached. These ids are separate from those the classes hand to their
// base: "event_construction" builds an event that calls itself "event_blackout".
constexpr EventKind EVENT_KINDS[] = {
    {"event_earthquake", MakeEvent<EarthquakeEvent>},
    {"event_evacuation", MakeEvent<EvacuationEvent>},
    {"event_gunfight", MakeEvent<GunfightEvent>},
    {"event_backup", MakeEvent<BackupEvent>},
    {"event_construction", MakeEvent<ConstructionEvent>},
    {"event_spill", MakeEvent<SpillEvent>},
    {"event_traffic", MakeEvent<TrafficEvent>},
    {"event_bus", MakeEvent<BusEvent>},
    {"event_train_crash", MakeEvent<TrainCrashEvent>},
    {"event_blackout", MakeEvent<BlackoutEvent>},
    {"event_powercut", MakeEvent<PowerCutEvent>},
    {"event_tornado", MakeEvent<TornadoEvent>},
    {"event_planecrash", MakeEvent<PlaneCrashEvent>},
    {"event_concert", MakeEvent<ConcertEvent>},
    {"event_nuclearwaste", MakeEvent<NuclearwasteEvent>},
    {"event_bigfire", MakeEvent<BigFireEvent>},
    {"campaign_bigfire", MakeEvent<CampaignBigFireEvent>},
    {"event_vip", MakeEvent<VipEvent>},
    {"event_pre_vip", MakeEvent<PreVipEvent>},
    {"event_protest", MakeEvent<ProtestEvent>},
    {"event_final_chase", MakeEvent<FinalChaseEvent>},
    {"campaign_story1", MakeEvent<Story1Event>},
    {"event_popularity_change", MakeEvent<ChangePopularityEvent>},
    {"event_spawn_incident_on_start", MakeEvent<SpawnIncidentsOnEventStart>},
    {"event_tutorial_call", MakeEvent<TutorialCallEvent>},
    {"event_any_calls_generator", MakeEvent<AnyCallGenerator>},
};

}  // namespace

std::shared_ptr<ScenarioEvent> NewScenario(std::string_view id, const Answers& answers) {
  if (const auto kind = std::ranges::find(EVENT_KINDS, id, &EventKind::id); kind != std::end(EVENT_KINDS))
    return kind->make(answers);
  engine::LogError(engine::Format("No event with id: {0}", id));
  return nullptr;
}

std::vector<std::string> ScenarioEventIds() {
  std::vector<std::string> ids;
  for (const EventKind& kind : EVENT_KINDS) ids.emplace_back(kind.id);
  // Left out of the list alone; NewScenario still makes it by its id.
  std::erase(ids, "event_any_calls_generator");
  return ids;
}

bool CanStartScenarioEvent(const DutyObjectSpecification& entry) {
  const EventParams parameters = entry.parameters.value_or(EventParams());
  const auto event = NewScenario(entry.id, parameters.answers);
  // For an entry with parameters a known id is enough here. StartScenarioEvent may still refuse
  // it, when CheckParams finds that they don't fit the city.
  return event && (!parameters.data.empty() || event->CheckPrerequisites());
}

std::shared_ptr<ScenarioEvent> StartScenarioEvent(const DutyObjectSpecification& entry) {
  EventParams parameters = entry.parameters.value_or(EventParams());
  const auto event = NewScenario(entry.id, parameters.answers);
  if (!event) return nullptr;
  // Taken before the testing parameters are filled in, so that CheckParams below judges those of
  // the entry and not the testing ones.
  const bool isPlaced = !parameters.data.empty();
  if (!isPlaced) parameters.data = event->TestingParams();
  // Only an event that has no parameters by now searches for its places, and it does so before its
  // prerequisites are checked.
  if (parameters.data.empty()) event->FindPositions();
  if (parameters.data.empty() && !event->CheckPrerequisites()) {
    engine::LogError("Event with id: " + entry.id +
                     ", will not start, because CheckPrerequisites condition was not met");
    return nullptr;
  }
  if (isPlaced && !event->CheckParams(parameters.data)) {
    engine::LogWarning("Event with id: " + entry.id + ", will not start, because its parameters don't fit this city");
    return nullptr;
  }
  // Queued before StartEvent or InitParams can add actions, so the wait stands at the head of the
  // queue.
  if (entry.timeToStart > 0) event->Enqueue<WaitForSecondEventAction>(entry.timeToStart);
  // Has to precede the start, which may build on the planned answers: BusEvent::StartEvent reads
  // "what" to find the fitting "injured".
  event->OverrideAnswers(parameters.answers);
  // One or the other is called, not both. An InitParams that needs what StartEvent does has to see
  // to it itself.
  if (parameters.data.empty())
    event->StartEvent();
  else
    event->InitParams(parameters.data);
  engine::Log(engine::Format("Scenario event {0} started on duty {1}", entry.id, LevelDataHelper::DutyNumber()));
  Analytics::LogEvent(
      {"Events", "started-" + LevelDataHelper::GameModeString(), entry.id, LevelDataHelper::DutyNumber()});
  event->RunScenarioEvent();
  return event;
}

}  // namespace corvantis
