#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// A road crash. What has crashed decides how many are hurt; the caller tells what kind of road it is.
class BusEvent final : public CallEvent {
 public:
  explicit BusEvent(std::vector<EventParam> given);
  void StartEvent() override;

 private:
  void PrepareScene(IncidentScene& scene) override;
};

}  // namespace corvantis
