#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// A tanker has crashed, and may be losing its load.
class SpillEvent final : public CallEvent {
 public:
  explicit SpillEvent(std::vector<EventParam> given);

 private:
  void PrepareScene(IncidentScene& scene) override;
  void SceneAppeared(Scene& scene) override;
  void SetUpWreck(IncidentScene& scene) const;
  void SetUpPeople(IncidentScene& scene) const;
  void SetUpLeak(IncidentScene& scene) const;
};

}  // namespace corvantis
