#pragma once
#include <optional>

#include "dispatch/dispatcherresources.h"

namespace corvantis {

class Dispatcher;

// A hired dispatcher at work: at his own pace he gives the one best order for all his districts.
class DispatcherController {
 public:
  explicit DispatcherController(const Dispatcher& person) : person_(person) {}

  // On his turn. Only these frames count towards his next action.
  void CustomUpdate(float gameSeconds);
  void MakeAction();

 private:
  void GatherResources();
  void SendUnit(const UnitSceneScore& action);
  bool Give(const UnitSceneScore& action) const;
  void CheckingNeedHelp();

  const Dispatcher& person_;
  DispatcherResources resources_;
  float timer_ = 0;
  std::optional<double> calledForHelpAt_;  // real seconds
};

}  // namespace corvantis
