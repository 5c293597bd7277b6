#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace engine {
class SceneObject;
}

namespace corvantis {

class District;
class GameManager;
class POIDeployed;
class Scene;
class Squad;
class Unit;

// Keeps a unit on the map for each squad of the level, and for the reinforcements of a duty.
class SquadSpawner : public engine::Subscriber {
 public:
  // Units stand below `holder`.
  SquadSpawner(GameManager& game, engine::SceneObject& holder);

  void SpawnSquads();
  // At its home; one that has none yet gets it in this district, or anywhere. Null for a squad without a vehicle.
  Unit* SpawnSquad(const std::shared_ptr<Squad>& squad, District* district = nullptr);
  // It sets out for the scene, or without one for the target.
  Unit* SpawnReinforcement(const std::shared_ptr<Squad>& squad, engine::Vector3 target, Scene* targetScene,
                           const std::string& reinforcementName);
  void RemoveSquad(const std::shared_ptr<Squad>& squad);
  void ResetSquadPositions();

  // For Unit::DeployPoi.
  void AddDeployedStation(Unit& unit);
  engine::Event<POIDeployed&> DeploymentStarted;

  // At a duty's start and at its end.
  void AbortAllOrders();
  // Passengers count as delivered, reinforcements leave, and stations become units again.
  void EndDuty();

 private:
  Unit& NewUnit(const std::shared_ptr<Squad>& squad);
  void Place(Unit& unit, District* district) const;
  void PackUpDeployedUnits();

  struct DeployedUnitInfo {
    engine::Ref<Unit> unit;
    engine::Ref<POIDeployed> station;
  };

  GameManager& game_;
  engine::Ref<engine::SceneObject> holder_;
  std::vector<DeployedUnitInfo> deployedUnits_;
};

}  // namespace corvantis
