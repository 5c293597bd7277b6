#pragma once
#include <string>

#include "flow/states/gamestate.h"

namespace corvantis {

class MainMenuState final : public GameState {
 public:
  explicit MainMenuState(std::string message) : message_(std::move(message)) {}
  void OnStateEnter() override;

 private:
  std::string message_;  // why the player is here, if not by choice
};

}  // namespace corvantis
