#pragma once
#include <memory>
#include <string>

#include "calls/callrequest.h"
#include "scenarios/actions/ieventaction.h"

namespace corvantis {

class IncidentInstance;

// Rings a call; "any" is a random one. It does nothing where the player answers no calls.
class StartCallEventAction final : public IEventAction {
 public:
  explicit StartCallEventAction(std::string callId, bool waitForEnd = true)
      : IEventAction(waitForEnd), request{.id = std::move(callId)} {}
  engine::Routine Execute() override;
  int GetCallCount() const override { return 1; }

  CallRequest request;
  bool useScheduling = true;  // it waits for its turn among the duty's calls
  std::function<void()> onCallEnd;
  IncidentSlot incident;  // fills when the caller is located
};

// Until the call is on the line and its caller's scene is on the map, or with `waitForIncident` it was picked up.
class WaitForCallSceneEventAction final : public IEventAction {
 public:
  WaitForCallSceneEventAction(std::string callId, std::function<void()> onAvailable, bool waitForIncident = false)
      : IEventAction(true),
        callId_(std::move(callId)),
        onCallSceneAvailable_(std::move(onAvailable)),
        waitForIncident_(waitForIncident) {}
  engine::Routine Execute() override;

 private:
  std::string callId_;
  std::function<void()> onCallSceneAvailable_;
  bool waitForIncident_;
};

// Puts the incident of a call on the map without the call.
class SetLocationForCall final : public IEventAction {
 public:
  explicit SetLocationForCall(std::shared_ptr<IncidentInstance> call) : IEventAction(true), call_(std::move(call)) {}
  engine::Routine Execute() override;

  IncidentSlot incident;

 private:
  std::shared_ptr<IncidentInstance> call_;
};

}  // namespace corvantis
