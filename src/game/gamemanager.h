// The running game: it holds the level and its city and takes them from management through a duty and back. All that
// belongs to one game hangs on it, and ends with the gameplay scene.
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "core/update/runninggame.h"
#include "core/update/scenesingleton.h"
#include "game/forcefinishtype.h"
#include "game/gamemode.h"
#include "level/playthrough.h"

namespace corvantis {

class CallWindow;
class CityTileMap;
class DispatchersAtWork;
class DutyStory;
class GridsParent;
class Incident;
class IncidentSpawner;
class IncidentTimeToReactRestorer;
class IncidentTypes;
class PerDistrictIncidentGenerator;
class Radio;
class RoadblockJamController;
class ScenarioConversations;
class Scene;
class SquadSpawner;
class Unit;
class UnitOrders;
class UnitSelection;
enum class ObjectType;
struct DutyResult;
struct MapOccupants;
struct SceneClick;

class GameManager final : public SceneSingleton<GameManager, Playthrough>, private RunningGame {
 public:
  static constexpr float LONGEST_STANDSTILL = 4800;  // game seconds; then what is left is given up
  static constexpr float LONGEST_MUTUAL_WAIT = 300;  // game seconds; then crews may leave their patients

  GameManager();
  ~GameManager() override;

  GameMode gameMode = GameMode::UNSET;
  bool IsOnDuty() const override { return gameMode == GameMode::DUTY; }
  bool stopAddingCarrerPointsOnSumary = false;
  bool gameStopped = false;  // the Esc menu is open over a duty: the clock stands, and calls and sounds wait
  engine::Event<bool> GameStoppedChanged;

  engine::Event<LevelData&> LevelDataChanged;
  engine::Event<bool&> DutyWouldEnd;  // each frame of overtime: who is still busy sets it, and the duty goes on
  engine::Event<> DutyEnding;         // first of all: what still runs must stop
  // For the summary: the level's active statistics are still those of the duty.
  engine::Event<const DutyResult&> DutySettled;

  engine::Ref<CallWindow> callWindow;
  const std::unique_ptr<Radio> radio;
  std::unique_ptr<DutyStory> story;

  // From the city's set-up on.
  engine::Ref<CityTileMap> cityTileMap;
  engine::Ref<RoadblockJamController> roadblockJamController;
  std::unique_ptr<IncidentTypes> incidentTypes;
  std::unique_ptr<PerDistrictIncidentGenerator> incidentsGenerator;
  engine::Ref<GridsParent> gridsParent;
  std::unique_ptr<IncidentSpawner> incidentSpawner;
  std::unique_ptr<SquadSpawner> squadSpawner;
  std::unique_ptr<ScenarioConversations> conversations;

  // What is on the map, the oldest first. Incidents and scenes enter and leave by themselves, so walk a copy where
  // scripts may run. A scene that has ended stays for a moment.
  std::vector<engine::Ref<Incident>> incidentList;
  std::vector<engine::Ref<Scene>> sceneList;
  engine::Event<Incident&> IncidentAdded, IncidentRemoved;  // it is added before its scenes
  engine::Event<Scene&> SceneAdded, SceneEnded, SceneRemoved;
  engine::Event<> ZeroScenes;
  engine::Event<Scene&, const SceneClick&> SceneClicked;
  void AddIncident(Incident& incident);
  void RemoveIncident(Incident& incident);
  void AddScene(Scene& scene);
  void RemoveScene(Scene& scene);

  // Kept by the squad spawner, in the order of the management's cards; reinforcements come last.
  std::vector<engine::Ref<Unit>> unitList;
  engine::Event<Unit&> UnitAdded, UnitRemoved;
  engine::Event<MapOccupants&> OccupantsAsked;      // the units are to be added
  Unit* GetFirstUnitOfType(ObjectType type) const;  // null: none
  // Behind the events that they hear.
  const std::unique_ptr<UnitSelection> unitSelection;
  const std::unique_ptr<UnitOrders> unitOrders;

  // With the gear kits and the settings that it brings along.
  void SetLevelData(std::shared_ptr<LevelData> level);

  // Once the map is loaded: makes all that a duty needs, over some frames.
  engine::Routine SetCityData(CityTileMap& map);

  // Prepares the coming duty and saves.
  void StartInManagementDeployment(bool justLoaded);
  void StartDuty();
  void EndDuty(bool isGameOver, std::string_view gameOverReasonKey = {});
  void ForceFinishDuty(ForceFinishType finishType, bool isGameOver = false, std::string_view gameOverReasonKey = {});
  void FinishAllIncidents(ForceFinishType finishType);
  bool EndDutyFromCode() const { return endDutyFromCode_; }  // scenes end because the duty is being finished
  // The summary has been seen: awards the career points and begins the next management, unless one has begun already.
  void CloseSummary();

  // What the squads in the field cost, times the overtime's share of the planned duty time. It is paid with the duty's
  // other costs.
  int GetOvertimePenalty() const;
  // In overtime: for how many game seconds nobody and nothing has brought the duty's end nearer.
  float Standstill() const;
  // Crews who must stay with their patients may each wait for the other's service, and would for ever.
  bool CrewsWaitForEachOther() const { return Standstill() > LONGEST_MUTUAL_WAIT; }

 private:
  void InitializeSingleton() override;
  void Destroyed() override;
  void Update() override;

  StoryDirector& Director() override;

  float GameTimeDelta() const override;
  bool IsInMidDuty() const override;
  std::optional<int> DutyNumber() const override;
  void CheckLevel() override;

  void SetUpWeather();
  void SetTimeOfDay();
  void SetUpSquads();
  void UnhookStoryModules();
  void RunQueuedEvents();
  void NewWeather(const std::shared_ptr<WeatherForecast>& forecast);
  void OnWeatherTimeChanged(int slot);
  void StartIncidents();
  void UpdateOvertime();
  bool IsBusy() const;
  bool IsUnderWay() const;
  void EndOverdueDuty();
  void AddOvertimePenalty();
  void StopDuty();
  void ClearMap();
  void SettleDuty(bool isGameOver, std::string_view gameOverReasonKey);

  engine::Routines::Id changingWeather_ = 0;
  const std::unique_ptr<DispatchersAtWork> dispatchersAtWork_;
  const std::unique_ptr<IncidentTimeToReactRestorer> restorer_;
  bool inOvertime_ = false;
  bool isEnding_ = false, endDutyFromCode_ = false, awaitsManagement_ = false;
  float overtimePenaltySetAt_ = 0, underWayAt_ = 0;  // duty time
};

}  // namespace corvantis
