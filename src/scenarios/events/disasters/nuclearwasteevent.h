// A transport of nuclear waste is stranded, and draws trouble until it is on its way again.
#pragma once
#include "scenarios/events/scenarioevent.h"

namespace corvantis {

class NuclearwasteEvent final : public ScenarioEvent {
 public:
  NuclearwasteEvent() : ScenarioEvent("event_nuclearwaste") {}
  bool CheckPrerequisites() override;
  void StartEvent() override;
};

}  // namespace corvantis
