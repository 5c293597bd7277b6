#pragma once
#include "engine/base/routine.h"
#include "flow/states/gamestate.h"

namespace corvantis {

// Asks for a district by chance, and starts a free game on it.
class LoadRandomDistrictState final : public GameState {
 public:
  void OnStateEnter() override;

 private:
  static engine::Routine Load();
};

}  // namespace corvantis
