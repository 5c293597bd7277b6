#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// A shooting in the street. Each squad that arrives is fired at anew.
class GunfightEvent final : public CallEvent {
 public:
  explicit GunfightEvent(std::vector<EventParam> given);

 private:
  void PrepareScene(IncidentScene& scene) override;
  void SceneAppeared(Scene& scene) override;
};

}  // namespace corvantis
