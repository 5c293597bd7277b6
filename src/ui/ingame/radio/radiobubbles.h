// Speech bubbles over the units and dispatchers that speak. One that asks for help stays until the help has come.
#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "units/radio/radio.h"

namespace corvantis {

class RadioBubbles final : public engine::Component {
 public:
  static constexpr const char* typeName = "RadioBubbles";
  static void Describe(engine::Members<RadioBubbles>& members);

 private:
  struct Bubble {
    RadioReport report;
    double until;  // real time
  };

  void Created() override;
  void ShowRadioTooltip(const RadioReport& report);
  void Update() override;
  void Refill();

  engine::Ref<engine::SceneObject> bubbleTemplate_;
  std::vector<Bubble> bubbles_;
  std::vector<engine::SceneObject*> shown_;  // one for each
};

}  // namespace corvantis
