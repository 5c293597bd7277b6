#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "content/incidents/scenetype.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "game/forcefinishtype.h"
#include "incidents/solvetype.h"
#include "level/stats/statisticinfo.h"

namespace corvantis {

class IncidentInstance;
class IncidentScene;
class Location;
class Scene;
struct IncidentOutcome;

// A live incident on the map. It holds its scenes, which stand below its object, and when the last one is gone it
// counts as resolved or failed and goes too.
class Incident final : public engine::Component {
 public:
  // Takes over the instance: all its scenes wait to be spawned, and its scripts can spawn and end them. Joins the
  // game's list of incidents.
  void Init(std::shared_ptr<IncidentInstance> instance);

  std::shared_ptr<IncidentInstance> incidentInstance;
  std::vector<std::shared_ptr<IncidentScene>> scenesToSpawn;
  std::vector<engine::Ref<Scene>> scenes;  // on the map, and not yet ended
  std::vector<std::shared_ptr<IncidentScene>> finishedScenes;
  StatisticInfo info;
  int64_t districtId = 0;      // of its first scene
  std::string lastSceneTitle;  // of the scene that ended last
  std::optional<engine::Vector3> lastScenePosition;

  engine::Event<Incident&> OnSolve, OnFail;  // one of them, once
  engine::Event<Scene&> OnSceneSpawnedAction;
  engine::Event<> scenesUpdated;  // one came or ended

  // As the incidents list names it, also where its only scene has another name.
  std::string Title() const;
  bool HasScenes() const { return !scenes.empty(); }
  bool HasEnded() const { return ended_; }
  bool IsBigFire() const;
  // Every type that its scenes on the map are shown as, combined.
  SceneType GetIncidentType() const;
  // On the map; null where there is none.
  Scene* FindScene(std::string_view id) const;
  Scene* FirstScene() const;
  IncidentOutcome Outcome() const;  // as the statistics know it

  // Starts a scene after its Init, and adds it to the game's list. With `remove` it no longer waits to be spawned.
  void AddScene(Scene& scene, bool remove = true);
  // Spawns the waiting scene of this id, or else one of those that all incidents share. Null if nothing appeared.
  Scene* SpawnSceneById(std::string_view id, std::optional<engine::Vector3> position = {}, bool remove = true);
  // Refuses one that is on the map or has been.
  Scene* SpawnSceneOnce(std::string_view id);
  void SolveSceneById(const std::string& id);
  void FailSceneById(const std::string& id);

  // Books the points of a scene that was solved without ever reaching the map.
  void SetOpinionEffectForNotSpawnedScene(const std::shared_ptr<IncidentScene>& scene);
  // It is counted, and leaves the map. Scenes that are still there give no points.
  void Finish();
  // Finishes it unless a scene is on the map, or its call can still bring one.
  void FinishIfNothingIsLeft();
  // The caller's scene will never appear.
  void CallIgnored();

  // Ends its scenes and finishes it, all before the function returns.
  void AutoSolve(ForceFinishType finishType);
  // These end its scenes on the map, the first all but the one spared.
  void AutoFail(const IncidentScene* spared = nullptr);
  void AutoTimeout();
  void EndAllSearches(SolveType outcome);
  // With its scenes, and without being counted.
  void LeaveMap();

  // The steps of a scene's end, in their order.
  void SceneFinished(Scene& scene);
  void SceneCleanup(Scene& scene);
  void SceneRemove(Scene& scene);

 private:
  void SpawnSceneAt(const std::string& id, std::shared_ptr<Location> location);
  std::shared_ptr<IncidentScene> FindWaitingScene(std::string_view id) const;
  void RunEndScripts(const std::shared_ptr<IncidentScene>& scene);
  void StopWaitingFor(const std::string& id);
  bool CanCallBringMore() const;
  void CountInStatistics();

  std::vector<engine::Ref<Scene>> leavingScenes_;  // they have ended, and still show their points
  bool ended_ = false;
};

}  // namespace corvantis
