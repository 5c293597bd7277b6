// An aircraft must come down on a road. Whether it lands or crashes depends on the call's scene being solved by then.
#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

class PlaneCrashEvent final : public CallEvent {
 public:
  PlaneCrashEvent();
  void FindPositions() override {}  // the call has its own place, unless a module names another
  bool CheckPrerequisites() override;
  void StartEvent() override;

 private:
  struct Landing;

  void SceneAppeared(Scene& site) override;
  void OnStopScenario() override;
  void EnqueueFlight();
  void EnqueueAftermath();

  std::shared_ptr<Landing> landing_;  // once its site is on the map; a flight may outlast the event, in overtime
};

}  // namespace corvantis
