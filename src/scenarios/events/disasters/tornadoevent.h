// A tornado enters at the edge of the map, is reported, and crosses to the far side with incidents in its wake.
#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

class TornadoEvent final : public CallEvent {
 public:
  explicit TornadoEvent(std::vector<EventParam> answers);
  void StartEvent() override;

 private:
  std::shared_ptr<Location> FindLocation() override;
  void SceneAppeared(Scene& scene) override;
  void OnStopScenario() override;
  void StartMovingTornado();

  float delayBeforeMovingStart_ = 0, delayBetweenIncidents_ = 0, maxDistanceToSpawnIncident_ = 0;
  bool isOver_ = false;
};

}  // namespace corvantis
