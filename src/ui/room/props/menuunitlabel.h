// A unit on the room's board, whose voice bars flicker as if it were talking on the radio.
#pragma once
#include <span>
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

class MenuUnitLabel final : public engine::Component {
 public:
  static constexpr const char* typeName = "MenuUnitLabel";
  static void Describe(engine::Members<MenuUnitLabel>& members);

  // Raises a hill around that bar.
  static void Burst(std::span<float> heights, int middle);

 private:
  void Started() override;
  void Update() override;

  engine::Ref<engine::SceneObject> voiceBar_;
  int barCount_ = 20;
  float falloff_ = 0.1f;  // pixels a second
  float prob_ = 0;        // of a burst in a frame
  int hash_ = 0;          // the moment at which this label changes its mood
  std::vector<engine::SceneObject*> voiceBars_;
  std::vector<float> heights_;
};

}  // namespace corvantis
