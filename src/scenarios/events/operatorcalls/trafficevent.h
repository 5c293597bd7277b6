#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// Chaos on a road. Its cause is the call's first line, which a story may name as the answer "opening".
class TrafficEvent final : public CallEvent {
 public:
  explicit TrafficEvent(std::vector<EventParam> given);
  void StartEvent() override;

 private:
  void PrepareScene(IncidentScene& scene) override;
  void SceneAppeared(Scene& scene) override;

  int amountOfInjured_ = 0;
};

}  // namespace corvantis
