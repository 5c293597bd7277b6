#include "flow/states/gamestatemanager.h"

#include "engine/scene/world.h"
#include "flow/states/gamestate.h"

namespace corvantis {

void GameStateManager::InitializeSingleton() { engine::World::Current().KeepAcrossScenes(Object()); }

void GameStateManager::SetState(std::shared_ptr<GameState> newState) {
  currentState_ = newState;
  if (!newState) return;
  onStateChange(*newState);
  newState->OnStateEnter();
}

}  // namespace corvantis
