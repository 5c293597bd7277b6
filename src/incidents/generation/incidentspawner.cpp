/*
 * Brings incidents onto the map, at random through a duty or on request, and later adds single
 * scenes to them. Every request ends in SpawnIncident with a built instance: it finds places for
 * the scenes that may appear now, adds the incident and then shows those scenes one by one.
 * ShowScene is the one way for a scene to appear, so the limits on scenes are checked there. The
 * random incidents run in a routine of the game, which asks `pace` each frame whether another may
 * come.
 */
#include "incidents/generation/incidentspawner.h"

#include "calendar/timecontroller.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/incidenttypes.h"
#include "core/update/waitbygameplaytime.h"
#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/scene/world.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"
#include "incidents/live/elements/timers.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/sceneplacement.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/duty.h"
#include "level/stats/statistics.h"
#include "onsite/onsitescene.h"

namespace corvantis {
namespace {

constexpr float DEFAULT_TIME_TO_REACT = 600;
constexpr size_t MOST_OPEN_SCENES = 200;  // of a city; rushes bring 40

float TimeToReactOf(const IncidentScene& scene) {
  const bool isLegacy = scene.id.find("legacy911_") != scene.id.npos;
  // Legacy scenes take the time of their incident type and convert it; the others bring their own.
  // A zero from either means the default.
  const float time = isLegacy ? scene.type->timeToReact * TimeController::GTS_TO_REAL_TIME : scene.timeToReact;
  return time != 0 ? time : DEFAULT_TIME_TO_REACT;
}

// What is beyond isn't spawned. The log names the incident once, not each of its scenes.
bool HasRoomFor(const Incident& parent) {
  // A weak pointer, so that remembering the incident for the log doesn't keep it alive.
  static std::weak_ptr<const IncidentInstance> named;
  const auto& instance = parent.incidentInstance;
  // Scenes that have ended but are still in the list count too.
  if (GameManager::instance->sceneList.size() < MOST_OPEN_SCENES) return true;
  if (named.lock() != instance) engine::LogError(instance->type->id + " brings too many scenes");
  named = instance;
  return false;
}

bool IsTooLateForIncidents() {
  return TimeController::DutyTimeLeft() <=
         Config::instance().devConfig.incidents->dutyTimeStopGeneratingIncidentsOffset;
}

}  // namespace

IncidentSpawner::IncidentSpawner(GameManager& game, engine::SceneObject& incidentsHolder)
    : pace(*game.levelData), game_(game), incidentsHolder_(incidentsHolder) {}

void IncidentSpawner::StartGenerating() {
  // Two routines side by side would double the incidents. A running one is stopped even if the
  // config then allows no new one.
  StopGenerating();
  if (Config::instance().devConfig.incidents->generateIncidents)
    generating_ = game_.StartRoutine(GenerateIncidentsOverTime());
}

// The id is cleared along with the stop, so a second call won't stop the same routine again.
void IncidentSpawner::StopGenerating() { game_.StopRoutine(std::exchange(generating_, 0)); }

// The first comes however busy the units are. The countdown runs on while incidents are held back.
engine::Routine IncidentSpawner::GenerateIncidentsOverTime() {
  co_await WaitByGameplayTime(pace.FirstDelay());
  while (locked) co_await engine::NextFrame();
  // Neither the pace nor the time left in the duty is asked here; only `locked` can hold the first
  // incident back.
  engine::Guarded([this] { GenerateIncident(); });
  // Read once: points that the city gains during the duty don't change its pace.
  const int careerPoints = game_.cityArea->CareerPoints();
  pace.timeToNextIncident = pace.CalculateTimeToNextIncident(careerPoints);
  while (!IsTooLateForIncidents()) {
    const IncidentPace::Load load{static_cast<int>(game_.sceneList.size()), static_cast<int>(game_.unitList.size())};
    // `locked` is tested first because CheckForNewIncident restarts the countdown when it says
    // yes. Asked while locked, it would use up an incident that never comes.
    if (!locked && pace.CheckForNewIncident(load, careerPoints)) engine::Guarded([this] { GenerateIncident(); });
    pace.timeToNextIncident -= TimeController::GameTimeDelta();
    co_await engine::NextFrame();
  }
  // Below zero here means that an incident was due but held back until it was too late for it.
  if (pace.timeToNextIncident < 0)
    engine::LogWarning(
        engine::Format("shoud be more incidents in this duty timeToNextIncident={0}", pace.timeToNextIncident));
}

Incident* IncidentSpawner::GenerateIncident() {
  auto instance = game_.incidentsGenerator->NewRandomIncident();
  return instance ? SpawnIncident(std::move(instance)) : nullptr;
}

Incident* IncidentSpawner::SpawnIncident(std::string_view typeId) {
  // An unknown type or a failed build gives null, which the overload below logs and refuses.
  return SpawnIncident(game_.incidentsGenerator->NewIncidentByID(typeId));
}

Incident* IncidentSpawner::SpawnIncidentAt(std::string_view typeId, engine::Vector3 position) {
  const auto district = game_.cityArea->GetNearestDistrict(position);
  // The position chooses the district and is then handed on to the placing of every scene.
  return SpawnIncident(game_.incidentsGenerator->NewIncidentByIdInDistrict(typeId, district, false), position);
}

Incident* IncidentSpawner::SpawnIncidentAt(std::string_view typeId, std::string_view districtName) {
  const auto district = game_.cityArea->GetAreaByName(districtName);
  return SpawnIncident(game_.incidentsGenerator->NewIncidentByIdInDistrict(typeId, district, true));
}

Incident* IncidentSpawner::SpawnIncident(std::shared_ptr<IncidentInstance> instance,
                                         std::optional<engine::Vector3> position) {
  if (!instance || !game_.IsOnDuty()) {
    engine::LogWarning(instance ? "Cowardly refusing to spawn incident '" + instance->type->id + "' outside duty"
                                : "Cowardly refusing to spawn empty incident");
    return nullptr;
  }
  // A copy, since the scenes dropped below must stay in the instance: those that wait are spawned
  // from there later.
  auto scenes = instance->scenes;
  std::erase_if(scenes, [&](const auto& scene) {
    // PlaceScene stands last so that places are sought only for scenes that would appear now. A
    // scene without a place is dropped, and the others still come.
    return !scene->isActive || scene->delayedSpawn || scene->isCallerScene ||
           !PlaceScene(*scene, *game_.cityArea, position);
  });
  // Only after the placing, because AddIncident reads the district from the location of the first
  // scene.
  Incident& incident = AddIncident(instance);
  for (const auto& scene : scenes) ShowScene(scene, incident, true);
  // Needed when no scene was left to show, or none got through ShowScene.
  incident.FinishIfNothingIsLeft();
  return &incident;
}

// The incident counts for the district of its first scene. It is counted before any scene appears, since one of them
// may end it at once.
Incident& IncidentSpawner::AddIncident(const std::shared_ptr<IncidentInstance>& instance) {
  Incident& incident = engine::World::Current().Create(instance->type->id, &incidentsHolder_).Add<Incident>();
  // The first scene may still wait without a location; then districtId keeps its initial value.
  if (!instance->scenes.empty() && instance->scenes.front()->location)
    if (const auto district = instance->scenes.front()->location->district.lock()) incident.districtId = district->Id();
  incident.Init(instance);
  LevelDataHelper::ActiveStatistics().NotifyIncidentOccurrence(incident.Outcome());
  return incident;
}

Scene* IncidentSpawner::SpawnScene(std::shared_ptr<IncidentScene> data, Incident& parent,
                                   std::optional<engine::Vector3> position, bool remove) {
  // An ended incident is ruled out before a place is sought.
  const bool isPlaced = !parent.HasEnded() && PlaceScene(*data, *game_.cityArea, position);
  return isPlaced ? ShowScene(std::move(data), parent, remove) : nullptr;
}

Scene* IncidentSpawner::ShowScene(const std::shared_ptr<IncidentScene>& data, Incident& parent, bool remove) {
  // Asked anew for each scene, since an earlier one of the same incident may have ended it or
  // filled the last room.
  if (game_.EndDutyFromCode() || parent.HasEnded() || !HasRoomFor(parent)) return nullptr;
  timeOfLastSpawn = engine::TheClock().Time();
  engine::Log(engine::Format("SpawnSceneById id=<color=green> {0} </color> from incident id=<color=green>{1}</color>",
                             data->id, parent.incidentInstance->type->id));
  // Set before Init, so that the scene starts with its final time and never with a zero.
  data->timeToReact = TimeToReactOf(*data);
  engine::SceneObject& object = engine::World::Current().Create(data->id, &parent.Object());
  object.SetPosition(data->location->position);
  Scene& scene = object.Add<Scene>();
  scene.Init(data, &OnsiteScene::NewScene(data, scene));
  for (const auto& timer : data->timers) timer->Spawn(scene);
  parent.AddScene(scene, remove);
  // Raised last: whoever listens finds the scene set up, with its timers, and added to its
  // incident.
  OnSceneSpawned(*data);
  return &scene;
}

Scene* IncidentSpawner::SpawnGenericScene(std::string_view sceneId, Incident& parent,
                                          std::optional<engine::Vector3> position) {
  // ShowScene asks the same, but AddSceneFrom changes the instance before that. Without this line
  // a refused scene would already belong to the incident.
  if (game_.EndDutyFromCode() || parent.HasEnded() || !HasRoomFor(parent)) return nullptr;
  const auto generic =
      game_.incidentTypes->GetIncidentTypeByID(Config::instance().devConfig.incidents->genericScenesIncidentId);
  if (const auto scene = generic ? parent.incidentInstance->AddSceneFrom(generic, sceneId) : nullptr)
    return SpawnScene(scene, parent, position, false);
  engine::LogError(engine::Format("Couldn't get scene, with id: {0}", sceneId));
  return nullptr;
}

}  // namespace corvantis
