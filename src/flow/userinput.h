// What the player's keys do on the map.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class UserInput final : public engine::Component {
 public:
  static inline bool keyInputEnabled = true;

 private:
  void Update() override;
};

}  // namespace corvantis
