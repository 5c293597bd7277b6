#include "content/incidents/incidenttypes.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/cursors/debugcursors.h"
#include "devtools/views/debugmarks.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "onsite/onsitescene.h"
#include "onsite/people/suspectobject.h"
#include "units/chase/scenemovement.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

constexpr const char* NO_PLACE = "the city has no place for it";

IncidentSpawner& Spawner() { return *CommandedGame().incidentSpawner; }

void SpawnIncident(std::string id) { Require(Spawner().SpawnIncident(id), NO_PLACE); }

void SpawnIncident20Time(std::string id) {
  for (int i = 0; i < 20; ++i) SpawnIncident(id);
}

engine::Routine SpawnEvery(size_t step) {
  const std::vector<std::string> ids = CommandedGame().incidentTypes->GetIncidentTypeIds();
  for (size_t i = step - 1; i < ids.size(); i += step) {
    co_await engine::Seconds(0.1);
    if (!CommandedGame().IsOnDuty()) break;
    Spawner().SpawnIncident(ids[i]);
  }
}

void SetIncidentsFactor(float factor) {
  RequireBetween(factor, 0.01f, 100);
  LevelDataHelper::Level().incidentFactor = factor;
}

int Damage(int amount) {
  RequireBetween(amount, 0, 10'000);
  return amount;
}

OnsiteScene& StageOfSelectedUnit() {
  return *Require(CommandedUnits().front()->atOnsite, "the selected unit is at no scene");
}

const std::vector<engine::Ref<Scene>>& ScenesOf(const std::string& id) {
  for (const Incident* incident : CommandedGame().incidentList)
    if (incident->Object().name == id && incident->HasScenes()) return incident->scenes;
  throw std::runtime_error(id + " has no scene on the map");
}

void MakeOnSiteSuspectsImmortal(std::string id) {
  for (const Scene* scene : ScenesOf(id))
    for (OnsiteItemObject* item : scene->onsite->itemsMade)
      if (auto* suspect = dynamic_cast<SuspectObject*>(item)) suspect->immortal = true;
}

void AddGizmoSphereToScene(std::string id, float radius) {
  RequireBetween(radius, 0, 1000);
  const auto& scenes = ScenesOf(id);
  const auto moving = std::ranges::find_if(scenes, [](Scene* scene) { return SceneMovement::IsOnMove(*scene); });
  DebugMarks::Get().AddGizmoSphere((moving == scenes.end() ? scenes.front() : *moving)->Object(), radius);
}

}  // namespace

GameCommands IncidentCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"SpawnIncident incidentID", CHEAT, DUTY, "Puts an incident of this type on the map.", SpawnIncident},
      {"SpawnIncident20Time incidentID", DEV, DUTY, "Twenty of them.", SpawnIncident20Time},
      {"SpawnIncidentAt incidentID districtName", CHEAT, DUTY, "One in this district.",
       [](std::string id, std::string district) { Require(Spawner().SpawnIncidentAt(id, district), NO_PLACE); }},
      {"SpawnIncidentCursor incidentID", DEV, DUTY, "One at each right click.",
       [](std::string id) { DebugCursors::Get().AddIncidents(id); }},
      {"SpawnRandom10ProcentAllIncident", DEV, DUTY, "A random share of all types of incidents.",
       [] { CommandedGame().StartRoutine(SpawnEvery(engine::RandomRange(1, 10))); }},
      {"SolveAllIncidents", CHEAT, DUTY, "Solves all that is on the map.",
       [] { CommandedGame().FinishAllIncidents(ForceFinishType::SOLVE_ALL); }},
      {"SetIncidentsFactor factor", CHEAT, GAME, "Scales the pace of random incidents.", SetIncidentsFactor},
      {"SetForceToNewSystemCalculateTimeToNextIncident byCareerPoints", DEV, GAME,
       "The pace follows the career points, or else the duties; its figures are logged.",
       [](bool value) { Spawner().pace.forceToNewSystem = value; }},
      {"DealDamageToOnSiteMembers amount", DEV, DUTY, "Hurts the crews at the selected unit's scene.",
       [](int amount) { StageOfSelectedUnit().DealDamageToAllMembersOnSite(Damage(amount)); }},
      {"DealDamageToOnSiteSuspects amount", CHEAT, DUTY, "Hurts the suspects there.",
       [](int amount) { StageOfSelectedUnit().DealDamageToAllSuspectOnSite(Damage(amount)); }},
      {"KillAllSuspectsOnSite", CHEAT, DUTY, "Kills the suspects there.",
       [] { StageOfSelectedUnit().KillAllSuspectOnSite(); }},
      {"MakeOnSiteSuspectsImmortal liveIncident", DEV, DUTY, "Nothing hurts its suspects.", MakeOnSiteSuspectsImmortal},
      {"AddGizmoSphereToScene liveIncident radius", DEV, DUTY, "Draws a circle that follows its scene.",
       AddGizmoSphereToScene},
  };
}

}  // namespace corvantis
