// One switch for the lights, glowing solids and displays on and below its object.
#pragma once
#include <functional>
#include <vector>

#include "engine/scene/component.h"

namespace engine {

class Dimmer final : public Component {
 public:
  static constexpr const char* typeName = "Dimmer";
  static void Describe(Members<Dimmer>& members);

 private:
  void MembersChanged() override;
  void FindLamps();

  float level_ = 1;  // of what they were when it was first moved
  std::vector<std::function<void(float)>> lamps_;
};

}  // namespace engine
