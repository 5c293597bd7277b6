#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// A shooting. Each squad that arrives is fired at anew. The answer "call" names another call than the usual one; its
// scene holds seven suspects and seven injured to choose from.
class GunfightEvent final : public CallEvent {
 public:
  explicit GunfightEvent(const std::vector<EventParam>& given);

 private:
  void PrepareScene(IncidentScene& scene) override;
  void SceneAppeared(Scene& scene) override;
};

}  // namespace corvantis
