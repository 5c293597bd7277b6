// The campaign's last mission: the president lies injured, and the attacker is on his way out of the city.
#pragma once
#include "engine/base/math.h"
#include "scenarios/events/callevent.h"

namespace corvantis {

class FinalChaseEvent final : public CallEvent {
 public:
  explicit FinalChaseEvent(const std::vector<EventParam>& answers);
  void InitParams(const std::vector<EventParam>& parameters) override;
  void StartEvent() override {}  // it takes parameters
  std::vector<EventParam> TestingParams() const override;

 private:
  // Far enough from the way out for a chase.
  std::shared_ptr<Location> FindLocation() override;
  void SceneAppeared(Scene& scene) override;
  engine::Vector3 WayOut() const;
};

}  // namespace corvantis
