#pragma once
#include "onsite/tasks/baseonsitetask.h"

namespace corvantis {

class IncidentInjured;
class InjuredObject;

// First aid. It heals a light injury; anyone else then waits to be carried to an ambulance.
class HelpInjuredTask final : public BaseOnsiteTask {
 public:
  HelpInjuredTask(TeamMemberObject& member, InjuredObject& item);
  engine::Routine Execute() override;
  bool CheckExecutionConditions() override;

 private:
  void Finish();

  IncidentInjured& injured_;
};

}  // namespace corvantis
