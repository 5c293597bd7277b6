/*
 * Queues a concert, its sound, a stream of incidents around it and the event's end, the sound and
 * the end both lasting until the concert is gone. At each attempt of the stream CheckSquads counts
 * the squads on site and sets the chance for it. Starting without a module takes the same path
 * with no cells.
 */
#include "scenarios/events/disasters/concertevent.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "scenarios/actions/effectactions.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/events/eventplaces.h"
#include "staff/squad.h"

namespace corvantis {
namespace {

const ConcertEventConfig& ConcertConfig() { return Config::instance().devConfig.eventConfig->concertEventConfig; }

}  // namespace

bool ConcertEvent::CheckPrerequisites() {
  return game.incidentsGenerator->CanSpawnIncident(ConcertConfig().concertIncidentId);
}

void ConcertEvent::InitParams(const std::vector<EventParam>& cells) {
  // This only reports. The concert is still queued, with its position left to the spawning action.
  if (EventPlaces::AreAllOffTheMap(cells))
    engine::LogError("error when trying to set Concert location: no cell lies on the map");
  auto& concert = Enqueue<SpawnSingleIncidentEventAction>(ConcertConfig().concertIncidentId);
  if (const auto given = EventPlaces::AtFirstCell(cells)) concert.position = given->position;
  concert.solveWhenDutyTimeElapsed = true;
  concert.onSpawned = [this](Incident& spawned) {
    concert_ = &spawned;
    // Set only once the concert is really there, so an event stopped earlier ends without the
    // closing sound.
    isPlaying_ = true;
  };
  // This also holds before the concert has spawned, so whatever uses it has to stand behind the
  // spawn in the queue.
  const auto untilItIsOver = ActionDelay::Until([this] { return !concert_; });
  Enqueue<PlaySoundEventAction>(ConcertConfig().concertSoundId).whenToStopPlayingSound = untilItIsOver;
  EnqueueTrouble(concert.incident);
  Enqueue<StopScenarioEventAction>(*this).delayBeforeExecution = untilItIsOver;
}

void ConcertEvent::EnqueueTrouble(const IncidentSlot& concert) {
  const ConcertEventConfig& config = ConcertConfig();
  auto& trouble = Enqueue<KeepSpawningIncidentsEventAction>(IncidentsToSpawn(), concert);
  trouble.delayBetweenIncidents = config.delayBetweenIncidents;
  trouble.maxDistanceToSpawnIncident = config.maxDistanceToSpawnIncident;
  trouble.opinionAmountForStoppedIncident = config.opinionForStoppedIncident;
  trouble.OnTryToSpawnIncident.Add(&listener_, [this](auto& action) { CheckSquads(action); });
}

// Each service lowers the chance up to its own cap, and together they lower it by 0.8 at most, so
// the result stays between 0.2 and 1. With an influence of 0.1 each, three police squads and one
// medical give 1 - (0.3 + 0.1) = 0.6, while ten police squads alone stop at 0.45 and give 0.55.
float ConcertEvent::ChanceToSpawn(int police, int medical, int fire) {
  const ConcertEventConfig& config = ConcertConfig();
  const auto weight = [](int squads, float influence, float most) {
    return std::clamp(static_cast<float>(squads) * influence, 0.0f, most);
  };
  constexpr float MOST_OF_POLICE = 0.45f, MOST_OF_MEDICAL = 0.33f, MOST_OF_FIRE = 0.22f, MOST_OF_ALL = 0.8f;
  return 1 - std::min(weight(police, config.policeUnitInfluence, MOST_OF_POLICE) +
                          weight(medical, config.medicalUnitsInfluence, MOST_OF_MEDICAL) +
                          weight(fire, config.fireUnitsInfluence, MOST_OF_FIRE),
                      MOST_OF_ALL);
}

void ConcertEvent::CheckSquads(KeepSpawningIncidentsEventAction& trouble) {
  // The flag is touched only in the second half, so the sound plays once, at the first attempt
  // after half time.
  if (TimeController::IsInSecondHalf() && !std::exchange(halfTimeSoundPlayed_, true))
    PlaySoundEventAction::PlayAsOneShoot("concert_half");
  // Relies on attempts being made only while the concert and its first scene exist.
  const auto count = [&parked = concert_->FirstScene()->onsite->squads](ObjectType service) {
    return static_cast<int>(std::ranges::count(parked, service, [](const auto* one) { return one->squad->Type(); }));
  };
  trouble.chanceToSpawn = ChanceToSpawn(count(ObjectType::POLICE), count(ObjectType::MEDICAL), count(ObjectType::FIRE));
}

void ConcertEvent::OnStopScenario() {
  if (std::exchange(isPlaying_, false)) PlaySoundEventAction::PlayAsOneShoot("concert_over");
}

}  // namespace corvantis
