#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/collections/nicedictionary.h"
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/routine.h"
#include "incidents/generation/incidentpace.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

class GameManager;
class Incident;
class IncidentInstance;
class IncidentScene;
class Location;
class Scene;

// Puts incidents and their scenes on the map: those that it is given, and random ones throughout a duty.
// Whatever spawns is on the map when the function returns; null means that nothing appeared.
class IncidentSpawner final : public engine::Subscriber {
 public:
  // The game has its level, city and generator. The incidents' objects stand below `incidentsHolder`.
  IncidentSpawner(GameManager& game, engine::SceneObject& incidentsHolder);

  IncidentPace pace;
  double timeOfLastSpawn = 0;                                              // of a scene, in real seconds
  NiceDictionary<std::string, std::shared_ptr<Location>> locationCluster;  // by IncidentScene::locationClusterName
  engine::Event<IncidentScene&> OnSceneSpawned;

  // The random incidents of a duty, from its start to its end.
  void StartGenerating();
  void StopGenerating();
  // While it is locked neither random incidents nor random calls come.
  bool locked = false;

  Incident* GenerateIncident();
  Incident* SpawnIncident(std::string_view typeId);
  Incident* SpawnIncidentAt(std::string_view typeId, engine::Vector3 position);
  Incident* SpawnIncidentAt(std::string_view typeId, std::string_view districtName);
  // Also spawns its active scenes, except those that wait for a script or for the caller to be located.
  Incident* SpawnIncident(std::shared_ptr<IncidentInstance> instance, std::optional<engine::Vector3> position = {});
  // Puts only the incident on the map, without its scenes.
  Incident& AddIncident(const std::shared_ptr<IncidentInstance>& instance);

  // With `remove` it no longer waits to be spawned.
  Scene* SpawnScene(std::shared_ptr<IncidentScene> scene, Incident& parent,
                    std::optional<engine::Vector3> position = {}, bool remove = true);
  // One of those that all incidents share. It becomes a scene of the parent's instance.
  Scene* SpawnGenericScene(std::string_view sceneId, Incident& parent, std::optional<engine::Vector3> position = {});

 private:
  engine::Routine GenerateIncidentsOverTime();
  Scene* ShowScene(const std::shared_ptr<IncidentScene>& placed, Incident& parent, bool remove);

  GameManager& game_;
  engine::SceneObject& incidentsHolder_;
  engine::Routines::Id generating_ = 0;
};

}  // namespace corvantis
