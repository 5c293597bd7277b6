/*
 * Chooses districts and cause at construction, then lets StartEvent fill the queue in the order in
 * which things are to happen. The early incidents, the popularity changes and the fault all draw
 * on the same districts_, which the queue copies into the story's DisasterState once it runs.
 * Solving the fault or stopping the event leads to RestorePower, which ends the popularity changes
 * and lights the districts again. The fault's own clock is held while duty time is left, so the
 * end of the duty has to release it.
 */
#include "scenarios/events/disasters/blackoutevent.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "content/incidents/incidenttype.h"
#include "core/collections/random.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "scenarios/actions/changepopularitieseventaction.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/dutystory.h"
#include "scenarios/events/eventplaces.h"

namespace corvantis {
namespace {

constexpr int MOST_DARK_DISTRICTS = 3;              // the call has no line for more
constexpr float EMERGENCY_POWER_WITHOUT_CALL = 30;  // game seconds
constexpr float CAR_FROM_LINE = 0.4f;

const BlackoutEventConfig& BlackoutConfig() { return Config::instance().devConfig.eventConfig->blackoutEventConfig; }
DisasterState& PowerState() { return GameManager::instance->story->disasters; }

// Measured at the moment of asking, so filling the queue and running it give different results.
// With a duty of 600 of which 200 have passed it is 100; in the second half it is negative.
float TimeToHalfDuty() { return TimeController::DutyTime() / 2 - TimeController::TimeSinceDutyStart(); }

std::shared_ptr<Location> PlaceIn(District& district, PoiType kind) {
  const auto place = district.GetPoiOfType(kind);
  // A district without such a place answers with one marked unknown, and then the place may lie
  // outside the dark districts.
  return place->unknown ? EventPlaces::InCity(kind) : place;
}

// Its time has stood still, which would keep the duty from ending. Who has set out for it may finish.
void GiveUpUnlessHelped(Incident& fault) {
  const auto isHelped = [](const auto& scene) { return scene->playerReacted || !scene->unitsOnWay.empty(); };
  // One helped scene is enough to keep the whole fault. A fault without scenes counts as unhelped
  // and is solved here too.
  if (std::ranges::none_of(fault.scenes, isHelped)) return fault.AutoSolve(ForceFinishType::IGNORE_ALL);
  for (Scene* scene : fault.scenes) scene->stopDecreasingTimeToReact = false;
}

}  // namespace

BlackoutEvent::BlackoutEvent(std::vector<EventParam> answers)
    : CallEvent(
          "event_blackout",
          {.id = BlackoutConfig().callId, .useScheduling = BlackoutConfig().useCallScheduling, .waitForEnd = true},
          std::move(answers)),
      districts_(game.cityArea->districts) {
  // Shuffling and cutting a copy draws districts without duplicates and leaves the city's own
  // order alone. The min matters because resize would otherwise add null districts: a city of two
  // that is asked for three keeps two.
  Shuffle(districts_);
  districts_.resize(std::min<size_t>(districts_.size(), DistrictAmount()));
  Plan("thereason", {"thereason_powerplant", "thereason_search", "thereason_line", "thereason_car"});
}

// An answer from the module goes before the config, and one other than the first two means three.
// Without an answer the clamp bounds the draw, so a configured maximum of 5 still gives at most 3
// and a minimum of 0 at least 1.
int BlackoutEvent::DistrictAmount() const {
  const std::string where = ChooseFromAnswersOrPredefined("where", answers, {});
  if (!where.empty()) return where == "w_district1" ? 1 : where == "w_district2" ? 2 : MOST_DARK_DISTRICTS;
  const BlackoutEventConfig& config = BlackoutConfig();
  return std::clamp(engine::RandomRange(config.minDistrictAmountAffected, config.maxDistrictAmountAffected + 1), 1,
                    MOST_DARK_DISTRICTS);
}

std::string BlackoutEvent::GetDistrictName(size_t districtIndex) {
  const auto& districts = PowerState().lastBlackout;
  return districtIndex < districts.size() ? districts[districtIndex]->DistrictName()
                                          : engine::Format("Don't have district with id: {0}", districtIndex);
}

bool BlackoutEvent::CheckPrerequisites() {
  const BlackoutEventConfig& config = BlackoutConfig();
  // All three types must be available whatever cause was planned, although one cause uses two of
  // them at most.
  const auto isKnown = [this](const auto& id) { return game.incidentsGenerator->CanSpawnIncident(id); };
  return CallEvent::CheckPrerequisites() &&
         std::ranges::all_of(std::array{config.searchIncidentId, config.carIncidentId, config.incidentId}, isKnown);
}

std::shared_ptr<Location> BlackoutEvent::FindLocation() { return PlaceIn(*districts_.front(), PoiType::BUILDING); }

// Drawn anew at each use, so the early incidents and the fault can lie in different districts.
// Needs at least one district.
engine::Vector3 BlackoutEvent::DarkRoad() const { return PlaceIn(*RandomElement(districts_), PoiType::ROAD)->position; }

// The plan names the districts that there are, even where the module has asked for more.
void BlackoutEvent::StartEvent() {
  if (!CheckPrerequisites()) return;
  planedAnswered["where"] = engine::Format("w_district{0}", districts_.size());
  // Waiting zero seconds moves the change to the moment the queue runs; done directly, it would
  // darken the city while the queue is still being filled.
  Enqueue<WaitForSecondEventAction>(0).actionOnEnd = [this] {
    PowerState().darkDistricts = PowerState().lastBlackout = districts_;
  };
  SpawnIncidentAtStart();
  EnqueueCallOnEmergencyPower();
  // By the time this runs, the next statement has filled changes_. It measures again because the
  // duration set below is taken while filling, before the earlier actions have used up their time.
  if (!answerCalls)
    Enqueue<WaitForSecondEventAction>(0).actionOnEnd = [this] { changes_.front()->durationTime = TimeToHalfDuty(); };
  EnqueuePopularities(BlackoutConfig().tagsToIncreaseInFirstHalfOfDuty).durationTime = TimeToHalfDuty();
  EnqueueMainIncident();
  Enqueue<WaitUntilEventAction>(TimeController::IsInSecondHalf);
  EnqueuePopularities(BlackoutConfig().tagsToIncreaseInSecondHalfOfDuty);
}

void BlackoutEvent::SpawnIncidentAtStart() {
  const BlackoutEventConfig& config = BlackoutConfig();
  const IncidentSet types = IncidentsToSpawn();
  // The test for an empty set keeps RandomElement from being asked for a type that isn't there.
  for (int i = 0; types.Count() > 0 && i < config.amountOfIncidentToSpawnAtStart; ++i) {
    auto& spawn = Enqueue<SpawnSingleIncidentEventAction>(types.RandomElement()->id);
    spawn.position = DarkRoad();
    spawn.delayBeforeExecution =
        engine::RandomRange(config.minDelayBeforeFirstIncidentsShowUp, config.maxDelayBeforeFirstIncidentsShowUp);
  }
}

// Puts the call between two switches. An answered call holds the queue until it ends, so power
// returns right after it; without calls a fixed wait stands in for the conversation.
void BlackoutEvent::EnqueueCallOnEmergencyPower() {
  const auto switchAfter = [this](float seconds, bool on) {
    Enqueue<WaitForSecondEventAction>(seconds).actionOnEnd = [on] { PowerState().onEmergencyPower = on; };
  };
  switchAfter(BlackoutConfig().delayBeforeEventStarts, true);
  Enqueue<PlayCutsceneEventAction>("cutscene_blackout");
  // Must stay qualified: the plain name would run this class's StartEvent, which calls this
  // method.
  CallEvent::StartEvent();
  switchAfter(answerCalls ? 0 : EMERGENCY_POWER_WITHOUT_CALL, false);
}

ChangePopularitiesEventAction& BlackoutEvent::EnqueuePopularities(const std::vector<std::string>& tags) {
  auto& change = Enqueue<ChangePopularitiesEventAction>(tags, districts_);
  change.modifierAmount = BlackoutConfig().popularityModifierValue;
  // These are plain pointers to actions that the queue holds, so they are good only as long as the
  // queue keeps them.
  return *changes_.emplace_back(&change);
}

void BlackoutEvent::EnqueueMainIncident() {
  const BlackoutEventConfig& config = BlackoutConfig();
  const std::string& cause = Planned("thereason");
  const bool isSearch = cause == "thereason_search", hasCar = cause == "thereason_car";
  // The remaining cause, the power plant, puts no fault on the map, so then only the event's stop
  // restores power.
  if (!isSearch && !hasCar && cause != "thereason_line") return;
  auto& fault = Enqueue<SpawnSingleIncidentEventAction>(isSearch ? config.searchIncidentId : config.incidentId);
  fault.position = DarkRoad();
  fault.onSpawned = [this](Incident& spawned) { WatchMainIncident(spawned); };
  if (!hasCar) return;
  auto& car = Enqueue<SpawnSingleIncidentEventAction>(config.carIncidentId);
  car.incidentToSpawnAt.emplace(fault.incident);
  car.distanceFromIncidentToSpawn = CAR_FROM_LINE;
}

void BlackoutEvent::WatchMainIncident(Incident& incident) {
  // Applied to present scenes and to later ones. A scene that appears when no duty time is left is
  // not held, since the release below may already have happened.
  const auto hold = [](Scene& scene) { scene.stopDecreasingTimeToReact = TimeController::DutyTimeLeft() > 0; };
  for (Scene* scene : incident.scenes) hold(*scene);
  incident.OnSceneSpawnedAction.Add(&incident, hold);
  game.DutyTimeElapsed.Add(&incident, [&incident] { GiveUpUnlessHelped(incident); });
  // Tied to the event's own listener because the handler uses the event; the two above use nothing
  // of it.
  incident.OnSolve.Add(&listener_, [this](Incident&) { RestorePower(); });
}

// Can run twice, once for the solved fault and again at the stop. It leaves lastBlackout alone, so
// that GetDistrictName still finds the names.
void BlackoutEvent::RestorePower() {
  for (ChangePopularitiesEventAction* change : changes_) change->EndEventAction();
  PowerState().darkDistricts.clear();
}

void BlackoutEvent::OnStopScenario() {
  RestorePower();
  // The event may stop between the two switches, and then the second would not come.
  PowerState().onEmergencyPower = false;
}

}  // namespace corvantis
