#pragma once
#include "engine/base/event.h"

namespace corvantis {

// A state's routines and subscriptions end with it.
class GameState : public engine::Subscriber {
 public:
  virtual void OnStateEnter() = 0;
};

}  // namespace corvantis
