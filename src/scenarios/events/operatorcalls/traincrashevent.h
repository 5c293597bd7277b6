#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// An accident at a level crossing. The call has a scene for each outcome; without calls there is an incident for each.
class TrainCrashEvent final : public CallEvent {
 public:
  explicit TrainCrashEvent(std::vector<EventParam> given);
  bool CheckPrerequisites() override;

 private:
  std::shared_ptr<Location> FindLocation() override;
  std::string CallerSceneId() const override;
  void EnqueueIncidentWithoutCall() override;
};

}  // namespace corvantis
