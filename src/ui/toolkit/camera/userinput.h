// What the player's keys do on the map.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class UserInput final : public engine::Component {
 public:
  static inline bool keyInputEnabled = true;

  // -1, 0 or 1 to the right and up. The second also takes the pointer at the edge of the screen for that edge's key.
  static engine::Vector2 HandleMovementInputOnlyKeyboard();
  static engine::Vector2 HandleMovementInputWithMouseEdges();

 private:
  void Update() override;
};

}  // namespace corvantis
