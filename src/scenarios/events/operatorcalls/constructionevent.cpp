/*
 * Plans a call about an accident on a building site and shapes the scene to it. The answer
 * "whatsgoing" selects a row that says which works are activated, which background is hidden, how
 * many may be hurt and whether the road is blocked. PrepareScene sets up the scene's elements, and
 * SceneAppeared adds what needs the scene on the map. Two accidents go on developing: a burst pipe
 * adds water until it is mended, and a power cut keeps spawning incidents.
 */
#include "scenarios/events/operatorcalls/constructionevent.h"

#include "config/config.h"
#include "config/eventconfig.h"
#include "core/collections/random.h"
#include "core/update/waitbygameplaytime.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/actions/waitactions.h"
#include "scenarios/events/answerrows.h"
#include "scenarios/events/operatorcalls/scenesetup.h"

namespace corvantis {
namespace {

struct SiteAccident {
  std::string_view answer;
  std::vector<std::string> injured = {"injured_1"};  // the answers that fit
  std::vector<std::string> works;                    // parts of their ids
  std::vector<std::string> hidden;
  bool blocksRoad = false;
};
const SiteAccident SITE_ACCIDENTS[] = {
    {"fire", {"injured_2", "injured_3"}, {"fireTall_"}, {"Pipe", "Water", "Road", "Electric", "ElectricBox"}},
    {"scaffold_collapse",
     {"injured_1", "injured_2"},
     {"scaffoldWork_"},
     {"Pipe", "Water", "Electric", "ElectricBox"},
     true},
    {"const_collapse",
     {"injured_1", "injured_2", "injured_3"},
     {"constrCollapse_"},
     {"Pipe", "Water", "Electric", "ElectricBox", "Road"}},
    {"workers_gas", {"injured_1"}, {"s_gas"}, {"Building", "Road", "Electric", "ElectricBox"}},
    {"workers_water", {"injured_1"}, {"s_pipe", "s_water"}, {"Building", "Road", "Electric", "ElectricBox"}, true},
    {"workers_electricity", {"injured_1"}, {"s_electricity"}, {"Building", "Road", "Pipe", "Water"}},
};

constexpr CountAnswer INJURED_WORKERS[] = {{"injured_1", 2, 3}, {"injured_2", 5, 7}, {"injured_3", 10, 14}};

const ConstructionEventConfig& SiteSettings() {
  return Config::instance().devConfig.eventConfig->constructionEventConfig;
}

engine::Routine IncreaseWaterLevel(const IncidentScene* scene) {
  IncidentWork* water = SceneSetup::FindWork(*scene, "s_water");
  const IncidentWork* pipe = SceneSetup::FindWork(*scene, "s_pipe");
  // Checked again after each wait, so the water stops rising once the pipe is done, the scene has
  // ended or the duty is over. If either work is not found the routine ends at once.
  while (water && pipe && !pipe->done && !scene->HasEnded() && GameManager::instance->IsOnDuty()) {
    // The first rise comes without a wait: from 100, with 5 a step, the third round leaves 115 if
    // nobody works on it.
    water->workAmount += SiteSettings().amountOfWaterIncrease;
    co_await WaitByGameplayTime(SiteSettings().timeBetweenEachWaterIncrease);
  }
}

}  // namespace

// Under the blackout's id, whose incidents it borrows.
ConstructionEvent::ConstructionEvent(std::vector<EventParam> given)
    : CallEvent("event_blackout",
                {SiteSettings().callId, SiteSettings().useCallScheduling, SiteSettings().delayBeforeStart},
                std::move(given)) {
  // The accident is planned first, as its row limits the answers for "injured": "fire" allows
  // "injured_2" or "injured_3", so 5 to 14 people.
  Plan("injured", RowOrNone(SITE_ACCIDENTS, Plan("whatsgoing", AnswersOf(SITE_ACCIDENTS))).injured);
}

void ConstructionEvent::StartEvent() {
  CallEvent::StartEvent();
  // After the base has started the call, so that the power cut's actions are queued behind those
  // of the call.
  if (Planned("whatsgoing") == "workers_electricity") EnqueuePowerCut();
}

void ConstructionEvent::EnqueuePowerCut() {
  // The spawning is tied to the call's incident, so the queue first waits until there is one.
  Enqueue<WaitForResponseObjectEventAction<engine::Ref<Incident>>>(callIncident);
  // Enqueue returns the queued action, which lets the delay be set on it directly.
  Enqueue<KeepSpawningIncidentsEventAction>(IncidentsToSpawn("_1"), callIncident).delayBetweenIncidents =
      SiteSettings().delayBetweenElectricityIncidents;
}

void ConstructionEvent::PrepareScene(IncidentScene& scene) {
  const SiteAccident accident = RowOrNone(SITE_ACCIDENTS, Planned("whatsgoing"));
  for (const std::string& work : accident.works) SceneSetup::ActivateWorksContaining(scene, work);
  // The gas leak is the only accident that starts this timer.
  if (accident.answer == "workers_gas") SceneSetup::ActivateTimer(scene, "s_explosion");
  SceneSetup::HideBackgroundElements(scene, accident.hidden);
  const int injured = RowOrNone(INJURED_WORKERS, Planned("injured")).Draw();
  for (const auto& worker : SceneSetup::ActivateFirst<IncidentInjured>(scene, injured))
    worker->needsHospital = RandomIndex(2) == 0;
}

void ConstructionEvent::SceneAppeared(Scene& scene) {
  // The row is looked up anew, because PrepareScene keeps nothing but the planned answer.
  const SiteAccident accident = RowOrNone(SITE_ACCIDENTS, Planned("whatsgoing"));
  if (accident.blocksRoad) SceneSetup::BlockRoad(scene, SiteSettings().trafficSize);
  if (accident.answer == "workers_water") scene.StartRoutine(IncreaseWaterLevel(scene.incidentScene.get()));
}

}  // namespace corvantis
