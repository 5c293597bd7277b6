// An aircraft must come down on a road. Whether it lands or crashes depends on the call's scene being solved by then.
#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

class PlaneCrashEvent final : public CallEvent {
 public:
  PlaneCrashEvent();
  bool CheckPrerequisites() override;
  void StartEvent() override;

 private:
  struct Landing;

  std::shared_ptr<Location> FindLocation() override;
  void PrepareScene(IncidentScene& site) override;
  void OnStopScenario() override;
  void EnqueueFlight();
  void PlaneAppeared(Incident& plane);
  void EnqueueAftermath();

  std::shared_ptr<Landing> landing_;  // once the call is under way; a flight may outlast the event, in overtime
};

}  // namespace corvantis
