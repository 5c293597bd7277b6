// The action that sets a scene in motion, and the one that strews incidents along its way.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "scenarios/actions/ieventaction.h"
#include "scenarios/events/incidentset.h"

namespace corvantis {

class Scene;

// The movement goes on without the action, and outlasts the event.
class MoveSceneEventAction final : public IEventAction {
 public:
  explicit MoveSceneEventAction(IncidentSlot mainIncident) : mainIncident_(std::move(mainIncident)) {}
  engine::Routine Execute() override;

  bool useCallScene = false;                   // the incident is that of the call on the line
  std::string sceneId;                         // empty: the incident's first scene
  std::optional<engine::Vector3> moveTo;       // none: the farthest road out of the city
  std::optional<IncidentSlot> moveToIncident;  // to its first scene instead of `moveTo`
  bool isRunningAway = false;                  // it avoids the police, and times out where it arrives
  bool canFly = false;                         // straight there; otherwise it drives as its scene's vehicle does
  float speed = 1;                             // of a flight, in world units a game second
  std::optional<float> timeFly;                // game seconds, in place of the speed
  bool drawPath = false;
  // When it has got as near as it can. That may be after the event has gone: hold it weakly.
  std::function<void()> onFinish;

 private:
  Scene* FindScene() const;
  engine::Vector3 Destination(const Scene& scene) const;

  IncidentSlot mainIncident_;
};

// Its routines end with the moving incident at the latest.
class SpawnIncidentOnPathEventAction final : public IEventAction {
 public:
  using Callback = std::function<void(Incident&)>;

  // The way is cut into so many parts, and an incident stands between each two.
  SpawnIncidentOnPathEventAction(IncidentSlot incidentWithPath, IncidentSet incidentToSpawn, int parts)
      : incidentWithPath_(std::move(incidentWithPath)), incidentToSpawn_(std::move(incidentToSpawn)), parts_(parts) {}
  engine::Routine Execute() override;
  // Afterwards: one more, between two of the second half. It takes three for that.
  void AddIncidentToPath(const std::string& incidentId);
  void SolveAllIncidentsOnPath() const;

  static std::vector<int> IndicesOnPath(int nodes, int parts);

  bool spawnAllIncidentAtStart = true;  // or each when the one before it is reached
  float distanceToReachIncident = 1;    // squared: from here on it is close
  Callback onIncidentClose, onIncidentReached;

 private:
  // Returns what waits for the moving incident to reach it.
  engine::Routines::Id Place(const std::string& incidentId, int index);

  IncidentSlot incidentWithPath_;
  IncidentSet incidentToSpawn_;
  int parts_;
  std::vector<engine::Vector3> path_;
  std::vector<engine::Ref<Incident>> incidentsOnPath_;
};

}  // namespace corvantis
