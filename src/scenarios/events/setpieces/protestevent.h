// A demonstration that stands or marches, with incidents around it for as long as it lasts. Police nearby prevent some.
#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

class KeepSpawningIncidentsEventAction;

class ProtestEvent final : public CallEvent {
 public:
  explicit ProtestEvent(const std::vector<EventParam>& answers);

  void FindPositions() override;
  bool CheckPrerequisites() override;
  // The summit's: it stands, and a second call turns it violent.
  void InitParams(const std::vector<EventParam>& parameters) override;
  void StartEvent() override;
  std::vector<EventParam> TestingParams() const override;

  // Of an incident, each time that one is due.
  static float ChanceToSpawn(int policeUnits, std::string_view howMany);

 private:
  std::shared_ptr<Location> FindLocation() override;
  void SceneAppeared(Scene& scene) override;
  void OnStopScenario() override;

  void FindDestination();
  void EnqueueMarch();
  void EnqueueUnrest(const std::string& behaviour, const std::string& howMany);
  void EnqueueSecondCall();
  void SetChanceToSpawn();
  engine::Routine CheckSquads();

  std::shared_ptr<Location> destination_;  // null: it stands
  KeepSpawningIncidentsEventAction* spawning_ = nullptr;
  bool isOver_ = false;
};

}  // namespace corvantis
