// The escort of a convoy: its call, and what the caller's answers put in its way.
#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

class VipEvent : public CallEvent {
 public:
  explicit VipEvent(const std::vector<EventParam>& answers);

  void FindPositions() override;
  bool CheckPrerequisites() override;
  void StartEvent() override;
  // The summit: three convoys, from the cells with the values "one", "two" and "three" to the one with "end".
  void InitParams(const std::vector<EventParam>& parameters) override;
  std::vector<EventParam> TestingParams() const override;

  // Of the last convoy.
  static std::string GetStartAddress();
  static std::string GetEndAddress();

 protected:
  VipEvent(Call call, const std::string& danger, const std::string& demonstration);
  void TakeRoute(const std::vector<EventParam>& parameters);

 private:
  void PrepareScene(IncidentScene& scene) override;
  void SceneAppeared(Scene& scene) override;
  void OnStopScenario() override;
  std::shared_ptr<VipEvent> NextOfSummit(const std::vector<EventParam>& parameters) const;

  std::shared_ptr<Location> endLocation_;
  float departure_ = 0;     // in game seconds of the duty
  int vipIndex_ = 0;        // among the summit's
  bool isOrdered_ = false;  // by a module's parameters: any city will do
  std::shared_ptr<VipEvent> next_;
};

// The rehearsal. Of the cells it takes "one" and "end".
class PreVipEvent final : public VipEvent {
 public:
  PreVipEvent();
  void InitParams(const std::vector<EventParam>& parameters) override;
};

}  // namespace corvantis
