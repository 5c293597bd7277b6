#pragma once
#include "onsite/tasks/baseonsitetask.h"

namespace corvantis {

class IncidentFireWork;

// Sprays a fire down with the squad's water, and is burnt now and then.
class ExtinguishFireTask final : public BaseOnsiteTask {
 public:
  ExtinguishFireTask(TeamMemberObject& member, OnsiteItemObject& item, IncidentFireWork& fire)
      : BaseOnsiteTask(member, item), fire_(fire) {}
  engine::Routine Execute() override;

 private:
  static constexpr float BURN_INTERVAL = 60;  // game seconds

  void Spray();
  void GetBurnt();
  void Finish();

  IncidentFireWork& fire_;
  float untilBurn_ = BURN_INTERVAL;
};

}  // namespace corvantis
