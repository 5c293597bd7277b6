// A concert. While it plays, incidents keep coming around it, fewer the more squads stay there.
#pragma once
#include "engine/base/event.h"
#include "scenarios/events/scenarioevent.h"

namespace corvantis {

class KeepSpawningIncidentsEventAction;

class ConcertEvent final : public ScenarioEvent {
 public:
  ConcertEvent() : ScenarioEvent("event_concert") {}
  bool CheckPrerequisites() override;
  // It finds a place of its own where the module's is off the map.
  bool CheckParams(const std::vector<EventParam>&) override { return CheckPrerequisites(); }
  void InitParams(const std::vector<EventParam>& cells) override;
  void StartEvent() override { InitParams({}); }

  // Of an incident at each attempt, by the squads on site.
  static float ChanceToSpawn(int police, int medical, int fire);

 private:
  void EnqueueTrouble(const IncidentSlot& concert);
  void CheckSquads(KeepSpawningIncidentsEventAction& trouble);
  void OnStopScenario() override;

  engine::Ref<Incident> concert_;
  bool isPlaying_ = false, halfTimeSoundPlayed_ = false;
  engine::Subscriber listener_;
};

}  // namespace corvantis
