// The actions that put incidents on the map. None of them holds the queue.
#pragma once
#include <deque>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "scenarios/actions/ieventaction.h"
#include "scenarios/events/incidentset.h"

namespace corvantis {

class District;

class SpawnSingleIncidentEventAction final : public IEventAction {
 public:
  explicit SpawnSingleIncidentEventAction(std::string incidentId) : incidentId_(std::move(incidentId)) {}
  engine::Routine Execute() override;

  std::optional<engine::Vector3> position;  // none: where the type finds a place
  // Once this other incident is on the map, the new one appears near it, and `position` doesn't count.
  std::optional<IncidentSlot> incidentToSpawnAt;
  float distanceFromIncidentToSpawn = 1;
  bool solveWhenDutyTimeElapsed = false;
  bool isAirborne = false;  // it stays where no squad could get to
  std::function<void(Incident&)> onSpawned;
  IncidentSlot incident;

 private:
  std::string incidentId_;
};

// Lights cells of the city's fire grid.
class SpawnAreaFireEventAction final : public IEventAction {
 public:
  explicit SpawnAreaFireEventAction(std::vector<engine::Vector2Int> cells) : cells_(std::move(cells)) {}
  engine::Routine Execute() override;

  std::function<void()> actionOnStart;

 private:
  std::vector<engine::Vector2Int> cells_;
};

// One attempt for each of its incidents, around a point.
class SpawnIncidentClusterEventAction final : public IEventAction {
 public:
  explicit SpawnIncidentClusterEventAction(const std::vector<std::string>& ids) { SetNewIncidentToSpawn(ids); }
  explicit SpawnIncidentClusterEventAction(const IncidentSet& types) { SetNewIncidentToSpawn(types); }
  SpawnIncidentClusterEventAction(const IncidentSet& types, int amount);  // drawn by weight
  void SetNewIncidentToSpawn(const std::vector<std::string>& ids) { incidentIds_.assign(ids.begin(), ids.end()); }
  void SetNewIncidentToSpawn(const IncidentSet& types);  // each once, in its order
  engine::Routine Execute() override;

  std::optional<engine::Vector3> eventPosition;  // none: each at another place of its kind in the city,
  std::weak_ptr<District> district;              // or in this district
  float maxDistanceFromEventPosition = 1;
  float delayBetweenIncidents = 0;

 private:
  std::optional<engine::Vector3> FindSpotFor(const std::string& id) const;

  std::deque<std::string> incidentIds_;
  int amount_ = std::numeric_limits<int>::max();  // attempts left
};

// Now and then an incident near a scene, for as long as that scene's incident lasts.
class KeepSpawningIncidentsEventAction final : public IEventAction {
 public:
  // Without an incident it is that of the call on the line.
  KeepSpawningIncidentsEventAction(IncidentSet types, std::optional<IncidentSlot> eventIncident)
      : incidentToSpawn_(std::move(types)), eventIncident_(std::move(eventIncident)) {}
  engine::Routine Execute() override;
  void StopSpawningIncidents() { active_ = false; }

  float delayBetweenIncidents = 60;
  float chanceToSpawn = 1;
  float maxDistanceToSpawnIncident = 1;
  int opinionAmountForStoppedIncident = 0;  // for the anchor, each time that chance spares the city
  engine::Event<KeepSpawningIncidentsEventAction&> OnTryToSpawnIncident;

 private:
  engine::Routine SpawnNear(engine::Vector3 anchor) const;

  IncidentSet incidentToSpawn_;
  std::optional<IncidentSlot> eventIncident_;
  bool active_ = true;
};

}  // namespace corvantis
