#include "incidents/map/incident.h"

#include <algorithm>
#include <ranges>

#include "calendar/timecontroller.h"
#include "city/location.h"
#include "content/incidents/incidenttype.h"
#include "core/text/lxmanager.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/generation/incidentspawner.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "level/duty.h"
#include "level/stats/achievementsgranter.h"
#include "level/stats/statistics.h"

namespace corvantis {
namespace {

// Scenes whose end scripts bring new ones for ever must not hold the game.
constexpr int MOST_SOLVING_ROUNDS = 11;

IncidentOutcome::Scene OutcomeOfScene(const IncidentScene& scene) {
  return {.isActive = scene.isActive,
          .maximumOpinionEffect = scene.maximumOpinionEffect,
          .finalOpinionEffect = scene.finalOpinionEffect,
          .isBigFire = scene.finalSceneType == SceneType::BIGFIRE,
          .isMerged = scene.solveType == SolveType::MERGED};
}

// The last first; as a copy, since each end changes the list.
std::vector<std::shared_ptr<IncidentScene>> DataOf(const std::vector<engine::Ref<Scene>>& scenes) {
  std::vector<std::shared_ptr<IncidentScene>> data;
  for (const auto& scene : scenes | std::views::reverse) data.push_back(scene->incidentScene);
  return data;
}

}  // namespace

void Incident::Init(std::shared_ptr<IncidentInstance> instance) {
  incidentInstance = std::move(instance);
  incidentInstance->startedAt = TimeController::TimeSinceDutyStart();
  scenesToSpawn = incidentInstance->scenes;
  incidentInstance->onSceneSpawnAction.Add(this, &Incident::SpawnSceneAt);
  incidentInstance->onSceneSolveAction.Add(this, &Incident::SolveSceneById);
  incidentInstance->onSceneFailAction.Add(this, &Incident::FailSceneById);
  GameManager::instance->AddIncident(*this);
}

std::string Incident::Title() const {
  if (!incidentInstance->reportTitle.empty()) return incidentInstance->reportTitle;
  if (!incidentInstance->type->dialog) return incidentInstance->Title();
  return HasScenes() ? scenes.front()->ShowedTitle() : LXManager::Get("text.descriptions.CALL");
}

bool Incident::IsBigFire() const {
  return FindScene(IncidentScene::BIG_FIRE_ID) || FindWaitingScene(IncidentScene::BIG_FIRE_ID);
}

SceneType Incident::GetIncidentType() const {
  SceneType type = SceneType::UNKNOWN;
  for (const auto& scene : scenes) type = type | scene->SceneTypeView();
  return type;
}

Scene* Incident::FindScene(std::string_view id) const {
  const auto found = std::ranges::find_if(scenes, [&](const auto& scene) { return scene->incidentScene->id == id; });
  return found == scenes.end() ? nullptr : found->Get();
}

Scene* Incident::FirstScene() const { return HasScenes() ? scenes.front().Get() : nullptr; }

std::shared_ptr<IncidentScene> Incident::FindWaitingScene(std::string_view id) const {
  const auto found = std::ranges::find(scenesToSpawn, id, &IncidentScene::id);
  return found == scenesToSpawn.end() ? nullptr : *found;
}

IncidentOutcome Incident::Outcome() const {
  IncidentOutcome outcome;
  outcome.incidentId = Object().name;
  outcome.typeId = incidentInstance->type->id;
  outcome.categories = incidentInstance->type->type;
  outcome.districtId = districtId;
  outcome.opinionEffect = incidentInstance->opinionEffect;
  for (const auto& scene : incidentInstance->scenes) outcome.scenes.push_back(OutcomeOfScene(*scene));
  outcome.instance = incidentInstance;
  outcome.lastSceneTitle = lastSceneTitle;
  outcome.lastScenePosition = lastScenePosition;
  return outcome;
}

void Incident::AddScene(Scene& scene, bool remove) {
  IncidentScene& data = *scene.incidentScene;
  if (remove) StopWaitingFor(data.id);
  if (data.isCallerScene) data.onCallIgnore.Add(this, &Incident::Finish);
  scenes.push_back(&scene);
  scene.CustomStart(*this);
  GameManager::instance->AddScene(scene);
  OnSceneSpawnedAction(scene);
  scenesUpdated();
}

void Incident::StopWaitingFor(const std::string& id) {
  std::erase_if(scenesToSpawn, [&](const auto& waiting) { return waiting->id == id; });
}

Scene* Incident::SpawnSceneById(std::string_view id, std::optional<engine::Vector3> position, bool remove) {
  if (ended_) return nullptr;
  IncidentSpawner& spawner = *GameManager::instance->incidentSpawner;
  const auto waiting = FindWaitingScene(id);
  return waiting ? spawner.SpawnScene(waiting, *this, position, remove)
                 : spawner.SpawnGenericScene(id, *this, position);
}

Scene* Incident::SpawnSceneOnce(std::string_view id) {
  if (!FindScene(id) && !std::ranges::count(finishedScenes, id, &IncidentScene::id)) return SpawnSceneById(id);
  engine::LogWarning(engine::Format("Scene {0} of {1} has been already spawned", id, incidentInstance->type->id));
  return nullptr;
}

void Incident::SpawnSceneAt(const std::string& id, std::shared_ptr<Location> location) {
  if (location && location->unknown) location = nullptr;
  if (const auto waiting = FindWaitingScene(id); waiting && location) waiting->location = location;
  SpawnSceneById(id, location ? std::optional(location->position) : std::nullopt);
}

void Incident::SolveSceneById(const std::string& id) {
  if (const Scene* scene = FindScene(id)) return scene->incidentScene->Solve();
  engine::LogWarning(engine::Format("Can't solve scene with id: {0}, because there is no scene", id));
}

void Incident::FailSceneById(const std::string& id) {
  if (const Scene* scene = FindScene(id)) return scene->incidentScene->TimeOut();
  engine::LogWarning(engine::Format("Can't fail scene with id: {0}, because there is no spawned scene", id));
}

void Incident::SetOpinionEffectForNotSpawnedScene(const std::shared_ptr<IncidentScene>& scene) {
  finishedScenes.push_back(scene);
  const auto points = static_cast<float>(scene->OpinionOnSuccess());
  scene->BookOpinion(points, ReputationInfo::Reason::finishScene, incidentInstance->Title());
}

// While a call is talked through, its lines can bring scenes, and its caller may be located even later.
bool Incident::CanCallBringMore() const {
  const auto& call = incidentInstance->conversation;
  if (!call) return false;
  const bool awaitsCaller = std::ranges::count(scenesToSpawn, call->incidentScene) && !call->incidentScene->HasEnded();
  return call->rolling || awaitsCaller;
}

void Incident::FinishIfNothingIsLeft() {
  if (scenes.empty() && leavingScenes_.empty() && !CanCallBringMore()) Finish();
}

void Incident::CallIgnored() {
  if (const auto& call = incidentInstance->conversation) std::erase(scenesToSpawn, call->incidentScene);
  FinishIfNothingIsLeft();
}

void Incident::AutoSolve(ForceFinishType finishType) {
  for (int round = 0; round < MOST_SOLVING_ROUNDS && HasScenes() && !IsBigFire(); ++round) {
    const auto onMap = DataOf(scenes);
    for (const auto& scene : onMap | std::views::reverse)
      if (finishType == ForceFinishType::SOLVE_ALL)
        scene->Solve(true);
      else
        scene->Ignore(true);
  }
  Finish();
}

void Incident::AutoFail(const IncidentScene* spared) {
  for (const auto& scene : DataOf(scenes))
    if (scene.get() != spared) scene->Ignore();
}

void Incident::AutoTimeout() {
  for (const auto& scene : DataOf(scenes)) scene->TimeOut();
}

void Incident::EndAllSearches(SolveType outcome) {
  auto searches = scenes;
  std::erase_if(searches, [](const auto& scene) { return !scene->search; });
  for (const auto& search : DataOf(searches)) {
    if (outcome == SolveType::TIMEOUT) search->TimeOut();
    if (outcome == SolveType::IGNORED) search->Ignore();
    if (outcome != SolveType::SOLVED) continue;
    search->AddAarFormat("aar_search_map");
    search->Solve();
  }
}

void Incident::SceneFinished(Scene& scene) {
  lastSceneTitle = scene.ReportTitle();
  lastScenePosition = scene.Position();
  std::erase(scenes, &scene);
  leavingScenes_.push_back(&scene);
  finishedScenes.push_back(scene.incidentScene);
  scenesUpdated();
  RunEndScripts(scene.incidentScene);
}

void Incident::RunEndScripts(const std::shared_ptr<IncidentScene>& scene) {
  const auto invoker = engine::Value::Of(scene);
  if (scene->solveType == SolveType::SOLVED) return incidentInstance->Exec(invoker, scene->actionOnEnd);
  incidentInstance->Exec(invoker, scene->actionOnIgnore);
  for (const auto& item : std::vector(scene->onsiteItems))
    if (item->isActive) incidentInstance->Exec(invoker, item->actionOnIgnore);
}

void Incident::SceneCleanup(Scene& scene) {
  IncidentScene& data = *scene.incidentScene;
  if (data.searchArea > 0) StopWaitingFor(data.searchSceneId);
  info.dead.value += data.injuredDeathsAtOnsite + data.injuredDeathsDuringTransport;
  info.healed.value += data.injuredHealed;
  info.billed.value += data.suspectsBilled;
}

void Incident::SceneRemove(Scene& scene) {
  std::erase(leavingScenes_, &scene);
  FinishIfNothingIsLeft();
}

void Incident::Finish() {
  if (std::exchange(ended_, true)) return;
  CountInStatistics();
  if (incidentInstance->opinionEffect >= 0)
    OnSolve(*this);
  else
    OnFail(*this);
  LeaveMap();
}

void Incident::CountInStatistics() {
  Statistics& statistics = LevelDataHelper::ActiveStatistics();
  const IncidentOutcome outcome = Outcome();
  if (outcome.IsMerged()) {
    statistics.ForgetOccurrence(outcome);
  } else if (outcome.opinionEffect >= 0) {
    statistics.NotifyIncidentResolved(outcome);
    AchievementsGranter::NotifyIncidentResolved(outcome);
  } else {
    statistics.NotifyIncidentFailed(outcome);
  }
  if (std::ranges::count(finishedScenes, SolveType::TIMEOUT, &IncidentScene::solveType) == std::ssize(finishedScenes))
    statistics.NotifyIncidentTimedOut(outcome);
  const auto gotNoHelp = [](const auto& scene) {
    return scene->solveType == SolveType::TIMEOUT || scene->solveType == SolveType::IGNORED;
  };
  if (outcome.opinionEffect < 0 && std::ranges::all_of(finishedScenes, gotNoHelp)) ++statistics.unansweredCount;
  statistics.SetIncidentStatisticInfo(outcome, info);
  statistics.incidentsRemovedFromMap.push_back(outcome);
}

void Incident::LeaveMap() {
  ended_ = true;
  for (auto* list : {&scenes, &leavingScenes_})
    for (const auto& scene : std::exchange(*list, {})) scene->Release();
  GameManager::instance->RemoveIncident(*this);
  Object().Destroy();
}

}  // namespace corvantis
