// Holds the state of the program across the scenes. Screens ask for a change through flow/gameflow.h.
#pragma once
#include <memory>

#include "core/update/scenesingleton.h"

namespace corvantis {

class GameState;

class GameStateManager final : public SceneSingleton<GameStateManager> {
 public:
  engine::Event<GameState&> onStateChange;  // before the new state is entered

  GameState* CurrentState() const { return currentState_.get(); }
  // A state may call this as the last thing it does. Null ends the current one without a successor.
  void SetState(std::shared_ptr<GameState> newState);

 private:
  void InitializeSingleton() override;

  std::shared_ptr<GameState> currentState_;
};

}  // namespace corvantis
