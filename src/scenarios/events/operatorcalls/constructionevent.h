#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// An accident on a building site. A cut cable brings the incidents of a blackout until the site is solved.
class ConstructionEvent final : public CallEvent {
 public:
  explicit ConstructionEvent(std::vector<EventParam> given);
  void StartEvent() override;

 private:
  void PrepareScene(IncidentScene& scene) override;
  void SceneAppeared(Scene& scene) override;
  void EnqueuePowerCut();
};

}  // namespace corvantis
